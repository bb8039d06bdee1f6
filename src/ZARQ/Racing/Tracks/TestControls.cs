using Engine.Numbers;
using Engine.Screen.Pages;

namespace Roded.Gameplay.Tracks;

/// <summary>Puts something on a track, and drives it at full speed when a developer says so.</summary>
public class TestControls : DeveloperPage
{
    public Player Player;

    public TrackPath InitialTrackPath;

    public void Accelerate()
    {
        Player.Acceleration = 90;
        Player.TargetVelocityRatio = 1;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Alive(Player) && Alive(InitialTrackPath))
        {
            Player.Vehicle?.InitPosition(InitialTrackPath, Vector3.Zero);
        }
    }

    protected override void OnGui()
    {
        if (Gui.Button(new Rect(10, 70, 50, 30), "Accel"))
        {
            Accelerate();
        }
    }
}

using Engine;
using Engine.Numbers;

namespace Roded.Gameplay.Tracks.Navigation;

/// <summary>Drives ahead of a vehicle where nobody sees it, and finds something out.</summary>
public class Probe : VehicleBase
{
    /// <summary>In metres: no longer step may be made by one that measures.</summary>
    public const float SearchMinDistanceTrigger = 2;

    /// <summary>Metres a second.</summary>
    public float SearchVelocity = 200;

    // It turns by itself: looking ahead would ask the track for ways that it doesn't take yet.
    public Probe() => LookAtDistance = 0;

    /// <summary>One step of its search.</summary>
    public virtual void UpdateProbe(float deltaTime)
    {
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (NavigationManager.Instance is { IsOneFrameMode: false })
        {
            UpdateProbe(Clock.Delta);
        }
    }

    /// <summary>Puts it where another stands: onto the path of that one, or onto one that begins there.</summary>
    public void Begin(VehicleBase other, TrackPath track)
    {
        Transform.SetPose(other.Transform.Position, other.Transform.Rotation);
        InitPosition(track, other.Transform.Position);
        if (track != other.CurrentTrackPath)
        {
            // Which way that path looks says nothing at a junction.
            Transform.Position = other.Transform.Position;
            IsTowardEnd = IsGoingTowardPathEnd(track);
            SnapVehicleToPosition(other.Transform.Position, track);
        }
    }

    /// <summary>Turns it the way that it goes, by which it finds the direction of the next path.</summary>
    protected void LookAlongPath()
    {
        if (CurrentTrackPath is not { } path)
        {
            return;
        }
        var share = Maths.Clamp01(CurrentDistance / path.Length);
        var way = path.Transform.DirectionToWorld(path.GetLocalForward(IsTowardEnd ? share : 1 - share));
        if (way.LengthSquared > 0)
        {
            Transform.Rotation = Quaternion.Look(IsTowardEnd ? way : -way);
        }
    }
}

using Engine;
using Engine.Numbers;

namespace Roded.Gameplay.Tracks.Navigation;

/// <summary>An invisible vehicle that explores the track ahead of a real one.</summary>
public class Probe : VehicleBase
{
    /// <summary>The longest step of a probe that measures distances, in metres.</summary>
    public const float SearchMinDistanceTrigger = 2;

    /// <summary>Metres a second.</summary>
    public float SearchVelocity = 200;

    // No looking ahead: that would ask the track for the next path too early. The probe turns in LookAlongPath.
    public Probe() => LookAtDistance = 0;

    /// <summary>Makes one step of the search.</summary>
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
            // At a junction the direction of the new path says nothing about the direction of the vehicle.
            Transform.Position = other.Transform.Position;
            IsTowardEnd = IsGoingTowardPathEnd(track);
            SnapVehicleToPosition(other.Transform.Position, track);
        }
    }

    /// <summary>Turns the probe along its path; its direction decides which way it takes the next path.</summary>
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

using System;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Navigation;

/// <summary>Finds out where a vehicle will be so many metres from here.</summary>
public class DistanceProbe : Probe
{
    public event Action<DistanceProbe> OnDistanceReached;

    /// <summary>In metres.</summary>
    public float TargetDistance { get; set; }

    public override void UpdateProbe(float deltaTime)
    {
        if (CurrentTrackPath is null)
        {
            return;
        }
        MoveBy(Math.Clamp(SearchVelocity * deltaTime, 0, SearchMinDistanceTrigger));
        LookAlongPath();
        if (TraveledDistance > TargetDistance)
        {
            OnDistanceReached?.Invoke(this);
        }
    }

    // The turn at a junction stays with the vehicle itself.
    [AliveOrNull]
    protected override TrackPath GetNextTrackPathWithPosition(Vector3 givenPosition, TrackPath trackPath) => TrackController.Instance.PreviewNextTrackPath(givenPosition, trackPath);

    protected override void OnDestroyed()
    {
        OnDistanceReached = null;
        base.OnDestroyed();
    }
}

using System;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>One effect of an event on the vehicle that passes.</summary>
public class TrackAttachedEventComponent : SceneComponent
{
    public event Action<TrackAttachedEventComponent, VehicleBase> OnComponentTriggered;

    /// <summary>The event to which this component belongs.</summary>
    public TrackAttachedEvent TrackAttachedEvent { get; private set; }

    public Type ComponentType => field ??= GetType();

    public virtual void Init(TrackAttachedEvent trackAttachedEvent) => TrackAttachedEvent = trackAttachedEvent;

    public virtual void Load()
    {
    }

    public virtual void Reset()
    {
    }

    public virtual void Trigger(VehicleBase vehicle) => Guard.Raise(OnComponentTriggered, this, vehicle);

    /// <summary>Called when a vehicle passes the end event.</summary>
    public virtual void OnEndTrackAttachedEventTriggered(TrackAttachedEvent endEvent, VehicleBase vehicle)
    {
    }

    protected override void OnDestroyed() => OnComponentTriggered = null;
}

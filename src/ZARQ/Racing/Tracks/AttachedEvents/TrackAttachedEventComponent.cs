using System;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>What an event of a track does to the vehicle that comes by.</summary>
public class TrackAttachedEventComponent : SceneComponent
{
    public event Action<TrackAttachedEventComponent, VehicleBase> OnComponentTriggered;

    /// <summary>Whose it is.</summary>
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

    /// <summary>What the event has begun is over.</summary>
    public virtual void OnEndTrackAttachedEventTriggered(TrackAttachedEvent endEvent, VehicleBase vehicle)
    {
    }

    protected override void OnDestroyed() => OnComponentTriggered = null;
}

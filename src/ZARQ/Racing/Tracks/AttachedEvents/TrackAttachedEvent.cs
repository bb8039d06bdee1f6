using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>Triggers its components when a vehicle passes, as long as it is active.</summary>
public class TrackAttachedEvent : TrackAttachedAnchor
{
    [Authored]
    private string _eventId = "";

    /// <summary>Whether it is active when a race begins.</summary>
    [Authored]
    public bool IsEventActiveOnRaceStart = true;

    [Authored]
    private List<TrackAttachedEventComponent> _trackAttachedEventComponents = [];

    /// <summary>Ends the effect of this event when a vehicle passes it.</summary>
    [Authored]
    private TrackAttachedEvent _endTrackAttachedEvent;

    [Authored]
    public List<TrackAttachedEvent> TrackAttachedEventToDisableOnTrigger = [];

    [Authored]
    public List<TrackAttachedEvent> TrackAttachedEventToEnableOnTrigger = [];

    private Action<TrackAttachedEvent, VehicleBase> _triggered;

    /// <summary>Raised after the components have been triggered.</summary>
    public event Action<TrackAttachedEvent, VehicleBase> OnTriggered
    {
        add => _triggered = (Action<TrackAttachedEvent, VehicleBase>)Delegate.Remove(_triggered, value) + value;
        remove => _triggered -= value;
    }

    public string EventId => _eventId;

    public bool IsEventActive { get; set; } = true;

    /// <summary>The event has been triggered, and its end event hasn't.</summary>
    public bool IsListeningToEndTrackAttachedEvent { get; private set; }

    public TrackAttachedEvent EndTrackAttachedEvent => IfAlive(_endTrackAttachedEvent);

    /// <summary>The event that this one ends.</summary>
    public TrackAttachedEvent StartTrackAttachedEvent { get; private set; }

    public List<TrackAttachedEventComponent> TrackAttachedEventComponents => _trackAttachedEventComponents;

    public virtual void Init()
    {
        IsEventActive = IsEventActiveOnRaceStart;
        ForEachComponent(component => component.Init(this));
        if (Alive(_endTrackAttachedEvent))
        {
            _endTrackAttachedEvent.OnTriggered += OnEndTrackAttachedEventTriggered;
            _endTrackAttachedEvent.StartTrackAttachedEvent = this;
        }
    }

    public virtual void Load() => ForEachComponent(static component => component.Load());

    /// <summary>Goes back to the state at the start of a race. Call <see cref="Init"/> afterwards, to listen to the end event again.</summary>
    public void Reset()
    {
        IsEventActive = IsEventActiveOnRaceStart;
        StopListening();
        ForEachComponent(static component => component.Reset());
    }

    public virtual bool CanTriggerEvent(VehicleBase vehicle) => IsEventActive;

    public virtual void Trigger(VehicleBase vehicle, bool triggerComponents)
    {
        if (!IsEventActive)
        {
            return;
        }
        IsListeningToEndTrackAttachedEvent |= Alive(_endTrackAttachedEvent);
        if (triggerComponents)
        {
            ForEachComponent(component => component.Trigger(vehicle));
        }
        TrackAttachedEventToDisableOnTrigger.ForEach(static other => IfAlive(other)?.IsEventActive = false);
        TrackAttachedEventToEnableOnTrigger.ForEach(static other => IfAlive(other)?.IsEventActive = true);
        Guard.Raise(_triggered, this, vehicle);
    }

    /// <summary>The first of this kind, or null.</summary>
    public T GetTrackAttachedEventComponent<T>() where T : TrackAttachedEventComponent => _trackAttachedEventComponents.OfType<T>().FirstOrDefault(Alive);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _triggered = null;
        StopListening();
    }

    private void OnEndTrackAttachedEventTriggered(TrackAttachedEvent endEvent, VehicleBase vehicle)
    {
        if (IsEventActive)
        {
            IsListeningToEndTrackAttachedEvent = false;
            ForEachComponent(component => component.OnEndTrackAttachedEventTriggered(endEvent, vehicle));
        }
    }

    private void StopListening()
    {
        if (Alive(_endTrackAttachedEvent))
        {
            _endTrackAttachedEvent.OnTriggered -= OnEndTrackAttachedEventTriggered;
        }
    }

    private void ForEachComponent(Action<TrackAttachedEventComponent> action)
    {
        foreach (var component in _trackAttachedEventComponents)
        {
            if (Alive(component))
            {
                Guard.Run(component, action);
            }
        }
    }
}

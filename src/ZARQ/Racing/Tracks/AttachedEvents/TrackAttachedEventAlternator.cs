using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>Says which event is active after the last one.</summary>
public enum TrackAlternatorMode
{
    /// <summary>No event.</summary>
    None = 0,

    /// <summary>The first event.</summary>
    Loop = 1,

    /// <summary>The last event stays active.</summary>
    RepeatLast = 2,
}

/// <summary>Keeps one of several events active, and changes to the next each time a vehicle passes.</summary>
public class TrackAttachedEventAlternator : TrackAttachedEvent
{
    [Authored]
    private List<TrackAttachedEvent> _trackAttachedEvents = [];

    [Authored]
    private TrackAlternatorMode _alternatorMode = TrackAlternatorMode.Loop;

    public int CurrentIndex { get; private set; }

    public override void Trigger(VehicleBase vehicle, bool triggerComponents)
    {
        base.Trigger(vehicle, triggerComponents);
        var count = _trackAttachedEvents?.Count ?? 0;
        if (count == 0 || (_alternatorMode == TrackAlternatorMode.RepeatLast && CurrentIndex >= count - 1))
        {
            return;
        }
        SetActive(false);
        CurrentIndex = _alternatorMode == TrackAlternatorMode.Loop ? (CurrentIndex + 1) % count : Math.Min(CurrentIndex + 1, count);
        SetActive(true);
    }

    private void SetActive(bool isActive)
    {
        if (CurrentIndex < _trackAttachedEvents.Count)
        {
            IfAlive(_trackAttachedEvents[CurrentIndex])?.IsEventActive = isActive;
        }
    }
}

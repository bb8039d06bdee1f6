using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>What comes after the last of several events.</summary>
public enum TrackAlternatorMode
{
    /// <summary>None of them any more.</summary>
    None = 0,

    /// <summary>The first again.</summary>
    Loop = 1,

    /// <summary>The last stays.</summary>
    RepeatLast = 2,
}

/// <summary>Lets one of several events be active, and with each vehicle that comes by the next.</summary>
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

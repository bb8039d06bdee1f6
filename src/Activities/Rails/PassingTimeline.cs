using Engine.Motion;
using Engine.Objects;
using Roded.Gameplay.Tracks;
using Roded.Gameplay.Tracks.Track.AttachedEvents;
using ZARQ.Audio;

namespace ZARQ.WorldObjects;

/// <summary>Plays a timeline beside a track when a vehicle comes by.</summary>
public sealed class PassingTimeline : TrackAttachedEventComponent
{
    [Authored, Needed]
    private TimelinePlayer _timeline;

    [Authored]
    private string _sfx = "";

    public override void Trigger(VehicleBase vehicle)
    {
        base.Trigger(vehicle);
        _timeline.Stop();
        _timeline.Play();
        SFX.Play(_sfx);
    }
}

using Engine.Objects;
using Roded.Audio;

namespace ZARQ.WorldObjects;

/// <summary>The place has a tune of its own, for as long as the played pup is in its zone.</summary>
public sealed class ZoneTuneBehaviour : WorldObjectBehavior
{
    [Authored]
    private string _tune = "";

    private bool _isHeard;

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        // Not by the zone's events: the player may go over to another pup, and this one stays here.
        if (_isHeard == IsPlayedPupInZone)
        {
            return;
        }
        _isHeard = !_isHeard;
        if (_isHeard)
        {
            AudioManager.Instance?.PlayMusic(_tune, true);
        }
        else
        {
            ZARQAudioManager.Instance?.PlayBackgroundMusicByCurrentLocation();
        }
    }
}

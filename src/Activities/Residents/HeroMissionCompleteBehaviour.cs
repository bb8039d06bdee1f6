using Roded.Audio;
using ZARQ.Ftux;

namespace ZARQ.WorldObjects;

/// <summary>Kestan's thanks for a mission, with music of their own.</summary>
public sealed class HeroMissionCompleteBehaviour : NPCCompleteMissionBehaviour
{
    private const float DuckedSeconds = 1;
    private const float VolumeChangePerSecond = 1.5f;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        // On the longer first day he has words of his own.
        if (VOController.CanPlayVOType(eVOType.HERO_MISSION_PAYOFF))
        {
            VOController.PlayVoiceOver(eVoiceOverData.HERO_MISSION_PAYOFF_PRAISE_RANDOM);
        }
    }

    protected override void OnTreatPayoffDone(WorldObjectPayoffBehaviour payoff)
    {
        base.OnTreatPayoffDone(payoff);
        if (AudioManager.Instance is { } audio)
        {
            audio.SetMusicAsLooping(true);
            audio.DuckMusic(0, DuckedSeconds, VolumeChangePerSecond);
        }
        ZARQAudioManager.Instance?.PlayBackgroundMusicByCurrentLocation();
    }

    protected override void ThrowTreats()
    {
        base.ThrowTreats();
        // On the first day the next lesson speaks already.
        if (!Lessons.IsInProgress && VOController.CanPlayVOType(eVOType.HERO_MISSION_PAYOFF_REWARD))
        {
            VOController.PlayVoiceOver(eVoiceOverData.HERO_MISSION_PAYOFF_REWARD_RANDOM);
        }
    }

    protected override void PlaySFX()
    {
    }
}

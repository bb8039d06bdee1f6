using Engine.Motion;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>The meter that treats fly into.</summary>
public class TreatCounterUIHandler : CounterUIWithGiftCrateUIHandler
{
    [Authored, Needed]
    protected TimelinePlayer m_GiftBoxWiggleTimeline;

    private CharacterName m_CurrentCharacter;

    /// <summary>Wears the colours of a pup.</summary>
    public void SetCharacter(CharacterName character, bool allRewardsUnlocked)
    {
        IfAlive(m_GiftRenderer)?.SetCharacter(character, allRewardsUnlocked);
        m_OverridePerLocationGiftRenderer.ForEach(crate => IfAlive(crate.m_GiftRenderer)?.SetCharacter(character, allRewardsUnlocked));
        if (character != CharacterName.NONE && character == m_CurrentCharacter)
        {
            return;
        }
        m_CurrentCharacter = character;
        WearColours(character);
    }

    public override void OnRewardPending()
    {
        base.OnRewardPending();
        // A joke that still goes on is heard to its end. The celebration calls this once more.
        if (Locator.Get<SandboxCameraService>()?.Spotlight is not { IsThingAtWork: true })
        {
            AudioManager.Existing?.PauseAllLoopingSFX();
        }
    }

    public void PlayGiftBoxWiggle()
    {
        m_GiftBoxWiggleTimeline.Wrap = TimelineWrap.Loop;
        m_GiftBoxWiggleTimeline.Play();
    }

    /// <summary>Lets the current wiggle end, without another one.</summary>
    public void StopGiftBoxWiggle()
    {
        if (m_GiftBoxWiggleTimeline.IsPlaying)
        {
            m_GiftBoxWiggleTimeline.Wrap = TimelineWrap.None;
        }
    }
}

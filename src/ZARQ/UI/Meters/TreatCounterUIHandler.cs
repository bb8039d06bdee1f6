using Engine.Motion;
using Engine.Objects;
using Roded.Audio;
using Roded.Extensions;
using Roded.Utilities;
using ZARQ.Characters;

namespace ZARQ.UI;

/// <summary>The meter that treats fly into.</summary>
public class TreatCounterUIHandler : CounterUIWithGiftCrateUIHandler
{
    public const string BASE_COLOUR_RAMP_KEY = "Base_{0}";
    public const string TOP_COLOUR_RAMP_KEY = "Top_{0}";

    [Authored]
    protected TimelinePlayer m_GiftBoxWiggleTimeline;

    [Authored]
    protected MultiColorRamp[] m_BaseColourRamps = [];

    [Authored]
    protected MultiColorRamp m_TopColourRamp;

    private CharacterName m_CurrentCharacter;

    /// <summary>Wears the colours of a pup.</summary>
    public void SetCharacter(CharacterName character, bool allRewardsUnlocked)
    {
        IfAlive(m_GiftRenderer)?.SetCharacter(character, allRewardsUnlocked);
        if (character != CharacterName.NONE && character == m_CurrentCharacter)
        {
            return;
        }
        m_CurrentCharacter = character;
        var name = character.ToString().EnumToAssetName();
        foreach (var ramp in m_BaseColourRamps)
        {
            ramp.RampName = string.Format(BASE_COLOUR_RAMP_KEY, name);
        }
        if (Alive(m_TopColourRamp))
        {
            m_TopColourRamp.RampName = string.Format(TOP_COLOUR_RAMP_KEY, name);
        }
    }

    public override void OnRewardPending()
    {
        base.OnRewardPending();
        AudioManager.Existing?.PauseAllLoopingSFX();
    }

    public void PlayGiftBoxWiggle()
    {
        m_GiftBoxWiggleTimeline.Wrap = TimelineWrap.Loop;
        m_GiftBoxWiggleTimeline.Play();
    }

    /// <summary>Once it has come to rest.</summary>
    public void StopGiftBoxWiggle()
    {
        if (m_GiftBoxWiggleTimeline.IsPlaying)
        {
            m_GiftBoxWiggleTimeline.Wrap = TimelineWrap.None;
        }
    }
}

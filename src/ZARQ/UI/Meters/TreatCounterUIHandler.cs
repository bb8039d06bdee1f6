using Engine.Motion;
using Engine.Objects;
using Roded.Utilities;
using ZARQ.Characters;
using ZARQ.Utilities;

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

    /// <summary>Wears the colours of a pup.</summary>
    public void SetCharacter(CharacterName character, bool allRewardsUnlocked)
    {
    }

    public void PlayGiftBoxWiggle()
    {
    }

    public void StopGiftBoxWiggle()
    {
    }
}

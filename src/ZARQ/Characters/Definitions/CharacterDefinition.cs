/*
 * Holds authored values that say which pup and form an asset describes and how its effects are
 * coloured. Name and ID can only be read, while the trigger and the colours can also be set at run
 * time. A setter writes into the asset object itself, so everyone who holds the same object sees
 * the new value.
 */
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The name of one form of a pup, and the colours of its effects.</summary>
public sealed class CharacterDefinition : DataAsset
{
    [Authored]
    private CharacterName m_CharacterName = CharacterName.NONE;

    [Authored]
    private CharacterID m_CharacterID = CharacterID.NONE;

    [Authored]
    private string m_TreatVFXColorTrigger = "Blue";

    /// <summary>
    /// Channels run from 0 to 1; this yellow is 235, 4 and 255 in bytes for green, blue and red, as
    /// 235 / 255 = 0.9216.
    /// </summary>
    [Authored]
    private Color m_MudColour = new(1, 0.92156863f, 0.015686275f, 1);

    [Authored]
    private Color m_TarColour = new(0.5f, 0.5f, 0.5f, 1);

    [Authored]
    private Color m_GoldColour = new(1, 0.89412f, 0.2549f, 1);

    [Authored]
    private Color m_BloomIntensityColor = new(0, 1, 1, 1);

    [Authored]
    private Color _dragonFXColors = new(1, 1, 1, 1);

    public CharacterName CharacterName => m_CharacterName;

    public CharacterID CharacterID => m_CharacterID;

    /// <summary>Which trigger gives the effect of a treat boost its colour.</summary>
    public string TreatVFXColorTrigger
    {
        get => m_TreatVFXColorTrigger;
        set => m_TreatVFXColorTrigger = value;
    }

    public Color MudColour
    {
        get => m_MudColour;
        set => m_MudColour = value;
    }

    public Color TarColour
    {
        get => m_TarColour;
        set => m_TarColour = value;
    }

    public Color GoldColour
    {
        get => m_GoldColour;
        set => m_GoldColour = value;
    }

    public Color BloomIntensityColor
    {
        get => m_BloomIntensityColor;
        set => m_BloomIntensityColor = value;
    }

    public Color DragonFXColors
    {
        get => _dragonFXColors;
        set => _dragonFXColors = value;
    }
}

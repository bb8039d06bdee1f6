using System.Globalization;
using Engine.Numbers;
using Engine.Objects;
using Roded.Sprites;
using Roded.Utilities;
using ZARQ.Characters;
using ZARQ.Worlds;
using ZARQ.Services;

namespace ZARQ.Minigames.TreatReward;

/// <summary>A treat that the pup eats on its own screen, with its place before the pup and its spoken lines.</summary>
public class TRTreatVisual : SceneComponent
{
    // The number of mouthfuls eaten, and the pup's name.
    public const string BOTTOM_SPRITE_KEY_FORMAT = "Treat_{0}";
    public const string TOP_SPRITE_KEY_FORMAT = "Treat_{0}_G";
    public const string TOP_RAMP_KEY_FORMAT = "Treat_{0}";

    /// <summary>The face of the treat, with one picture for each bite.</summary>
    [Authored]
    protected RodedSprite m_BottomSprite;

    /// <summary>Lies above the face, in the pup's colour.</summary>
    [Authored]
    protected RodedSprite m_TopSprite;

    [Authored]
    protected string m_BottomSpriteKey = BOTTOM_SPRITE_KEY_FORMAT;

    [Authored]
    protected string m_TopSpriteKey = TOP_SPRITE_KEY_FORMAT;

    [Authored]
    protected MultiColorRamp m_TopSpriteRamp;

    [Authored]
    protected string m_TopRampKey = TOP_RAMP_KEY_FORMAT;

    [Authored]
    protected Vector3 m_PositionOffset;

    [Authored]
    protected Vector3 m_RotationOffset;

    [Authored]
    protected Vector3 m_Scale = Vector3.One;

    [Authored]
    protected string m_EatingStateBeginVO = nameof(eVoiceOverData.TREAT_REWARD_TUTORIAL_01);

    [Authored]
    protected string m_EatingStateHintVO = nameof(eVoiceOverData.TREAT_REWARD_TUTORIAL_02);

    /// <summary>The rest of the treat moves nearer to the pup's mouth after each bite.</summary>
    [Authored]
    protected bool m_MoveTreatOnBite = true;

    /// <summary>The treat is shown without the usual biscuit below it.</summary>
    [Authored]
    protected bool m_ReplacesChunks;

    public bool ReplacesChunks => m_ReplacesChunks;

    public string EatingStateBeginVO => m_EatingStateBeginVO;

    public string EatingStateHintVO => m_EatingStateHintVO;

    public bool MoveTreatOnBite => m_MoveTreatOnBite;

    public void ApplyOffset()
    {
        Transform.LocalPosition += m_PositionOffset;
        Transform.LocalEuler += m_RotationOffset;
        Transform.LocalScale = m_Scale;
    }

    /// <summary>Shows how much of it is gone.</summary>
    /// <param name="index">So many mouthfuls.</param>
    public virtual void SetSprites(int index)
    {
        Show(m_BottomSprite, m_BottomSpriteKey, index);
        Show(m_TopSprite, m_TopSpriteKey, index);
    }

    /// <summary>Puts on the colours of the pup that is played.</summary>
    public void SetCharacter()
    {
        if (!Alive(m_TopSpriteRamp) || m_TopRampKey.Length == 0 || Locator.Get<CharacterService>()?.CurrentCharacter is not { } pup)
        {
            return;
        }
        m_TopSpriteRamp.RampName = string.Format(CultureInfo.InvariantCulture, m_TopRampKey, GameConstants.GetColourName(pup.CharacterName));
    }

    private static void Show(RodedSprite sprite, string key, int index)
    {
        if (Alive(sprite) && key.Length > 0)
        {
            sprite.SwitchSprite(string.Format(CultureInfo.InvariantCulture, key, index));
        }
    }
}

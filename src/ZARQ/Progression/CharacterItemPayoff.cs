using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.UI.Components;
using ZARQ.Animation;
using ZARQ.Assets;
using ZARQ.Characters;
using ZARQ.UI;
using ZARQ.WorldObjects;

namespace ZARQ.Progression;

/// <summary>The gift that comes out of the meter, wants to be tapped, and opens into something new in the town.</summary>
public class CharacterItemPayoff : BaseItemPayoff
{
    public const double CAMERA_STAB_TRIGGER_TIME = 0.1;
    public const string START_PAYOFF_TRIGGER = "StartPayoff";
    public const string OPEN_GIFT_TRIGGER = "OpenGift";
    public const string END_PAYOFF_TRIGGER = "EndPayoff";
    public const string SUPER_TREAT_PARAM = "SuperTreat";

    [Authored]
    protected GiftCrateVisual m_GiftRenderer;

    [Authored]
    protected AssetVisual m_GiftRendererVisual;

    [Authored]
    protected List<CounterUIWithGiftCrateUIHandler.CratePerLocation> m_OverridePerLocationGiftRenderer = [];

    /// <summary>Lets the gift begin where the meter's crate stands.</summary>
    [Authored]
    protected AnimationOffsetter m_GiftOffsetter;

    [Authored]
    protected AnimationController m_PayoffAnimator;

    [Authored]
    protected Transform m_ItemAnchor;

    [Authored]
    protected UIButton m_FullScreenButton;

    [Authored]
    protected TimelinePlayer m_ItemRevealSequence;

    [Authored]
    protected Material m_LockedHologramMaterial;

    [Authored]
    protected Material m_WhiteRevealMaterial;

    /// <summary>Bursts under the pup with the last treat.</summary>
    [Authored]
    protected TimelinePlayer m_GroundEffect;

    [Authored]
    protected ParticleEmitter m_Fireworks;

    /// <summary>Moved by the timeline of the reveal.</summary>
    [Authored]
    public Color m_WhiteRevealColour;

    /// <summary>Moved by the timeline of the reveal.</summary>
    [Authored]
    public Vector3 m_ItemScale = Vector3.One;

    [Authored]
    protected MeshRenderer m_SuperTreat;

    [Authored]
    protected Material m_DinoTreatMaterial;

    [Authored]
    protected Material _knightTreatMaterial;

    [Authored]
    protected bool m_IsSeasonal;

    [Authored]
    protected Transform m_SeasonalSuperTreatAnchor;

    /// <summary>Told once, at the next reveal.</summary>
    public event Action OnItemRevealStarted
    {
        add { }
        remove { }
    }

    public override Material PayoffRevealMaterial => m_WhiteRevealMaterial;

    public Material LockedHologramMaterial => m_LockedHologramMaterial;

    /// <summary>There is no item in the gift.</summary>
    public bool IsSuperTreatPayoff => false;

    /// <summary>Gets ready what is seen in the next gift.</summary>
    public void SetNextItem(string loadingVisualKey)
    {
    }

    public void TriggerLastTreatEffect()
    {
    }

    public void SetCharacter(CharacterName character, bool allRewardsUnlocked)
    {
    }

    /// <summary>Called by the timeline of the reveal.</summary>
    public void TriggerItemRevealSFX()
    {
    }

    /// <summary>Called by the animator when the gift is open.</summary>
    public void OnGiftItemShown()
    {
    }
}

using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Extensions;
using Roded.Sprites;
using Roded.UI.Components;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.UI;

/// <summary>The card of one pup in the tray. It smiles under the finger, and while it is the pup that is being played.</summary>
public class CTCard : SceneComponent
{
    private const float UnavailableAlpha = 0.5f;
    private const string UpSuffix = "_Up";
    private const string DownSuffix = "_Down";
    private const string RampKey = "_RampTex";

    [Authored]
    private CharacterName m_CharacterName;

    [Authored]
    private bool m_ShowInAllWorldTrays;

    /// <summary>By their names: there the card stays though its pup can't be played yet.</summary>
    [Authored]
    private List<string> m_WorldTypesVisibleWhenLocked = [];

    [Authored]
    private bool m_IsPriority;

    /// <summary>The locations in which the card is shown; empty for all.</summary>
    [Authored]
    private List<Location> m_AvailableLocations = [];

    [Authored, Needed]
    private UIButton m_UIButton;

    [Authored, Needed]
    private RodedSprite m_CardSprite;

    [Authored]
    private RodedSprite m_IconSprite;

    [Authored]
    private SceneObject m_ComingSoonOverlay;

    [Authored]
    private SceneObject m_SelectedOverlay;

    [Authored]
    private List<Renderer> m_ColorRamps = [];

    /// <summary>Shown only in the tray of another world.</summary>
    [Authored]
    private SceneObject m_OtherWorldVisuals;

    private Action<CharacterName> m_OnTapped;
    private Action<CTCard> m_OnDown;
    private Action<CTCard> m_OnCancel;
    private Material m_RampMaterial;

    public event Action<CharacterName> OnTapped { add => Handlers.AddOnce(ref m_OnTapped, value); remove => m_OnTapped -= value; }

    public event Action<CTCard> OnDown { add => Handlers.AddOnce(ref m_OnDown, value); remove => m_OnDown -= value; }

    public event Action<CTCard> OnCancel { add => Handlers.AddOnce(ref m_OnCancel, value); remove => m_OnCancel -= value; }

    public CharacterName CharacterName => m_CharacterName;

    public bool IsAvailable => GameConstants.IsUnlocked(m_CharacterName);

    /// <summary>The pup has been announced, but isn't in the game yet.</summary>
    public bool IsComingSoon => !GameConstants.IsAvailableInGame(m_CharacterName);

    public bool ShowInAllWorldTrays => m_ShowInAllWorldTrays;

    public IReadOnlyList<Location> AvailableLocations => m_AvailableLocations;

    public IReadOnlyList<string> WorldTypesVisibleWhenLocked => m_WorldTypesVisibleWhenLocked;

    /// <summary>The card stands before the others.</summary>
    public bool IsPriority
    {
        get => m_IsPriority;
        set => m_IsPriority = value;
    }

    private bool IsCurrent => Locator.Get<CharacterService>()?.CurrentCharacter?.CharacterName == m_CharacterName;

    public void Initialize(CTData data)
    {
        var look = data.GetCharacterData(m_CharacterName);
        Colour(look?.m_ColorRamp);
        var isCurrent = IsCurrent;
        m_UIButton.ButtonDownSpriteName = AssetName(DownSuffix);
        SetSelected(isCurrent);
        m_CardSprite.SwitchSprite(look?.m_AvailableBackgroundID);
        m_CardSprite.Color = m_CardSprite.Color.WithAlpha(!IsAvailable ? UnavailableAlpha : isCurrent ? data.IsCurrentCharacterAlpha : 1);
        IfAlive(m_IconSprite)?.SceneObject.SetActive(false);
        IfAlive(m_ComingSoonOverlay)?.SetActive(IsComingSoon);
        StopListening();
        if (IsComingSoon)
        {
            m_UIButton.ButtonFiredResponse += TellThatItComes;
        }
        else
        {
            m_UIButton.ButtonFiredResponse += Tap;
            m_UIButton.ButtonDownResponse += Press;
            m_UIButton.ButtonCancelResponse += Cancel;
        }
    }

    public void Dispose()
    {
        ToggleOtherWorldVisuals(false);
        (m_OnTapped, m_OnDown, m_OnCancel) = (null, null, null);
        StopListening();
        if (Alive(m_RampMaterial))
        {
            Destroy(m_RampMaterial);
            m_RampMaterial = null;
        }
    }

    public void Select() => SetSelected(true);

    public void UnSelect() => SetSelected(false);

    public void ToggleOtherWorldVisuals(bool isOn) => IfAlive(m_OtherWorldVisuals)?.SetActive(isOn);

    /// <summary>Does the same as a touch on the card.</summary>
    public void Tap() => Guard.Raise(m_OnTapped, m_CharacterName);

    private void SetSelected(bool isSelected)
    {
        IfAlive(m_SelectedOverlay)?.SetActive(isSelected);
        m_UIButton.ButtonUpSpriteName = AssetName(isSelected ? DownSuffix : UpSuffix);
        m_UIButton.SwitchSprite(m_UIButton.ButtonUpSpriteName);
    }

    private string AssetName(string suffix) => m_CharacterName.ToString().EnumToAssetName() + suffix;

    private void Colour(Texture ramp)
    {
        if (m_ColorRamps.Count == 0)
        {
            return;
        }
        if (!Alive(m_RampMaterial))
        {
            m_RampMaterial = m_ColorRamps[0].SharedMaterials[0].Copy();
            m_ColorRamps.ForEach(part => part.SharedMaterials[0] = m_RampMaterial);
        }
        m_RampMaterial.SetTexture(RampKey, ramp);
    }

    private void StopListening()
    {
        m_UIButton.ButtonFiredResponse -= TellThatItComes;
        m_UIButton.ButtonFiredResponse -= Tap;
        m_UIButton.ButtonDownResponse -= Press;
        m_UIButton.ButtonCancelResponse -= Cancel;
    }

    private void TellThatItComes() => VOController.PlayCharacterComingSoonVO(m_CharacterName);

    private void Press() => Guard.Raise(m_OnDown, this);

    private void Cancel() => Guard.Raise(m_OnCancel, this);
}

using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Entity;

namespace ZARQ.WorldObjects;

/// <summary>The badge over a locked thing: it shows whose treats unlock it, and hands it over when it is won.</summary>
public class LockBadgeController : WorldObjectBaseController
{
    public const float BADGE_SHOW_TIME = 0.75f;

    [Authored]
    protected bool m_StartHidden;

    [Authored]
    protected WorldObjectState m_ShownState;

    [Authored]
    protected WorldObjectState m_HiddenState;

    [Authored]
    protected WorldObjectState m_UnlockedInitialState;

    [Authored]
    protected bool m_OverridePrepareForPayoffState;

    [Authored]
    protected WorldObjectState m_PrepareForPayoffState;

    /// <summary>Says which item it is.</summary>
    [Authored]
    protected LockedItemEntity m_Entity;

    [Authored]
    protected LockedItemController[] m_LockedItems = [];

    [Authored]
    protected WorldObjectState m_LockedInitialState;

    [Authored]
    protected List<SpriteRenderer> m_BadgeSprites = [];

    [Authored]
    protected sCharacterSprite[] m_CharacterSprites = [];

    [Authored]
    protected List<SceneObject> m_EffectsObjects = [];

    /// <summary>It stands for an item that is there.</summary>
    public bool HasItem => false;

    public string Id => null;

    public LockedItemController[] LockedItems => m_LockedItems;

    /// <summary>Whose treats unlock it; none when it is unlocked.</summary>
    public CharacterName Character => CharacterName.NONE;

    /// <summary>Whether it is still locked.</summary>
    public bool RefreshLockedStatus(bool setToUnlocked) => false;

    public void Show()
    {
    }

    public void Hide()
    {
    }

    public void SetPlayEffect(bool on)
    {
    }

    public void ShowLockedItemPreview()
    {
    }

    public void HideLockedItemPreview()
    {
    }

    /// <summary>Hands the items over to the celebration.</summary>
    public LockedItemController[] PrepareForPayoff(Material whiteRevealMaterial) => null;

    /// <summary>In whose list the item stands, locked or not.</summary>
    public CharacterName GetLinkedCharacter() => CharacterName.NONE;

    [Serializable]
    public struct sCharacterSprite
    {
        public CharacterName CharacterName;
        public Sprite Sprite;
    }
}

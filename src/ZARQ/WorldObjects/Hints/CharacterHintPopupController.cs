using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Shows which pup can help here; of several one after the other.</summary>
public class CharacterHintPopupController : BaseHintPopupController
{
    public static readonly Vector3 SPIN_ROTATION = new(0, 180, 0);

    [Serializable]
    public class CharacterContainer
    {
        public string m_Name;
        public CharacterName m_CharacterName;

        /// <summary>The pup's picture.</summary>
        public AssetReference MaterialAsset = new();
    }

    [Authored]
    protected CharacterUIDefinition m_CharacterUIDefinition;

    /// <summary>Only shown when somebody asks for it.</summary>
    [Authored]
    protected bool m_DynamicHint;

    [Authored]
    protected Transform m_SpinAnchor;

    [Authored]
    protected List<MeshRenderer> m_HintBackgrounds = [];

    [Authored]
    protected List<MeshRenderer> m_CharacterButtonIcons = [];

    [Authored]
    protected List<CharacterContainer> m_CharacterContainerList = [];

    /// <summary>The pup that is played can help here.</summary>
    public bool CanTrigger => true;

    public override bool IsPopupValid => CanTrigger;

    public CharacterName GetCurrentShownCharacterName() => CharacterName.NONE;

    protected virtual void ReleaseAsset()
    {
    }
}

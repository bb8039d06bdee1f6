using System;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Changes who is played, in which form, and whether the player may choose.</summary>
public class CharacterServiceBehaviour : WorldObjectBehavior
{
    [Serializable]
    public class OtherCharacterLoadData
    {
        public CharacterName m_CharacterName;
        public WorldObjectBehavior m_BehaviourToTriggerOnLoaded;
        public Transform m_PositionAndRotationAnchor;
    }

    [Authored]
    protected bool m_LoadOtherCharacter;

    [Authored]
    protected OtherCharacterLoadData m_OtherCharacterLoadData = new();

    /// <summary>Somebody who stands in the scene.</summary>
    [Authored]
    protected Character m_CustomCharacter;

    [Authored]
    protected bool m_SetCustomCharacter = true;

    [Authored]
    protected bool m_RegisterCustomCharacter;

    [Authored]
    protected bool m_UnregisterCustomCharacter;

    [Authored]
    protected bool m_SetPreviousCharacter;

    [Authored]
    protected bool m_ModifyCharacterSwappingAbility;

    [Authored]
    protected bool m_EnableCharacterSwapping = true;

    [Authored]
    protected bool m_ChangeCharacterSwapRaycastAnchor;

    [Authored]
    protected Transform m_NewRaycastAnchor;

    [Authored]
    protected bool m_SwitchCurrentCharacterForm;

    [Authored]
    protected bool m_SetCheckCharacterFormOnLateUpdate;

    [Authored]
    protected bool m_CheckCharacterFormOnLateUpdate;

    public Character CustomCharacter
    {
        set => m_CustomCharacter = value;
    }
}

using System;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Changes which pup is played and in which form, and whether the player may choose another.</summary>
public class CharacterServiceBehaviour : PassingChangeBehavior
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

    /// <summary>A character that is part of the scene.</summary>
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

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Locator.Get<CharacterService>() is not { } characters)
        {
            return;
        }
        if (Alive(m_CustomCharacter))
        {
            UseCustomCharacter(characters);
        }
        else if (m_SetPreviousCharacter)
        {
            characters.SetAsCurrentCharacter(characters.GetCharacter(characters.PreviousCharacterID));
        }
        if (m_ChangeCharacterSwapRaycastAnchor)
        {
            characters.CharacterSwapRaycastHeightAnchor = m_NewRaycastAnchor;
        }
        if (m_SwitchCurrentCharacterForm && characters.CurrentCharacter is { } current)
        {
            characters.TrySwapCharacterForm(!current.IsOnFoot, isTransition: false);
        }
        if (m_SetCheckCharacterFormOnLateUpdate)
        {
            characters.CheckCharacterFormOnLateUpdate = m_CheckCharacterFormOnLateUpdate;
        }
        if (m_ModifyCharacterSwappingAbility)
        {
            SetHeld(characters.SwappingOff, !m_EnableCharacterSwapping);
        }
        if (m_LoadOtherCharacter && m_OtherCharacterLoadData.m_CharacterName != CharacterName.NONE)
        {
            var place = m_OtherCharacterLoadData.m_PositionAndRotationAnchor;
            characters.LoadOtherCharacter(m_OtherCharacterLoadData.m_CharacterName,
                _ => IfAlive(m_OtherCharacterLoadData.m_BehaviourToTriggerOnLoaded)?.TriggerBehavior(), showLoadingIcon: false, IfAlive(place)?.Position, IfAlive(place)?.Euler);
        }
    }

    private void UseCustomCharacter(CharacterService characters)
    {
        if (!m_CustomCharacter.HasInitialized)
        {
            m_CustomCharacter.Initialize(isActive: true, forceSetState: false);
        }
        if (m_RegisterCustomCharacter)
        {
            characters.RegisterCustomCharacter(m_CustomCharacter);
        }
        else if (m_UnregisterCustomCharacter)
        {
            characters.UnregisterCustomCharacter(m_CustomCharacter);
        }
        if (m_SetCustomCharacter)
        {
            characters.SetAsCurrentCharacter(m_CustomCharacter);
        }
    }
}

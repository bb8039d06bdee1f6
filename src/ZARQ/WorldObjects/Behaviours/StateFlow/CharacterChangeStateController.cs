using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Puts the object into a state that depends on the current pup.</summary>
public class CharacterChangeStateController : WorldObjectBaseController
{
    [Serializable]
    public class CharacterToState
    {
        [Authored]
        protected List<CharacterID> m_CharacterIDS = [];

        [Authored]
        protected WorldObjectState m_State;

        public List<CharacterID> CharacterIDS => m_CharacterIDS;

        public WorldObjectState State => m_State;
    }

    [Authored]
    protected WorldObjectContext m_Context;

    [Authored]
    protected WorldObjectState m_DefaultState;

    [Authored]
    protected List<CharacterToState> m_CharacterToState = [];

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        SetState(CharacterForms.GetCurrent(), isInitializing: true);
    }

    public override void OnCurrentCharacterChanged(Character newCharacter)
    {
        base.OnCurrentCharacterChanged(newCharacter);
        SetState(newCharacter.CharacterID, isInitializing: false);
    }

    protected void SetState(CharacterID characterID, bool isInitializing)
    {
        if (!Alive(m_Context))
        {
            return;
        }
        var own = m_CharacterToState.Find(entry => entry.CharacterIDS.Contains(characterID));
        m_Context.SetState(own is null ? m_DefaultState : own.State);
        if (own is not null && isInitializing)
        {
            m_Context.SetInitialState(own.State);
        }
    }
}

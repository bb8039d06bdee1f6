using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Goes on to a state that depends on the current pup.</summary>
public class CharacterBasedStateTransitionBehaviour : WorldObjectBehavior
{
    [Serializable]
    public class CharactersToState
    {
        public List<CharacterName> CharacterNames = [];
        public WorldObjectState State;
    }

    [Authored]
    protected List<CharactersToState> m_CharactersToState = [];

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var name = Pup?.CharacterName;
        if (name is { } played && m_CharactersToState.Find(entry => entry.CharacterNames.Contains(played)) is { } found)
        {
            IfAlive(m_Context)?.SetState(found.State);
        }
        else
        {
            Devorni.LogError($"[Character Based State Transition Behaviour] Could not find next state to transition, name: {SceneObject.Name}, root transform: {Transform.Root.SceneObject.Name}", this);
        }
    }
}

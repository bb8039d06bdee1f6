using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Goes on with the state that belongs to the pup that is played.</summary>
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
}

using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Triggers other behaviours for each pup.</summary>
public class CharacterBasedTriggerBehaviour : WorldObjectTriggerBehaviour
{
    [Serializable]
    public class CharactersToBehaviours
    {
        public List<CharacterName> CharacterNames = [];
        public List<WorldObjectBehavior> CharacterBasedBehaviorsToTrigger = [];
    }

    [Authored]
    protected List<CharactersToBehaviours> m_CharacterOverrides = [];
}

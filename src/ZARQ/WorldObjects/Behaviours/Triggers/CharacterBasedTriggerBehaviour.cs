using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Triggers behaviours that depend on the pup.</summary>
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

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_IsBehaviourActive = true;
    }

    protected override void DoTrigger()
    {
        var name = Pup?.CharacterName;
        var own = name is { } played ? m_CharacterOverrides.FindAll(entry => entry.CharacterNames.Contains(played)) : [];
        foreach (var entry in own)
        {
            TriggerAll(entry.CharacterBasedBehaviorsToTrigger);
        }
        if (own.Count == 0)
        {
            base.DoTrigger();
        }
    }
}

using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Shows an object that depends on the current pup.</summary>
public class CharacterChangeVisualsController : WorldObjectBaseController
{
    [Serializable]
    public class CharacterToVisual
    {
        [Authored]
        protected List<CharacterID> m_CharacterIDS = [];

        [Authored]
        protected SceneObject m_GameObject;

        public List<CharacterID> CharacterIDS => m_CharacterIDS;

        public SceneObject GameObject => m_GameObject;
    }

    [Authored]
    protected SceneObject m_DefaultVisual;

    [Authored]
    protected List<CharacterToVisual> m_CharacterToVisual = [];

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        SetVisuals(CharacterForms.GetCurrent());
    }

    public override void OnCurrentCharacterChanged(Character newCharacter)
    {
        base.OnCurrentCharacterChanged(newCharacter);
        SetVisuals(newCharacter.CharacterID);
    }

    /// <summary>Shows the visuals of a pup. Those of earlier pups stay visible.</summary>
    protected void SetVisuals(CharacterID characterID)
    {
        var own = m_CharacterToVisual.Find(entry => entry.CharacterIDS.Contains(characterID));
        IfAlive(own?.GameObject)?.SetActive(true);
        IfAlive(m_DefaultVisual)?.SetActive(own is null);
    }
}

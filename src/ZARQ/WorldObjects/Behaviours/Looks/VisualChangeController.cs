using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Shows the things that belong to the pup that is played.</summary>
public class VisualChangeController : WorldObjectBaseController
{
    [Authored]
    protected List<CharacterToTransform> m_CharactersToShowObjects = [];

    [Authored]
    protected SceneObject m_DefaultVisual;

    [Authored]
    protected bool m_DefaultVisible = true;

    /// <summary>The other way round: hides them and shows the rest.</summary>
    [Authored]
    protected bool m_HideFoundVisual;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        SetVisualsVisible(CharacterForms.GetCurrent());
    }

    public override void OnCurrentCharacterChanged(Character newCharacter)
    {
        base.OnCurrentCharacterChanged(newCharacter);
        SetVisualsVisible(newCharacter.CharacterID);
    }

    protected void SetVisualsVisible(CharacterID characterID)
    {
        foreach (var entry in m_CharactersToShowObjects)
        {
            IfAlive(entry.m_Transform)?.SceneObject.SetActive(entry.m_CharacterID == characterID != m_HideFoundVisual);
        }
        IfAlive(m_DefaultVisual)?.SetActive(m_DefaultVisible != m_CharactersToShowObjects.Exists(entry => entry.m_CharacterID == characterID));
    }
}

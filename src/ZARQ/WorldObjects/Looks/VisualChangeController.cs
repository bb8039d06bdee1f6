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

    protected void SetVisualsVisible(CharacterID characterID)
    {
    }
}

using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Hides things until the player knows the home town.</summary>
public class OnFtuxBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_DisableVisualsOnFtux;

    [Authored]
    protected List<SceneObject> m_ObjectsVisuals = [];
}

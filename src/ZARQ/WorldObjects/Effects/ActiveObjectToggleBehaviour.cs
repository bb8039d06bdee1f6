using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A pup that comes near changes one thing into another, and gets something for it.</summary>
public class ActiveObjectToggleBehaviour : WorldObjectBehavior
{
    [Authored]
    protected List<SceneObject> m_ObjectsToDisable = [];

    [Authored]
    protected List<SceneObject> m_ObjectsToEnable = [];

    [Authored]
    protected string m_SFX = "";

    [Authored]
    protected List<string> m_RandomSFXs = [];
}

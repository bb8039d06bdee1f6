/*
 * Holds the scene objects to choose from, the active value to give, and whether activation or
 * deactivation sets it off.
 */
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows or hides one of several things.</summary>
public class RandomActiveBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool _triggerOnActivate;

    [Authored]
    protected bool _triggerOnDeactivate;

    [Authored]
    protected bool _setActive = true;

    [Authored]
    protected List<SceneObject> _randomGameObjects = [];
}

/*
 * Holds colliders and scene objects with the one active value meant for them. Unless authored
 * otherwise, it switches on, at activation and not at deactivation.
 */
using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.WorldObjects;

/// <summary>Shows or hides things.</summary>
public class SetActiveBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_ActiveTrue = true;

    [Authored]
    protected List<Collider> m_CollidersToSet = [];

    [Authored]
    protected List<SceneObject> m_ToSet = [];

    [Authored]
    protected bool _activeRandomObject;

    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDeactivate;
}

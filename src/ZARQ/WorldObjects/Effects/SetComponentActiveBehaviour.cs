/*
 * Holds components and renderers with the one value meant for them. Unlike in SetActiveBehaviour,
 * the value and both trigger flags start as false.
 */
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Switches components on or off.</summary>
public class SetComponentActiveBehaviour : WorldObjectBehavior
{
    [Authored]
    protected SceneComponent m_Component;

    [Authored]
    protected List<SceneComponent> _components = [];

    [Authored]
    protected List<Renderer> _renderers = [];

    [Authored]
    protected bool m_Active;

    [Authored]
    protected bool m_TriggerOnActivate;

    [Authored]
    protected bool m_TriggerOnDeactivate;
}

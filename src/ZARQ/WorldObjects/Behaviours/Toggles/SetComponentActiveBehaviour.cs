using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Switches components on or off.</summary>
public class SetComponentActiveBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected SceneComponent m_Component;

    [Authored]
    protected List<SceneComponent> _components = [];

    [Authored]
    protected List<Renderer> _renderers = [];

    [Authored]
    protected bool m_Active;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        foreach (var component in _components.Concat(_renderers).Append(m_Component))
        {
            IfAlive(component)?.ComponentEnabled = m_Active;
        }
    }
}

using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Engine.Physics;
using ZARQ.WorldObjects;

namespace ZARQ.Culling;

/// <summary>Lets a world object rest while nobody sees it.</summary>
public sealed class WorldObjectCullingGroup : CullingGroupHandler
{
    [Authored]
    private List<Collider> m_Colliders = [];

    [Authored]
    private List<Animator> m_Animators = [];

    private WorldObjectContext m_Context;

    public void Initialize(WorldObjectContext context)
    {
        m_Context = context;
        Initialize();
    }

    protected override void OnFirstSphereVisible()
    {
        base.OnFirstSphereVisible();
        SwitchParts(true);
        IfAlive(m_Context)?.OnVisible();
    }

    protected override void OnAllSpheresInvisible()
    {
        base.OnAllSpheresInvisible();
        IfAlive(m_Context)?.OnHidden();
        SwitchParts(false);
    }

    private void SwitchParts(bool isOn)
    {
        m_Colliders.ForEach(collider => IfAlive(collider)?.ComponentEnabled = isOn);
        m_Animators.ForEach(animator => IfAlive(animator)?.ComponentEnabled = isOn);
    }
}

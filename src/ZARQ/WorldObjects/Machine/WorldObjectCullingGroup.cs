using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.WorldObjects;

namespace ZARQ.Culling;

/// <summary>Lets a world object rest while nobody sees it.</summary>
public sealed class WorldObjectCullingGroup : CullingGroupHandler
{
    private const float UsualRadius = 1.5f;

    [Authored]
    private List<Collider> m_Colliders = [];

    [Authored]
    private List<Animator> m_Animators = [];

    private WorldObjectContext m_Context;

    /// <summary>Adds a culling group to an object without one: a sphere around the part that can be touched.</summary>
    public static WorldObjectCullingGroup AddTo(SceneObject thing, Bounds? touched)
    {
        var group = thing.AddComponent<WorldObjectCullingGroup>();
        group.m_BoundingSphereLocations = [thing.Transform];
        group.m_BoundingSpheresRadius = touched is { } box ? (box.Center - thing.Transform.Position).Length + MathF.Max(box.Extents.X, box.Extents.Z) : UsualRadius;
        group.m_IsStatic = false;
        return group;
    }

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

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

    public void Initialize(WorldObjectContext context)
    {
    }
}

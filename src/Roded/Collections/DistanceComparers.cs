using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace Roded.Collections;

/// <summary>Orders components by how far they are from a point.</summary>
public sealed class ComponentDistanceComparer : IComparer<SceneComponent>
{
    public Vector3 Origin { get; set; }

    public int Compare(SceneComponent x, SceneComponent y)
    {
        ThrowIfMissing(x);
        ThrowIfMissing(y);
        return Distance(x).CompareTo(Distance(y));
    }

    private float Distance(SceneComponent component) => (component.Transform.Position - Origin).LengthSquared;
}

/// <summary>Orders the hits of a ray by their distance.</summary>
public sealed class RaycastHitDistanceComparer : IComparer<RayHit>
{
    public int Compare(RayHit x, RayHit y) => x.Distance.CompareTo(y.Distance);
}

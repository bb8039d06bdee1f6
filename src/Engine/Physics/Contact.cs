using Engine.Numbers;

namespace Engine.Physics;

/// <summary>Two colliders that touch, as one of them sees it.</summary>
public readonly record struct Contact(Collider Own, Collider Other, Vector3 Point, Vector3 Normal, Vector3 RelativeVelocity);

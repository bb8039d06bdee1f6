using System;
using Engine.Numbers;

namespace Engine.Physics;

/// <summary>What a ray or a cast met.</summary>
public struct RayHit
{
    public Collider Collider;
    public Vector3 Point;
    public Vector3 Normal;
    public float Distance;

    /// <summary>The texture coordinates there, first and second set; only on mesh colliders.</summary>
    public Vector2 TexCoord;
    public Vector2 TexCoord2;
}

/// <summary>
/// Asks the colliders where they are now. Each question writes all answers into the caller's buffer, in a stable order,
/// and returns how many there were room for. A ray that starts inside a collider does not report it.
/// </summary>
public static class Queries
{
    public const int AllLayers = -1;

    public static int Ray(Ray ray, Span<RayHit> hits, float furthest = float.PositiveInfinity, int layers = AllLayers) => 0;

    /// <summary>The nearest hit alone.</summary>
    public static bool Ray(Ray ray, out RayHit hit, float furthest = float.PositiveInfinity, int layers = AllLayers)
    {
        hit = default;
        return false;
    }

    public static int SphereCast(Ray ray, float radius, Span<RayHit> hits, float furthest = float.PositiveInfinity, int layers = AllLayers) => 0;

    public static int CapsuleCast(Vector3 bottom, Vector3 top, float radius, Vector3 direction, Span<RayHit> hits,
        float furthest = float.PositiveInfinity, int layers = AllLayers) => 0;

    public static int OverlapSphere(Vector3 center, float radius, Span<Collider> found, int layers = AllLayers) => 0;

    public static int OverlapBox(Vector3 center, Vector3 halfSize, Quaternion rotation, Span<Collider> found, int layers = AllLayers) => 0;
}

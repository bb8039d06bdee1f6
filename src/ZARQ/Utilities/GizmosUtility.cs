using Engine.Numbers;
using Engine.Physics;
using Engine.Screen.Pages;

namespace ZARQ.Utilities;

/// <summary>Draws colliders for developers: their edges, and a light colour inside.</summary>
public static class GizmosUtility
{
    public static void DrawBoxCollider(Color color, BoxCollider boxCollider, float alphaForInsides)
    {
        Gizmos.Matrix = FrameOf(boxCollider, boxCollider.Center);
        DrawTransparentBox(color, Vector3.Zero, boxCollider.Size, alphaForInsides);
    }

    public static void DrawTransparentBox(Color color, Vector3 center, Vector3 size, float alphaForInsides)
    {
        Gizmos.Color = color;
        Gizmos.DrawWireCube(center, size);
        Gizmos.Color = color.WithAlpha(color.A * alphaForInsides);
        Gizmos.DrawCube(center, size);
    }

    public static void DrawSphereCollider(Color color, SphereCollider sphereCollider, float alphaForInsides)
    {
        Gizmos.Matrix = FrameOf(sphereCollider, sphereCollider.Center);
        DrawTransparentSphere(color, Vector3.Zero, sphereCollider.Radius, alphaForInsides);
    }

    public static void DrawTransparentSphere(Color color, Vector3 center, float radius, float alphaForInsides)
    {
        Gizmos.Color = color;
        Gizmos.DrawWireSphere(center, radius);
        Gizmos.Color = color.WithAlpha(color.A * alphaForInsides);
        Gizmos.DrawSphere(center, radius);
    }

    /// <summary>Its outlines as they are written, beside the place of its object.</summary>
    public static void DrawPolygonCollider(PolygonCollider polygonCollider, Color color)
    {
        Gizmos.Color = color;
        var place = polygonCollider.Transform.Position;
        foreach (var path in polygonCollider.Paths)
        {
            for (int i = 0, before = path.Count - 1; i < path.Count; before = i++)
            {
                Gizmos.DrawLine(place + (Vector3)path[before], place + (Vector3)path[i]);
            }
        }
    }

    private static Matrix FrameOf(Collider collider, Vector3 center)
        => Matrix.Place(collider.Transform.ToWorld(center), collider.Transform.Rotation, collider.Transform.LossyScale);
}

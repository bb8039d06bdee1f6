using System;
using System.Collections.Generic;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Worlds;

namespace ZARQ.Utilities;

/// <summary>Stands things on the ground, upright or leaning with the slope.</summary>
public static class FollowTerrainHelper
{
    private static readonly RayHit[] m_RaycastHits = new RayHit[50];

    /// <summary>The ground above or below a place, whichever is nearer to it; the place itself where there is none.</summary>
    /// <param name="castYOffset">How far above the place to start looking down.</param>
    public static Vector3 GetOnTerrainPosition(Vector3 origin, float castYOffset, float maxCastDistance)
        => TryCast(origin, Vector3.Up, castYOffset, maxCastDistance, LayerConstants.LayerMasks.TERRAIN, out var hit) ? hit.Point : origin;

    /// <summary>The same, with obstacles in the way: false when one stands there, or when there is no ground.</summary>
    public static bool GetOnTerrainFreePosition(Vector3 origin, out Vector3 terrainPosition, float castYOffset, float maxCastDistance)
    {
        var layers = LayerConstants.LayerMasks.TERRAIN | LayerConstants.LayerMasks.OBSTACLES;
        var isHit = TryCast(origin, Vector3.Up, castYOffset, maxCastDistance, layers, out var hit);
        terrainPosition = isHit ? hit.Point : origin;
        return isHit && hit.Collider.SceneObject.Layer == LayerConstants.Layers.TERRAIN;
    }

    /// <summary>
    /// Looks for the ground below several points of a thing, turns it to lean with the slope, and answers the ground's
    /// middle between them. Moving there is up to the caller.
    /// </summary>
    /// <param name="toMove">Whose heading is kept; may be missing.</param>
    /// <param name="snapRotate">Turns at once instead of at the speed.</param>
    /// <param name="inverseRootForward">The thing's front looks backwards.</param>
    /// <param name="deltaTime">Below 0 it is the frame's.</param>
    /// <param name="pushable">Turned in place of the object; may be missing.</param>
    public static Vector3 SnapToTerrain(Transform toMove, Transform toRotate, List<Transform> raycastAnchors, bool doRotate, bool snapRotate,
        bool inverseRootForward, float deltaTime, float speed, float castOffset, RigidBody pushable = null, Vector3? upVectorOverride = null)
    {
        var up = upVectorOverride ?? Vector3.Up;
        Vector3 points = Vector3.Zero, normals = Vector3.Zero;
        var count = 0;
        foreach (var anchor in raycastAnchors)
        {
            if (TryCast(anchor.Position, up, castOffset, float.PositiveInfinity, LayerConstants.LayerMasks.TERRAIN, out var hit))
            {
                points += hit.Point;
                normals += hit.Normal;
                count++;
            }
        }
        if (count == 0)
        {
            return Alive(toMove) ? toMove.Position : toRotate.Position;
        }
        if (doRotate)
        {
            var rotation = LeanWith(normals / count, up, toMove, inverseRootForward, Alive(pushable));
            if (!snapRotate)
            {
                rotation = Quaternion.Slerp(toRotate.Rotation, rotation, (deltaTime < 0 ? Clock.Delta : deltaTime) * speed);
            }
            if (Alive(pushable))
            {
                pushable.MoveRotation(rotation);
            }
            else
            {
                toRotate.Rotation = rotation;
            }
        }
        return points / count;
    }

    private static Quaternion LeanWith(Vector3 normal, Vector3 up, Transform toMove, bool isBackwards, bool isPushed)
    {
        if (!Alive(toMove))
        {
            return Quaternion.FromTo(up, normal);
        }
        var forward = isBackwards ? -toMove.Forward : toMove.Forward;
        if (!isPushed)
        {
            return Quaternion.FromTo(up, normal) * Quaternion.Look(forward, up);
        }
        // A pushed object has rolled, so only its right side is aligned with the slope.
        var right = toMove.Right;
        return Quaternion.FromTo(right, Vector3.Cross(normal, Vector3.Cross(right, up))) * Quaternion.Look(forward, toMove.Up);
    }

    // Looks down from above the place. Of several grounds above each other the one nearest to it counts.
    private static bool TryCast(Vector3 place, Vector3 up, float height, float furthest, int layers, out RayHit nearest)
    {
        var count = Queries.Ray(new Ray(place + up * height, -up), m_RaycastHits, furthest, layers);
        nearest = count > 0 ? RaycastHelper.GetClosestRaycastHit(m_RaycastHits, count, place) : default;
        Array.Clear(m_RaycastHits, 0, count);
        return count > 0;
    }
}

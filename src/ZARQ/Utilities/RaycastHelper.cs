using System;
using System.Collections.Generic;
using Engine;
using Engine.Numbers;
using Engine.Physics;

namespace ZARQ.Utilities;

/// <summary>Picks among the things that a ray has met.</summary>
public static class RaycastHelper
{
    /// <summary>
    /// The nearest hit, one on the wanted layers before all others. When nothing is left to choose from it complains and
    /// answers the first hit.
    /// </summary>
    /// <param name="customOrigin">Where to measure from instead of the ray's start.</param>
    public static RayHit GetClosestRaycastHit(RayHit[] raycastHits, int validCount, Vector3? customOrigin = null,
        IReadOnlyCollection<Collider> excludedColliders = null, int layers = Queries.AllLayers)
    {
        if (raycastHits.Length < validCount)
        {
            EngineLog.Error("[Raycast Helper] The amount of raycast hits are lower than the given valid count, aborted!");
            return raycastHits.Length > 0 ? raycastHits[0] : default;
        }
        var best = -1;
        float bestDistance = 0;
        var isBestWanted = false;
        for (var i = 0; i < validCount; i++)
        {
            if (IsExcluded(raycastHits[i], excludedColliders))
            {
                continue;
            }
            var distance = GetDistance(raycastHits[i], customOrigin);
            var isWanted = (layers >> raycastHits[i].Collider.SceneObject.Layer & 1) != 0;
            if (best < 0 || (isWanted && !isBestWanted) || (isWanted == isBestWanted && distance < bestDistance))
            {
                (best, bestDistance, isBestWanted) = (i, distance, isWanted);
            }
        }
        if (best >= 0)
        {
            return raycastHits[best];
        }
        EngineLog.Error("[Raycast Helper] All valid raycast hits are excluded, aborted!");
        return raycastHits.Length > 0 ? raycastHits[0] : default;
    }

    /// <summary>The nearest first; excluded ones go to the end.</summary>
    public static void SortRaycastHits(RayHit[] raycastHits, int validCount, Vector3? customOrigin = null,
        IReadOnlyCollection<Collider> excludedColliders = null)
        => raycastHits.AsSpan(0, validCount).Sort((a, b) =>
        {
            var order = IsExcluded(a, excludedColliders).CompareTo(IsExcluded(b, excludedColliders));
            return order != 0 ? order : GetDistance(a, customOrigin).CompareTo(GetDistance(b, customOrigin));
        });

    /// <summary>Only good for comparing: with an origin of one's own it is squared.</summary>
    public static float GetDistance(RayHit hit, Vector3? customOrigin)
        => customOrigin is { } origin ? Vector3.DistanceSquared(origin, hit.Point) : hit.Distance;

    private static bool IsExcluded(in RayHit hit, IReadOnlyCollection<Collider> excluded)
    {
        if (excluded is not null)
        {
            foreach (var collider in excluded)
            {
                if (collider == hit.Collider)
                {
                    return true;
                }
            }
        }
        return false;
    }
}

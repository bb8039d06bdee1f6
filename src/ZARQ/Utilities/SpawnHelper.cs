using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;

namespace ZARQ.Utilities;

/// <summary>Finds free ground around a place, ring by ring, for things that appear there.</summary>
public static class SpawnHelper
{
    public const float DEFAULT_CAST_HEIGHT_OFFSET = 10;
    public const float DEFAULT_OFFSET = 1.5f;
    public const float FORCE_ON_NAVIGATION_MESH_RADIUS = 5;

    public const int SPOTS_IN_RING = 8;
    private const int MOST_SPOTS = 100;

    /// <param name="currentAnchorIndex">The first spot to try. Keep the variable, and the next call continues with the next spot.</param>
    /// <param name="forceOnNavigationMesh">Only uses spots that can be reached on foot from the anchor.</param>
    /// <param name="raycastHeightAnchor">The height from which the ground is searched; null for a place well above the anchor.</param>
    /// <returns>The origin of the world if all spots are taken.</returns>
    public static Vector3 GetNextSpawnPosition(ref int currentAnchorIndex, Transform spawnAnchor, float? customRadius = null,
        bool forceOnNavigationMesh = false, Transform raycastHeightAnchor = null)
    {
        var height = Alive(raycastHeightAnchor) ? raycastHeightAnchor.Position.Y : spawnAnchor.Position.Y + DEFAULT_CAST_HEIGHT_OFFSET;
        var spawnPosition = spawnAnchor.Position;
        Vector3 raycastStart;
        do
        {
            raycastStart = GetSpawnPosition(currentAnchorIndex, spawnAnchor.Position, spawnAnchor.Forward, spawnAnchor.Right, customRadius);
            raycastStart.Y = height;
            currentAnchorIndex++;
        }
        while (!EvaluateSpawnPosition(spawnAnchor, raycastStart, ref spawnPosition, currentAnchorIndex, forceOnNavigationMesh));
        return spawnPosition;
    }

    /// <summary>Four sides, then four corners; each ring of eight is a step wider than the last.</summary>
    public static Vector3 GetSpawnPosition(int anchorIndex, Vector3 position, Vector3 forward, Vector3 right, float? customRadius = null)
    {
        var distance = (customRadius ?? DEFAULT_OFFSET) + anchorIndex / SPOTS_IN_RING;
        return position + (anchorIndex % SPOTS_IN_RING) switch
        {
            0 => right * distance,
            1 => -right * distance,
            2 => -forward * distance,
            3 => forward * distance,
            4 => (right - forward).Normalized * (distance + 1),
            5 => (forward - right).Normalized * (distance + 1),
            6 => (-forward - right).Normalized * (distance + 1),
            _ => (forward + right).Normalized * (distance + 1),
        };
    }

    /// <summary>The first spot for an object that is too large for the rings next to the anchor.</summary>
    public static int GetFirstSpotBeyond(float distance, float? customRadius = null)
        => SPOTS_IN_RING * Math.Max(0, (int)MathF.Ceiling(distance - (customRadius ?? DEFAULT_OFFSET)));

    /// <summary>Whether the search ends here.</summary>
    public static bool EvaluateSpawnPosition(Transform spawnAnchor, Vector3 raycastStart, ref Vector3 spawnPosition, int nextAnchorIndex,
        bool forceOnNavigationMesh)
    {
        if (nextAnchorIndex > MOST_SPOTS)
        {
            spawnPosition = Vector3.Zero;
            return true;
        }
        if (!FollowTerrainHelper.GetOnTerrainFreePosition(raycastStart, out spawnPosition, 0, float.PositiveInfinity))
        {
            return false;
        }
        return !forceOnNavigationMesh
            || (PathWorld.Nearest(spawnPosition, FORCE_ON_NAVIGATION_MESH_RADIUS, out spawnPosition)
                && !PathWorld.IsBlocked(spawnAnchor.Position, spawnPosition, out _));
    }
}

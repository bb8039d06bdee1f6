using System.Collections.Generic;
using Engine.Numbers;

namespace ZARQ.Services;

/// <summary>Leads the player to a goal along a line of dots.</summary>
public sealed class RadarService : IService
{
    public const string RADAR_LOAD_DATA_PATH = "Configs/RadarPoints";
    public const float DEFAULT_Y_CAST_OFFSET = 6;

    public eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Radar;

    public eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.Radar;

    public eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.Radar;

    public bool IsHandlingPauseManager => true;

    public bool PlayDotsSFX { get; set; } = true;

    /// <summary>Lays dots along a way to its last point, which comes first.</summary>
    public static void AddNavMeshWaypoints(List<Vector3> points, ref List<Vector3> positions, float spacing)
    {
    }

    /// <summary>Goes on from the last position there is.</summary>
    public static void AddNavMeshWaypoints(Vector3[] corners, ref List<Vector3> positions, float spacing)
    {
    }

    public void Initialize()
    {
    }

    public void UpdateService(float deltaTime)
    {
    }

    public void LateUpdateService(float deltaTime)
    {
    }

    public void Dispose()
    {
    }

    /// <summary>One dot after the other, or all at once.</summary>
    public void ActivateRadarPath(string goalId, bool playRevealSequence, bool skipRevealSequence)
    {
    }

    public void HideRadarPath()
    {
    }

    public void DrawGizmos()
    {
    }
}

using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.GameScene;

/// <summary>Keeps count of what has been done in one area.</summary>
public sealed class SandboxAreaInfoHandler(Location location)
{
    public Location Location { get; } = location;

    public SandboxInfoHandler.ActivityStats PreviousActivityStats { get; } = new();

    public void Initialize()
    {
    }

    public void LoadSaveServiceData()
    {
    }

    /// <summary>By the object's <see cref="SceneInstanceID"/>; null when the area's record doesn't know it.</summary>
    public SandboxActivityData GetRuntimeActivityData(string sceneInstanceId) => null;

    public void ResetRuntimeDatas()
    {
    }

    public void CachePreviousStatus()
    {
    }

    public void UpdateActivityStats(SandboxInfoHandler.ActivityStats stats)
    {
    }

    public string GenerateInfoLog() => "";

    public void Dispose()
    {
    }
}

using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using ZARQ.Entity;
using ZARQ.Services;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.GameScene;

/// <summary>
/// Counts the activities that have been done in one area. It reads the records of the <see cref="LocationService"/>, which
/// the world objects keep up to date.
/// </summary>
public sealed class SandboxAreaInfoHandler : IDisposable
{
    private readonly List<SandboxActivityData> m_RuntimeActivityDatas = new(50);
    private readonly OrderedDictionary<string, SandboxActivityData> m_RuntimeActivityDatasWithIDs = new(30);

    public SandboxAreaInfoHandler(Location location)
    {
        Location = location;
        Initialize();
    }

    public Location Location { get; }

    /// <summary>The counts before the last reset of the area.</summary>
    public SandboxInfoHandler.ActivityStats PreviousActivityStats { get; } = new();

    public void Initialize()
    {
        m_RuntimeActivityDatas.Clear();
        m_RuntimeActivityDatasWithIDs.Clear();
        if (Locator.Get<LocationService>()?.GetAllEntityDatasOfType<SandboxAreaEntityData>(Location) is { Count: > 0 } found)
        {
            m_RuntimeActivityDatas.AddRange(((SandboxAreaEntityData)found[0]).ActivityDatas);
        }
        var isClear = true;
        foreach (var data in m_RuntimeActivityDatas.Where(static data => !string.IsNullOrEmpty(data.SceneInstanceID)))
        {
            isClear &= m_RuntimeActivityDatasWithIDs.TryAdd(data.SceneInstanceID, data);
        }
        if (!isClear)
        {
            EngineLog.Error($"[Sandbox Area Info] There are activity datas with the same SceneInstanceID in location {Location}, fix this!");
        }
    }

    public void LoadSaveServiceData()
    {
        foreach (var (id, data) in m_RuntimeActivityDatasWithIDs)
        {
            if (Locator.Get<SandboxSaveService>()?.GetSaveData(id, Location) is { } saved)
            {
                data.Deserialize(saved);
            }
        }
    }

    /// <summary>By the object's <see cref="SceneInstanceID"/>; null when the area's record doesn't know it.</summary>
    public SandboxActivityData GetRuntimeActivityData(string sceneInstanceId) => sceneInstanceId is null ? null : m_RuntimeActivityDatasWithIDs.GetValueOrDefault(sceneInstanceId);

    public void ResetRuntimeDatas()
    {
        CachePreviousStatus();
        m_RuntimeActivityDatas.ForEach(static data => data.CompletedActivity = false);
    }

    public void CachePreviousStatus() => UpdateActivityStats(PreviousActivityStats);

    public void UpdateActivityStats(SandboxInfoHandler.ActivityStats stats)
    {
        stats.ResetData();
        foreach (var data in m_RuntimeActivityDatasWithIDs.Values.Where(static data => !data.IsRepeatable))
        {
            stats.Add(data.TelemetryName, data.CompletedActivity);
        }
    }

    public string GenerateInfoLog()
        => $"Area {Location} Info ------------------------------- \n" + string.Concat(m_RuntimeActivityDatas.Select(static data => $"{data.GenerateInfoLog()} \n \n"))
            + "--------------------------------------------- \n";

    public void Dispose()
    {
        m_RuntimeActivityDatas.Clear();
        m_RuntimeActivityDatasWithIDs.Clear();
        PreviousActivityStats.ResetData();
    }
}

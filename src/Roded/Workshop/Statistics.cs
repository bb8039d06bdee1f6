using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Objects;

namespace Roded.Workshop;

/// <summary>The figures that are watched above the game. Others aren't measured.</summary>
public static class Statistics
{
    public const int UsualSamplingSize = 500;

    private const string NotRunning = "not running";

    private static readonly string[] s_defaultProfilersList = [.. new RodedProfilerRecorder[] { new VerticesCountRecorder(), new TrianglesCountRecorder(), new TotalUsedMemoryRecorder() }.Select(static recorder => recorder.FullName)];

    // In the order in which they were asked for.
    private static readonly OrderedDictionary<string, RodedProfilerRecorder> s_profilers = [];
    private static StatisticsOverlay s_overlay;

    /// <summary>Over how many frames the frame rate is averaged.</summary>
    public static int SamplingSize { get; set; } = UsualSamplingSize;

    public static IReadOnlyList<string> GetProfilerIds => s_profilers.Keys;

    public static bool IsRecorderCurrentlyActive(string fullName) => s_profilers.ContainsKey(fullName);

    public static string GetLabelNameForId(string id) => s_profilers.GetValueOrDefault(id)?.Key ?? "";

    public static string GetUpdatedDataForId(string id) => s_profilers.GetValueOrDefault(id) switch
    {
        null => "",
        { IsRunning: false } => NotRunning,
        var recorder => Math.Round(recorder.GetAsAverage(), 2).ToString(CultureInfo.InvariantCulture),
    };

    /// <summary>Watches these and no others.</summary>
    public static void UpdateProfilerList(IEnumerable<string> ids)
    {
        var wanted = ids.ToList();
        foreach (var gone in s_profilers.Keys.Except(wanted).ToList())
        {
            s_profilers[gone].Stop();
            s_profilers.Remove(gone);
            IfAlive(s_overlay)?.StopDisplayingProfiler(gone);
        }
        foreach (var id in wanted)
        {
            if (RodedProfilerRecorder.Find(id) is { } recorder && s_profilers.TryAdd(id, recorder))
            {
                recorder.Start();
            }
        }
    }

    public static void EnableDefaultOptions() => UpdateProfilerList(s_defaultProfilersList);

    /// <summary>Stops measuring, but leaves the figures visible.</summary>
    public static void StopAllProfilers()
    {
        foreach (var recorder in s_profilers.Values)
        {
            recorder.Stop();
        }
    }

    /// <summary>Lays the figures over the game.</summary>
    public static void SetupVisualOverlay()
    {
        if (!Alive(s_overlay))
        {
            var thing = new SceneObject(nameof(StatisticsOverlay));
            thing.KeepAcrossScenes();
            s_overlay = thing.AddComponent<StatisticsOverlay>();
        }
        s_overlay.UpdateVisuals();
    }

    public static void DestroyVisuals()
    {
        if (Alive(s_overlay))
        {
            Destroy(s_overlay.SceneObject);
        }
        s_overlay = null;
    }

    internal static void Forget()
    {
        StopAllProfilers();
        s_profilers.Clear();
        (s_overlay, SamplingSize) = (null, UsualSamplingSize);
    }
}

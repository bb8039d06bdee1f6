using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine;
using Engine.Frame;

namespace Roded.Workshop;

/// <summary>Which figures are watched, and the time of the last frames. What nobody watches costs nothing.</summary>
public static class Statistics
{
    public const int UsualSamplingSize = 500;

    private const int FramesOfTheCurve = 240;

    private static readonly string[] s_defaultProfilersList = ["Vertices Count", "Triangles Count", "Total Used Memory"];
    private static readonly List<RodedProfilerRecorder> s_profilers = [];
    private static readonly Queue<float> s_frames = new();

    /// <summary>Over how many frames a figure is the mean.</summary>
    public static int SamplingSize { get; set; } = UsualSamplingSize;

    public static IEnumerable<string> GetProfilerIds => s_profilers.Select(static profiler => profiler.Id);

    /// <summary>The time that each of the last frames has worked, in milliseconds.</summary>
    public static IReadOnlyCollection<float> Frames => s_frames;

    public static bool IsRecorderCurrentlyActive(string id) => s_profilers.Exists(profiler => profiler.Id == id);

    public static string GetLabelNameForId(string id) => s_profilers.Find(profiler => profiler.Id == id)?.Key ?? "";

    public static string GetUpdatedDataForId(string id)
        => s_profilers.Find(profiler => profiler.Id == id) is { } found ? Math.Round(found.GetAsAverage(), 2).ToString(CultureInfo.InvariantCulture) : "";

    /// <summary>Watches these and no others.</summary>
    public static void UpdateProfilerList(IEnumerable<string> ids)
    {
        var wanted = ids.ToList();
        foreach (var gone in s_profilers.Where(profiler => !wanted.Contains(profiler.Id)).ToList())
        {
            gone.Stop();
            s_profilers.Remove(gone);
        }
        s_profilers.AddRange(RodedProfilerRecorder.All.Where(profiler => profiler.IsThere && wanted.Contains(profiler.Id) && !s_profilers.Contains(profiler)));
    }

    public static void EnableDefaultOptions()
        => UpdateProfilerList(RodedProfilerRecorder.All.Where(static profiler => s_defaultProfilersList.Contains(profiler.Key)).Select(static profiler => profiler.Id));

    public static void StopAllProfilers() => UpdateProfilerList([]);

    internal static void Sample()
    {
        foreach (var profiler in s_profilers)
        {
            profiler.Sample(Math.Max(1, SamplingSize));
        }
    }

    internal static void SampleFrame()
    {
        s_frames.Enqueue((float)FrameWatch.LastFrame.TotalMilliseconds);
        while (s_frames.Count > FramesOfTheCurve)
        {
            s_frames.Dequeue();
        }
    }

    internal static void Forget()
    {
        StopAllProfilers();
        s_frames.Clear();
        SamplingSize = UsualSamplingSize;
    }
}

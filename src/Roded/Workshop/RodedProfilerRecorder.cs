using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using Engine.Drawing;
using Engine.Sound;

namespace Roded.Workshop;

/// <summary>A figure of the engine's that can be watched while one plays. Those without a reading are listed, but our engine doesn't count them.</summary>
public sealed class RodedProfilerRecorder
{
    // How they are called in saved lists.
    private const string Prefix = "Roded.Debugging.Dashboard.Statistics.Profilers.";

    private readonly Func<double> _read;
    private readonly Queue<double> _samples = new();

    private RodedProfilerRecorder(string key, Func<double> read = null) => (Key, _read) = (key, read);

    public static IReadOnlyList<RodedProfilerRecorder> All { get; } =
    [
        new("Audio Reserved Memory"), new("Audio Used Memory"),
        new("Draw Calls Count", static () => GraphicsFacts.DrawCalls),
        new("GC Reserved Memory", static () => BytesToMb(GC.GetGCMemoryInfo().TotalCommittedBytes)),
        new("GC Used Memory", static () => BytesToMb(GC.GetTotalMemory(false))),
        new("Gfx Reserved Memory"), new("Gfx Used Memory"), new("Index Buffer Upload In Frame Bytes"), new("Index Buffer Upload In Frame Count"),
        new("Profiler Reserved Memory"), new("Profiler Used Memory"), new("Render Textures Bytes"), new("Render Textures Changes Count"),
        new("Render Textures Count"), new("SetPass Calls Count"), new("Shadow Casters Count"),
        new("System Used Memory", static () => BytesToMb(Environment.WorkingSet)),
        new("Total Batches Count", static () => GraphicsFacts.DrawCalls),
        new("Total Reserved Memory", static () => BytesToMb(GC.GetGCMemoryInfo().TotalCommittedBytes)),
        new("Total Used Memory", static () => BytesToMb(Environment.WorkingSet)),
        new("Triangles Count", static () => GraphicsFacts.Triangles),
        new("Used Buffers Bytes"), new("Used Buffers Count"), new("Used Textures Bytes"), new("Used Textures Count"),
        new("Vertex Buffer Upload In Frame Bytes"), new("Vertex Buffer Upload In Frame Count"),
        new("Vertices Count", static () => GraphicsFacts.Triangles * 3),
        new("Video Reserved Memory"), new("Video Used Memory"),
    ];

    /// <summary>What it counts, as it is shown.</summary>
    public string Key { get; }

    public string Id => $"{Prefix}{string.Concat(Key.Split(' ').Select(static word => char.ToUpperInvariant(word[0]) + (word.Equals("GC", StringComparison.Ordinal) ? "c" : word[1..])))}Recorder";

    public bool IsThere => _read is not null;

    public static double BytesToMb(double bytes) => bytes / 1024 / 1024;

    /// <summary>Once a frame while somebody watches.</summary>
    public void Sample(int most)
    {
        _samples.Enqueue(_read());
        while (_samples.Count > most)
        {
            _samples.Dequeue();
        }
    }

    public double GetAsAverage() => _samples.Count > 0 ? _samples.Average() : 0;

    public void Stop() => _samples.Clear();
}

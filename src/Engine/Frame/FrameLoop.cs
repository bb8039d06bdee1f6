using System;
using System.Collections.Generic;
using System.Diagnostics;
using Engine.Objects;

namespace Engine.Frame;

/// <summary>The steps of a frame and their order. They can be read and replaced while the game runs.</summary>
public static class FrameLoop
{
    /// <summary>The original steps of the engine, whatever <see cref="Current"/> is.</summary>
    public static FrameStep Default { get; } = new(typeof(FrameLoop), null, Systems.Phases);

    /// <summary>A change holds from the next step on, in the frame that is running too.</summary>
    public static FrameStep Current { get; set; } = Default;

    private static readonly List<int> s_path = [];
    private static long s_start;

    /// <summary>How long the frame has worked so far.</summary>
    internal static TimeSpan Elapsed => Stopwatch.GetElapsedTime(s_start);

    /// <summary>Subtracts the time for which code has waited for the screen, as that is no work.</summary>
    internal static void LeaveOut(TimeSpan waited) => s_start += (long)(waited.TotalSeconds * Stopwatch.Frequency);

    internal static void Run()
    {
        s_start = Stopwatch.GetTimestamp();
        s_path.Clear();
        FrameWatch.BeginFrame();
        RunInside(s_path);
        FrameWatch.EndFrame();
    }

    // The steps below the one the path of places leads to, looked up anew after each step as it may have changed them.
    private static void RunInside(List<int> path)
    {
        var steps = At(path);
        for (var i = 0; i < steps.Count; i++)
        {
            var step = steps[i];
            if (step.Update is { } update)
            {
                var start = FrameWatch.Enter(step.Type);
                Guard.Run(update, step.Type);
                FrameWatch.Leave(step.Type, start);
            }
            path.Add(i);
            RunInside(path);
            path.RemoveAt(path.Count - 1);

            var now = At(path);
            if (now != steps)
            {
                i = PlaceOf(step, now, i);
                steps = now;
            }
        }
    }

    private static IReadOnlyList<FrameStep> At(List<int> path)
    {
        var steps = Current.Steps;
        foreach (var place in path)
        {
            if (place >= steps.Count)
            {
                return [];
            }
            steps = steps[place].Steps;
        }
        return steps;
    }

    // A step that took itself out leaves its place to the next one. Phases are rebuilt when their insides change,
    // so they are known by type.
    private static int PlaceOf(FrameStep step, IReadOnlyList<FrameStep> steps, int before)
    {
        for (var i = 0; i < steps.Count; i++)
        {
            if (steps[i] == step)
            {
                return i;
            }
        }
        for (var i = 0; i < steps.Count; i++)
        {
            if (steps[i].Type == step.Type && steps[i].Update == step.Update)
            {
                return i;
            }
        }
        return before - 1;
    }
}

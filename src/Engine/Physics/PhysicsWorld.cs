using System.Collections.Generic;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>Moves the bodies, then reports all contacts. Everything stops during a pause.</summary>
public static class PhysicsWorld
{
    /// <summary>A slow frame is not made slower by more steps than this.</summary>
    private const int MostSteps = 4;

    private static readonly Stack<List<int>> s_parts = new();
    private static float s_time;
    private static float s_lastFrame;

    public static Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>In seconds: so long things have moved since the last step. They do so once a frame, after the physics.</summary>
    internal static float MovedFor { get; private set; }

    internal static void Update()
    {
        if (GamePause.IsPaused)
        {
            return;
        }
        s_time += Clock.Delta;
        MovedFor += s_lastFrame;
        s_lastFrame = Clock.Delta;
        var steps = 0;
        // A little less than a step is enough, so that rounding never skips a step.
        while (s_time >= Clock.PhysicsStep * 0.999f && steps++ < MostSteps)
        {
            s_time -= Clock.PhysicsStep;
            var delta = Clock.SwapDelta(Clock.PhysicsStep);
            Lifecycle.PhysicsSteps.Run();
            Simulation.Step();
            MovedFor = 0;
            Touching.Update();
            Clock.SwapDelta(delta);
        }
        if (steps > MostSteps)
        {
            s_time = 0;
        }
    }

    /// <summary>A list of parts of shapes for the moment; asking inside an answer must not share one.</summary>
    internal static List<int> BorrowParts() => s_parts.TryPop(out var list) ? list : [];

    internal static void ReturnParts(List<int> list)
    {
        list.Clear();
        s_parts.Push(list);
    }

    internal static void Reset()
    {
        s_time = s_lastFrame = MovedFor = 0;
        Gravity = new Vector3(0, -9.81f, 0);
        ColliderSet.Reset();
        Touching.Reset();
        Simulation.Reset();
    }
}

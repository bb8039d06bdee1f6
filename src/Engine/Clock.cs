namespace Engine;

/// <summary>
/// The clocks of the game, which change once in each frame. A pause of the game doesn't stop them: code that has to stop
/// during a pause checks for it.
/// </summary>
public static class Clock
{
    /// <summary>The length of a physics step, in seconds.</summary>
    public const float PhysicsStep = 1 / 60f;

    /// <summary>A frame counts for at most this long, so that a hiccup throws nothing through a wall.</summary>
    public const float LongestFrame = 0.1f;

    private static double s_scenesReplacedAt;

    /// <summary>Game time since the last frame, after the time scale. In a physics step, the length of the step.</summary>
    public static float Delta { get; private set; }

    public static float UnscaledDelta { get; private set; }

    /// <summary>How fast game time runs; 1 is as fast as the world outside.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Game time since the start.</summary>
    public static double Now { get; private set; }

    /// <summary>The sum of all frame times since the start, without any time scale.</summary>
    public static double UnscaledNow { get; private set; }

    /// <summary>Seconds since the start as a watch tells them; on a fixed clock, the sum of its frames.</summary>
    public static double RealTime { get; private set; }

    /// <summary>Game time since a scene last took the place of the others.</summary>
    public static double SceneTime => Now - s_scenesReplacedAt;

    public static int FrameCount { get; private set; }

    internal static void Advance(float seconds, double realTime)
    {
        var step = seconds > LongestFrame ? LongestFrame : seconds;
        UnscaledDelta = step;
        Delta = step * Scale;
        UnscaledNow += step;
        Now += Delta;
        RealTime = realTime;
        FrameCount++;
    }

    /// <summary>Physics hooks see the length of their step as the delta.</summary>
    internal static float SwapDelta(float delta)
    {
        var previous = Delta;
        Delta = delta;
        return previous;
    }

    internal static void OnScenesReplaced() => s_scenesReplacedAt = Now;

    internal static void Reset()
    {
        Delta = UnscaledDelta = 0;
        Scale = 1;
        Now = UnscaledNow = RealTime = s_scenesReplacedAt = 0;
        FrameCount = 0;
    }
}

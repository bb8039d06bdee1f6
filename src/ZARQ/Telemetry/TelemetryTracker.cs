using System;
using System.Globalization;
using Roded.Patterns;
using ZARQ.Utilities;

namespace ZARQ.Telemetry;

/// <summary>Watches one side of the game, counts and times it, and tells telemetry. It lives as long as the game runs.</summary>
public abstract class TelemetryTracker
{
    protected const string COMMA_SEPARATED_LIST_FORMAT = "{0},{1}";
    protected const int INT_MAX = int.MaxValue;

    protected bool m_IsActivated;

    private Loans m_Begun;

    public virtual void Initialize() => m_IsActivated = true;

    /// <summary>The game ends, and with it the town.</summary>
    public virtual void Dispose()
    {
        SandboxStopGame();
        m_Begun?.UndoAll();
    }

    /// <summary>Not called while the game is paused.</summary>
    public virtual void UpdateTracker(float deltaTime)
    {
    }

    /// <summary>The town is there and its services can be asked.</summary>
    public virtual void SandboxStartGame()
    {
    }

    public virtual void SandboxStopGame()
    {
    }

    public virtual void ProcessApplicationQuit()
    {
    }

    /// <summary>Hears of it until the game ends.</summary>
    protected void Hear<T>(Action<T> answer) where T : BaseGameEvent => GameEventDispatcher.AddEventHandler(answer, m_Begun ??= new Loans(this));

    /// <summary>Cuts off the decimal places.</summary>
    protected internal static int ClampInt(float input, int min, int max) => Math.Max(min, Math.Min(max, (int)Math.Clamp((double)input, int.MinValue, int.MaxValue)));

    protected static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>A count or whole seconds, never below 0.</summary>
    protected static string Whole(float input) => Text(ClampInt(input, 0, INT_MAX));

    protected static string Lower<T>(T value) where T : struct, Enum => value.ToString().ToLowerInvariant();

    /// <summary>Adds to a list of names with commas between them.</summary>
    protected static string Append(string list, string name)
        => string.IsNullOrEmpty(list) ? name : string.Format(CultureInfo.InvariantCulture, COMMA_SEPARATED_LIST_FORMAT, list, name);
}

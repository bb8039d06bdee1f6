/*
 * Times one stretch of work with a stopwatch that all callers share, and shows the last result on
 * a developer page. StartRecording begins at zero, StopRecording ends the stretch and stores its
 * milliseconds, and OnGui draws the stored number. Until the next stop, the page keeps the old
 * result.
 */
using System;
using System.Diagnostics;
using System.Globalization;
using Engine;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Pages;
using Roded.Debugging;

namespace ZARQ.Utilities;

/// <summary>Shows developers how long something took that was timed last.</summary>
public sealed class SimulationTimeDisplay : DeveloperPage
{
    private const float Width = 175;
    private const float Height = 100;

    /// <summary>
    /// There is one watch, so a StartRecording within another measurement sets that one back to
    /// zero too.
    /// </summary>
    private static readonly Stopwatch s_StopWatch = new();
    private static float s_SimulationTime;

    /// <summary>Where it stands: shares of the screen, from its top left.</summary>
    [Authored]
    private float m_DebugButtonWidthRatio;

    [Authored]
    private float m_DebugButtonHeightRatio;

    /// <summary>In milliseconds.</summary>
    public static float SimulationTime => s_SimulationTime;

    public static void StartRecording() => s_StopWatch.Restart();

    /// <summary>Continues the measurement without a reset.</summary>
    public static void ResumeRecording() => s_StopWatch.Start();

    public static void StopRecording(bool printToConsole, string titleMsg)
    {
        s_StopWatch.Stop();
        // Elapsed sums up all stretches since the last StartRecording: 3 ms, a stop, then 2 ms
        // after ResumeRecording are stored as 5.
        s_SimulationTime = (float)s_StopWatch.Elapsed.TotalMilliseconds;
        if (printToConsole)
        {
            EngineLog.Error(string.Create(CultureInfo.InvariantCulture, $"[Simulation Time Display] Recorded time: {s_SimulationTime}ms. For: {(string.IsNullOrEmpty(titleMsg) ? " " : titleMsg)}."));
        }
    }

    protected override void OnGui()
    {
        if (BuildInfo.IsDevelopmentBuild)
        {
            Gui.Button(new Rect(m_DebugButtonWidthRatio * Window.Width, m_DebugButtonHeightRatio * Window.Height, Width, Height), FormattableString.Invariant($"Simulation Time: {s_SimulationTime}"), Gui.Skin.Button with { WrapsWords = true });
        }
    }
}

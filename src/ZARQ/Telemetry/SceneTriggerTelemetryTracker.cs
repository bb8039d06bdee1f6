/*
 * Measures how long a listed screen stays open and sends one SceneTrigger event when it closes.
 * The opening event stores the name and starts the clock, UpdateTracker advances it, and the
 * closing event with the same name stops it and reports. There is one slot only, so a second
 * listed screen that opens meanwhile takes over, and closing the first is then ignored.
 */
using System;
using System.Collections.Generic;
using Roded.Extensions;
using ZARQ.Utilities;

namespace ZARQ.Telemetry;

/// <summary>Times the screens that explain something, one at a time.</summary>
public sealed class SceneTriggerTelemetryTracker : TelemetryTracker
{
    // Optional parameters of a closing screen.
    private const string TELEMETRY_SCENE_NAME_KEY = "telemetry_scene_name";
    private const string SKIP_TRIGGERED_KEY = "skip_triggered";
    private const string SCENE_ACTIVITY_DETAIL_KEY = "scene_activity_detail";

    /// <summary>
    /// Compared exactly, including case, with the scene name of the opening event.
    /// </summary>
    private static readonly List<string> VIEWS_TO_TRIGGER =
    [
        "MISSION_BRIEFING", "TOWER_ELEVATOR", "READY_CHECK_YOLF_TUTORIAL", "READY_CHECK_GRIQ_TUTORIAL", "READY_CHECK_QELT_TUTORIAL",
        "READY_CHECK_DUVK_TUTORIAL", "SEASONAL_TUTORIAL_HALLOWEEN", "SEASONAL_TUTORIAL_WINTERFEST",
    ];

    private bool m_SceneStarted;
    private string m_SceneName = "";
    private float m_SceneDuration;
    private string m_SceneTelemetryName = "";

    public override void Initialize()
    {
        base.Initialize();
        Hear<ViewOpenedGameEvent>(OnViewOpened);
        Hear<ViewClosedGameEvent>(OnViewClosed);
    }

    public override void UpdateTracker(float deltaTime)
    {
        if (m_SceneStarted)
        {
            m_SceneDuration += deltaTime;
        }
    }

    private void OnViewOpened(ViewOpenedGameEvent opened)
    {
        if (VIEWS_TO_TRIGGER.Contains(opened.SceneName))
        {
            (m_SceneStarted, m_SceneName, m_SceneDuration, m_SceneTelemetryName) = (true, opened.SceneName, 0, "");
        }
    }

    private void OnViewClosed(ViewClosedGameEvent closed)
    {
        if (closed.SceneName != m_SceneName)
        {
            return;
        }
        // Rounded up, so 3.2 seconds count as 4. Taken before the next statement sets the duration
        // back to zero.
        var seconds = Text((int)MathF.Ceiling(m_SceneDuration));
        (m_SceneStarted, m_SceneDuration) = (false, 0);
        // The closing screen may supply its own name for the report, and the view's name stands in
        // if it doesn't. A skip flag that is absent or not a bool is sent as empty text, which
        // keeps it apart from "False".
        m_SceneTelemetryName = closed.Parameters.GetOrNull<string>(TELEMETRY_SCENE_NAME_KEY) ?? m_SceneName;
        global::Telemetry.SceneTrigger(
            skip_scene_name: m_SceneTelemetryName,
            skip_triggered: closed.Parameters.GetValueOrDefault(SKIP_TRIGGERED_KEY) is bool isSkipped ? isSkipped.ToString() : "",
            scene_duration: seconds,
            scene_activity_detail: closed.Parameters.GetOrNull<string>(SCENE_ACTIVITY_DETAIL_KEY) ?? "");
    }
}

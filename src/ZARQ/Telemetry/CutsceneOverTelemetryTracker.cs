/*
 * Measures how long a cutscene lasts and reports it at its end, with its name and whether it was
 * skipped. BEGIN sets the time to zero and starts it, UpdateTracker adds to it in between, and END
 * stops and sends it. There is one timer, so a second BEGIN before the END starts the time anew.
 */
using System;
using ZARQ.Utilities;

namespace ZARQ.Telemetry;

/// <summary>Times the scenes to watch that things of the town play.</summary>
public sealed class CutsceneOverTelemetryTracker : TelemetryTracker
{
    private float m_Duration;
    private bool m_Timing;

    public override void Initialize()
    {
        base.Initialize();
        Hear<CutsceneGameEvent>(OnCutscene);
    }

    public override void UpdateTracker(float deltaTime)
    {
        if (m_Timing)
        {
            m_Duration += deltaTime;
        }
    }

    private void OnCutscene(CutsceneGameEvent cutscene)
    {
        switch (cutscene.Data.State)
        {
            case CutsceneGameEvent.eCutsceneState.BEGIN:
                (m_Duration, m_Timing) = (0, true);
                break;
            case CutsceneGameEvent.eCutsceneState.END:
                m_Timing = false;
                // Whole seconds, with halves going to the even neighbour: 2.5 gives 2 and 3.5
                // gives 4.
                global::Telemetry.SceneTrigger(
                    skip_scene_name: cutscene.Data.TelemetryName,
                    skip_triggered: cutscene.Data.IsSkipped.ToString(),
                    scene_duration: Text((int)MathF.Round(m_Duration, MidpointRounding.ToEven)),
                    scene_activity_detail: cutscene.Data.Detail);
                break;
        }
    }
}

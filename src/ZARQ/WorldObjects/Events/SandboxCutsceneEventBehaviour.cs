/*
 * Holds the settings of a cutscene event: when to send it, whose data to use, and its state and
 * detail.
 */
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Tells the game that a scene to watch begins or ends.</summary>
public class SandboxCutsceneEventBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDeactivate;

    [Authored]
    protected bool m_UseThisWoData = true;

    /// <summary>
    /// Only of interest when m_UseThisWoData is off, which it isn't by default.
    /// </summary>
    [Authored]
    protected WorldObjectData m_OverrideWOData;

    [Authored]
    protected CutsceneGameEvent.eCutsceneState m_EventType = CutsceneGameEvent.eCutsceneState.BEGIN;

    [Authored]
    protected string m_CutsceneDetail = "activity_2d_intro";
}

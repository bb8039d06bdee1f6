/*
 * Holds the settings of an activity event: the moments that send it, and the status, detail and
 * score that go with it.
 */
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Tells the game that an activity began or ended.</summary>
public class SandboxActivityGameEventBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDeactivate;

    [Authored]
    protected bool _triggerOnTeleportStarted;

    [Authored]
    protected SandboxActivityGameEvent.eSandboxActivityStatus m_ActivityStatus;

    [Authored]
    protected SandboxActivityGameEvent.eCompleteDetail m_CompleteDetail;

    /// <summary>
    /// Kept apart from m_CompletedActivity, so that leaving the data alone differs from setting it
    /// to false.
    /// </summary>
    [Authored]
    protected bool m_SetWODataCompletedActivity;

    [Authored]
    protected bool m_CompletedActivity;

    [Authored]
    protected bool m_PopupEnabled;

    [Authored]
    protected bool m_ForceEnd;

    [Authored]
    protected int m_PercentScore;

    [Authored]
    protected bool _setRuntimeCustomTreatsValue;

    /// <summary>
    /// Text, not a number, so it has to be parsed before anything can be reckoned with it.
    /// </summary>
    [Authored]
    protected string _customTreatsValue = "0";
}

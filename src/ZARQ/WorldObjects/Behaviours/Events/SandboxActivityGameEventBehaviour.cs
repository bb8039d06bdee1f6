using Engine.Objects;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Tells the game that an activity began or ended.</summary>
public class SandboxActivityGameEventBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected bool _triggerOnTeleportStarted;

    [Authored]
    protected SandboxActivityGameEvent.eSandboxActivityStatus m_ActivityStatus;

    [Authored]
    protected SandboxActivityGameEvent.eCompleteDetail m_CompleteDetail;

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

    [Authored]
    protected string _customTreatsValue = "0";

    public SandboxActivityGameEventBehaviour() => m_TriggerOnActivate = true;

    public SandboxActivityGameEvent.eSandboxActivityStatus ActivityStatus => m_ActivityStatus;

    public SandboxActivityGameEvent.eCompleteDetail CompleteDetail => m_CompleteDetail;

    public override void ActivateBehavior()
    {
        if (_triggerOnTeleportStarted && Locator.Get<SandboxTeleportService>() is { } teleports)
        {
            teleports.OnTeleportStarted += OnTeleportStarted;
            AtEnd(() => teleports.OnTeleportStarted -= OnTeleportStarted);
        }
        base.ActivateBehavior();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var data = CurrentWorldObject?.WorldObjectData;
        if (m_SetWODataCompletedActivity)
        {
            IfAlive(data)?.CompletedActivity = m_CompletedActivity;
        }
        if (_setRuntimeCustomTreatsValue)
        {
            IfAlive(data)?.SetCustomData("treats_earned", _customTreatsValue);
        }
        SandboxActivityGameEvent.SendEvent(data, m_ActivityStatus, m_CompleteDetail, m_PopupEnabled, m_ForceEnd, m_PercentScore);
    }

    // A journey to another place ends the activity.
    private void OnTeleportStarted(SandboxTeleportData data) => TriggerBehavior();
}

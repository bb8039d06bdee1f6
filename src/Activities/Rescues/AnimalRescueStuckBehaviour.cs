using Engine.Objects;
using ZARQ.Services.Core;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>An animal waits to be fetched, and calls whoever comes near.</summary>
public sealed class AnimalRescueStuckBehaviour : WorldObjectInteractionBehaviour
{
    /// <summary>Seconds from one call to the next.</summary>
    private const float CALL_INTERVAL = 10;

    private AnimalRescueController m_AnimalRescueController;
    private bool m_WithinZone;
    private bool m_ReadyForCall = true;
    private bool m_IsStuckStateActive;

    private string TimerID => $"AnimalRescue_{SceneObject.InstanceId}";

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_AnimalRescueController = CurrentWorldObject?.GetController<AnimalRescueController>();
    }

    public override void Dispose()
    {
        TimerService.TryCleanUpTimer(TimerID);
        base.Dispose();
    }

    public override void OnVisible()
    {
        base.OnVisible();
        if (m_IsStuckStateActive)
        {
            IfAlive(m_AnimalRescueController)?.SetAnimatorEnabled(true);
            Act(AnimalRescueController.IDLE);
        }
    }

    public override void OnHidden()
    {
        base.OnHidden();
        if (m_IsStuckStateActive)
        {
            IfAlive(m_AnimalRescueController)?.SetAnimatorEnabled(false);
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_IsStuckStateActive = true;
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_IsStuckStateActive = false;
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        m_WithinZone = true;
        TryCall();
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster) => m_WithinZone = false;

    public override void StartInteraction()
    {
        base.StartInteraction();
        Act(AnimalRescueController.IDLE);
        CurrentWorldObject?.ForceEndCurrentState();
    }

    private void Act(string trigger) => IfAlive(m_AnimalRescueController)?.SetTrigger(trigger);

    private void TryCall()
    {
        if (m_ReadyForCall && m_WithinZone && m_IsStuckStateActive)
        {
            m_ReadyForCall = false;
            Act(AnimalRescueController.CALL_ATTENTION);
            TimerService.TryStartTimer(TimerID, CALL_INTERVAL, OnCallTimerDone, keepPreviousCallbacks: false);
        }
    }

    private void OnCallTimerDone()
    {
        m_ReadyForCall = true;
        TryCall();
    }
}

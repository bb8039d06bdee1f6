using Engine.Objects;
using Roded.Types;
using ZARQ.Characters.Animation;
using ZARQ.StateMachines;
using ZARQ.Utilities;

namespace ZARQ.TrailPack.Character;

/// <summary>
/// The bikers have met the player, and ride away a little faster than the pup. If the pup bumps into them, they lose treats
/// and the borrowed part.
/// </summary>
public sealed class SpeedingState : BaseMovingState
{
    [Authored, TypeSafeEnum(typeof(eAnimationEvent))]
    private string m_CollideAnimation = eAnimationEvent.WHEELIE;

    [Authored]
    private MachineState m_SlowMovingState;

    [Authored]
    private string _bumpedVO = eVoiceOverData.NONE;

    // Isn't stopped with the state: else nobody could bump into them any more.
    private readonly ManualUpdateTimer m_CollideTimer = new(0) { IsHandlingPauseManager = true };
    private bool m_CanCollide = true;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_CollideTimer.OnDone = OnCollideTimerDone;
    }

    public override void OnBegin()
    {
        base.OnBegin();
        PlaySurpriseAnimation();
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        m_CollideTimer.UpdateTimer(deltaTime);
        SetToMaxSpeed();
        HandlePlayerCollision();
    }

    protected override void OnMoveDone()
    {
        base.OnMoveDone();
        if (ActivityContext.CurrentMachineState == this && !HasEncounteredPlayer() && m_FixableRepairControllers.Exists(fixable => Alive(fixable) && IsNear(fixable)))
        {
            ActivityContext.SetState(m_SlowMovingState);
        }
    }

    private void HandlePlayerCollision()
    {
        if (!m_CanCollide || PlayerCurrentCharacter is null || DistanceToPlayer() >= Controller.ActivityStats.CollideDistance)
        {
            return;
        }
        Controller.AnimationController?.TriggerAnimationEvent(m_CollideAnimation);
        VOController.PlayVoiceOver(_bumpedVO);
        Controller.SpawnTreats();
        Controller.TrailPackService.HandOver();
        m_CanCollide = false;
        m_CollideTimer.Start(Controller.ActivityStats.CollideCooldown);
    }

    private void OnCollideTimerDone() => m_CanCollide = true;
}

using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.Services.Minigames;
using ZARQ.StateMachines;
using ZARQ.Utilities;

namespace ZARQ.Minigames.DUVK;

/// <summary>Round and round, with stars about his head. Just after that nothing can happen to him.</summary>
public sealed class PelkoCrashState : PelkoBaseState
{
    private const string SpinSound = "ZARQ_DUVK_HitSpin";

    [Authored]
    private List<ParticleEmitter> m_DizzyParticleSystems = [];

    private readonly ManualUpdateTimer m_StateDurationTimer = new(0) { IsHandlingPauseManager = true };

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_StateDurationTimer.OnDone = OnEnd;
        m_StateDurationTimer.StartTime = PelkoContext?.DUVKDifficultyData.GetDifficulty().m_SlowDuration ?? 1;
    }

    public override void OnBegin()
    {
        base.OnBegin();
        if (PelkoContext is not { IsInvulnerabilityOn: false } context)
        {
            OnEnd();
            return;
        }
        context.ResetTrailTargetDirection();
        context.CanUpdateWaterTrail = false;
        m_StateDurationTimer.Start();
        context.StartCrashInvulnerability();
        CollisionGameEvent.SendEvent(isCollisionStart: true, isJump: false);
        m_DizzyParticleSystems.ForEach(static stars => stars.Play());
        GetController<PelkoSFXController>()?.PlayTimedEngineSFX(SpinSound);
        GetController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.DIZZY);
        GetController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.SPIN_360);
        Locator.Get<MinigameCameraService>()?.TriggerCameraShake();
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        m_StateDurationTimer.UpdateTimer(deltaTime);
    }

    public override void OnEnd()
    {
        base.OnEnd();
        OnStateExit();
    }

    public override void OnCancel()
    {
        base.OnCancel();
        OnStateExit();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_StateDurationTimer.Stop();
        m_StateDurationTimer.OnDone = null;
    }

    private void OnStateExit()
    {
        PelkoContext?.CanUpdateWaterTrail = true;
        m_StateDurationTimer.Stop();
        CollisionGameEvent.SendEvent(isCollisionStart: false, isJump: false);
    }
}

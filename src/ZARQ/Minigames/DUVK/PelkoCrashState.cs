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

    public PelkoCrashState() => Run(m_StateDurationTimer, OnEnd);

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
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

    private void OnStateExit()
    {
        PelkoContext?.CanUpdateWaterTrail = true;
        CollisionGameEvent.SendEvent(isCollisionStart: false, isJump: false);
    }
}

using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>An animal that has had enough after a number of shots. Each one washes off some mud.</summary>
public class ShootingBossController : WorldObjectBaseController
{
    /// <summary>The reaction when so many shots are left.</summary>
    [Serializable]
    public class ShootingProgressCheckpoint
    {
        public int m_RemainingHealthToTriggerAt;
        public AnimationController m_CheckpointAnimationController;
        public string m_AnimationToTrigger = "";
    }

    [Authored, Needed]
    protected ShootableBehavior m_ShootableBehaviour;

    [Authored]
    protected int m_HitLimit = 8;

    /// <summary>These reactions in their order. A hit triggers one at most.</summary>
    [Authored]
    protected ShootingProgressCheckpoint[] m_ShootingProgressCheckpoints = [];

    [Authored]
    protected string m_SetupStateId = "SetupState";

    [Authored]
    protected string m_HitStateId = "HitState";

    [Authored]
    protected string m_KOStateId = "KOState";

    [Authored]
    protected AnimationController m_AnimationController;

    /// <summary>The renderers with the mud.</summary>
    [Authored]
    protected Renderer[] m_RenderersToChange = [];

    [Authored]
    protected string m_ColorBlendPropertyName = "_MudRatio";

    [Authored]
    protected float m_BaseColorBlendValue = 1;

    [Authored]
    protected float m_FinalColorBlendValue = 0.8f;

    [Authored]
    protected int m_HitReactNumFlashes = 4;

    [Authored]
    protected Ease m_HitFlashEaseType = Ease.InOutCubic;

    /// <summary>Seconds of each flash.</summary>
    [Authored]
    protected float m_HitReactFlashDuration = 0.1f;

    [Authored]
    protected float m_HitReactFlashMaxColorBlendValue = 0.5f;

    protected int m_NumHitsSoFar;
    protected int m_LastCheckpointIndex = -1;
    protected TweenSequence m_HitReactSequence;
    protected readonly List<Material> m_DuplicatedMaterials = [];

    private Action<ShootingBossController> m_OnHitAction;
    private Action<ShootingBossController> m_OnKOAction;

    public event Action<ShootingBossController> OnHitCallback { add => Handlers.AddOnce(ref m_OnHitAction, value); remove => m_OnHitAction -= value; }

    public event Action<ShootingBossController> OnKOCallback { add => Handlers.AddOnce(ref m_OnKOAction, value); remove => m_OnKOAction -= value; }

    public float DamagePercent => (float)m_NumHitsSoFar / m_HitLimit;

    public int RemainingHealth => m_HitLimit - m_NumHitsSoFar;

    public override void Dispose()
    {
        IfAlive(m_ShootableBehaviour)?.OnShootSequenceDone -= OnShootableHit;
        m_HitReactSequence?.Kill();
        m_DuplicatedMaterials.ForEach(static copy => Locator.Get<MaterialDuplicator>()?.DeleteMaterial(copy));
        base.Dispose();
    }

    /// <summary>Called when another animal has had enough.</summary>
    public virtual void OnOtherShootingBossDefeated(ShootingBossController defeated)
    {
    }

    protected override void OnStateBegin(string state)
    {
        if (state == m_SetupStateId)
        {
            Setup();
        }
        else if (state == m_KOStateId)
        {
            m_ShootableBehaviour.OnShootSequenceDone -= OnShootableHit;
        }
    }

    protected virtual void Setup()
    {
        (m_NumHitsSoFar, m_LastCheckpointIndex) = (0, -1);
        m_ShootableBehaviour.OnShootSequenceDone += OnShootableHit;
        if (m_DuplicatedMaterials.Count == 0 && Locator.Get<MaterialDuplicator>() is { } copies)
        {
            foreach (var renderer in m_RenderersToChange)
            {
                var copy = copies.DuplicateMaterial(renderer.SharedMaterials[0], renderer.SceneObject.InstanceId.ToString(CultureInfo.InvariantCulture));
                renderer.SharedMaterials = [copy, .. renderer.SharedMaterials.GetRange(1, renderer.SharedMaterials.Count - 1)];
                m_DuplicatedMaterials.Add(copy);
            }
        }
        Blend(m_BaseColorBlendValue);
    }

    protected virtual void OnShootableHit(ShootableBehavior shootable)
    {
        m_NumHitsSoFar++;
        m_OnHitAction?.Invoke(this);
        if (m_NumHitsSoFar < m_HitLimit)
        {
            _worldObject.Context.SetState(m_HitStateId);
        }
        else
        {
            m_OnKOAction?.Invoke(this);
            _worldObject.Context.SetState(m_KOStateId);
        }
        m_HitReactSequence?.Kill();
        Blend(Maths.Lerp(m_BaseColorBlendValue, m_FinalColorBlendValue, Maths.Clamp01(DamagePercent)));
        m_HitReactSequence = CreateHitReactSequence();
        m_HitReactSequence.Play();
        TryTriggerNextCheckpoint();
    }

    protected virtual void TryTriggerNextCheckpoint()
    {
        var next = m_LastCheckpointIndex + 1;
        if (next < m_ShootingProgressCheckpoints.Length && m_ShootingProgressCheckpoints[next] is var checkpoint && checkpoint.m_RemainingHealthToTriggerAt >= RemainingHealth)
        {
            IfAlive(checkpoint.m_CheckpointAnimationController)?.SetTrigger(checkpoint.m_AnimationToTrigger, resetPrevious: false);
            m_LastCheckpointIndex = next;
        }
    }

    protected virtual TweenSequence CreateHitReactSequence()
    {
        var all = Tweens.Sequence();
        var half = m_HitReactFlashDuration / 2;
        for (var i = 0; i < m_HitReactNumFlashes; i++)
        {
            foreach (var material in m_DuplicatedMaterials)
            {
                Tween To(float value) => Tweens.To(() => material.GetFloat(m_ColorBlendPropertyName), now => material.SetFloat(m_ColorBlendPropertyName, now), value, half).WithEase(m_HitFlashEaseType);
                all.Join(Tweens.Sequence().Append(To(m_HitReactFlashMaxColorBlendValue)).Append(To(material.GetFloat(m_ColorBlendPropertyName))));
            }
        }
        return all;
    }

    private void Blend(float ratio) => m_DuplicatedMaterials.ForEach(copy => copy.SetFloat(m_ColorBlendPropertyName, ratio));
}

/// <summary>An animal that moves faster with each shot, and when another one has had enough.</summary>
public class SpeedIncreasingShootingBossController : ShootingBossController
{
    private const string MOVEMENT_SPEED_PARAM_KEY = "MovementSpeed";

    [Authored]
    protected float m_BaseMovementSpeed = 1;

    [Authored]
    protected float m_SpeedIncreaseFactorOnHit = 0.1f;

    [Authored]
    protected float m_SpeedIncreaseFactorOnOtherKO = 0.25f;

    protected float m_CurrentMovementSpeed;

    /// <summary>Below 0 it goes the other way round.</summary>
    public float CurrentSpeed
    {
        get => m_CurrentMovementSpeed;
        set
        {
            m_CurrentMovementSpeed = value;
            IfAlive(m_AnimationController)?.SetFloat(MOVEMENT_SPEED_PARAM_KEY, value);
        }
    }

    public override void OnOtherShootingBossDefeated(ShootingBossController defeated)
    {
        base.OnOtherShootingBossDefeated(defeated);
        IncreaseSpeed(m_SpeedIncreaseFactorOnOtherKO);
    }

    public void IncreaseSpeed(float factor) => CurrentSpeed += m_BaseMovementSpeed * factor;

    protected override void Setup()
    {
        base.Setup();
        m_BaseMovementSpeed = SharedRandom.Value < 0.5f ? m_BaseMovementSpeed : -m_BaseMovementSpeed;
        CurrentSpeed = m_BaseMovementSpeed;
    }

    protected override void OnShootableHit(ShootableBehavior shootable)
    {
        base.OnShootableHit(shootable);
        IncreaseSpeed(m_SpeedIncreaseFactorOnHit);
    }
}

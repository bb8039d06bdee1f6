using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Makes the thing something to shoot at.</summary>
public class ShootableBehavior : WorldObjectTouchableBehavior
{
    /// <summary>How one pup throws several things at it in a row.</summary>
    [Serializable]
    public sealed class MultiShootOverrideParams
    {
        public CharacterName m_CharacterName;

        /// <summary>Seconds in the air.</summary>
        public float m_Duration = 1;

        /// <summary>In metres above the straight line.</summary>
        public float m_HeightStrength = 1;
    }

    [Authored]
    protected bool _flashOnShootTap = true;

    [Authored]
    protected bool _flashOnHit;

    /// <summary>A tap is a shot.</summary>
    [Authored]
    protected bool m_IsTouchable = true;

    [Authored]
    protected bool m_PlayShootableImpactParticle = true;

    [Authored]
    protected Transform m_ShootTarget;

    [Authored]
    protected bool m_AlwaysFaceShooterTowardsTarget;

    [Authored]
    protected bool m_IgnoreLineOfSight;

    /// <summary>A pup on its way here stops as soon as it sees the thing.</summary>
    [Authored]
    protected bool _forceUseLineOfSight;

    [Authored]
    protected WorldObjectBehavior m_TriggerBehaviourOnHit;

    [Authored]
    protected eProjectileType _projectileType;

    [Authored]
    protected bool _useControllerSfx = true;

    [Authored]
    protected bool m_OverrideMultiShootParams;

    [Authored]
    protected List<MultiShootOverrideParams> m_MultiShootOverrides = [];

    public event Action OnShootSequenceStart
    {
        add { }
        remove { }
    }

    public event Action<ShootableBehavior> OnShootSequenceDone
    {
        add { }
        remove { }
    }

    [AliveOrNull]
    public Transform ShootTarget => m_ShootTarget;

    public Vector3 TargetPosition => (IfAlive(m_ShootTarget) ?? Transform).Position;

    public bool AlwaysFaceShooterTowardsTarget
    {
        get => m_AlwaysFaceShooterTowardsTarget;
        set => m_AlwaysFaceShooterTowardsTarget = value;
    }

    public bool IgnoreLineOfSight => m_IgnoreLineOfSight;

    public bool ForceUseLineOfSight => _forceUseLineOfSight && !m_IgnoreLineOfSight;

    public eProjectileType ProjectileType => _projectileType;

    public bool UseControllerSfx => _useControllerSfx;

    public bool PlayShootableImpactParticles => m_PlayShootableImpactParticle;

    public bool OverrideMultiShootParams
    {
        get => m_OverrideMultiShootParams;
        set => m_OverrideMultiShootParams = value;
    }

    public virtual void OnLaunch()
    {
    }

    public virtual void OnHitByObject()
    {
    }

    public virtual void ShowTargetHint()
    {
    }

    public virtual void HideTargetHint()
    {
    }

    public virtual bool TryGetMultiShootOverrides(CharacterName characterName, out MultiShootOverrideParams overrides)
        => (overrides = m_MultiShootOverrides.Find(known => known.m_CharacterName == characterName)) is not null;
}

/// <summary>Which of a pup's things fly at a target.</summary>
public enum eProjectileType
{
    DEFAULT = 0,
    PROJECTILE_1 = 1,
    PROJECTILE_2 = 2,
}

using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Characters.Animation;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Throws copies of a thing in an arc.</summary>
public class ShootingObjectController : CharacterShootingController
{
    /// <summary>The thing is there already and is never made.</summary>
    [Authored]
    protected bool m_UsePrecreatedItem;

    [Authored]
    protected bool m_CreateItemOnBeginShoot;

    [Authored]
    protected bool m_ParentItemToAnchor;

    [Authored]
    protected bool m_UnParentItemOnShoot = true;

    [Authored]
    protected ShootableObject m_ToDuplicate;

    [Authored]
    protected List<ProjectileOverride> _ProjectileOverrides = [];

    [Authored]
    protected Transform m_ToShootFromAnchor;

    /// <summary>In metres above the straight line.</summary>
    [Authored]
    protected float m_HeightStrength = 2;

    /// <summary>Seconds in the air.</summary>
    [Authored]
    protected float m_Duration = 0.75f;

    [Authored]
    protected List<ParticleEmitter> m_MuzzleFlashParticles = [];

    [Authored]
    protected List<ParticleEmitter> m_CustomImpactParticles = [];

    [Authored]
    protected bool m_PlayGenericImpactParticles = true;

    [Authored]
    protected List<string> m_RandomLaunchSFX = ["ZARQ_Spec_LauncherUse"];

    [Authored]
    protected bool _limitExtraSFX;

    /// <summary>Shots without the extra sound between two with it.</summary>
    [Authored]
    protected int _playExtraAudioPerAmount;

    [Authored]
    protected List<string> _extraLaunchSFX = [];

    [Authored]
    protected string m_RecoilAnimationEvent = "SHOOTING_RECOIL";

    public override bool CanMultiShoot => true;

    public bool PlayImpactParticle
    {
        set { }
    }

    /// <param name="duration">Below 0: the usual one.</param>
    public void SetDuration(float duration)
    {
    }

    /// <param name="heightStrength">Below 0: the usual one.</param>
    public void SetHeightStrength(float heightStrength)
    {
    }

    /// <summary>Throws something else for a while; what is left out stays as it is.</summary>
    public void SetTemporaryProjectileOverrideValues(ShootableObject shootable, Transform shootFromAnchor, eAnimationEvent fireBackpackEvent, List<string> launchSfx)
    {
    }

    public void ResetOverridenProjectileValues()
    {
    }

    protected virtual void CreateShootableItem()
    {
    }

    protected virtual void OnTargetReached(ShootableObject shootableObject, ShootableBehavior target)
    {
    }
}

/// <summary>Another thing to throw at targets of one kind.</summary>
[Serializable]
public sealed class ProjectileOverride
{
    public eProjectileType ProjectileType;
    public ShootableObject ToDuplicate;
}

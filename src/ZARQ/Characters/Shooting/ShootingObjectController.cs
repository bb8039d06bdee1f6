using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Throws copies of a thing in an arc.</summary>
public class ShootingObjectController : CharacterShootingController
{
    /// <summary>The thing is there already and is never made.</summary>
    [Authored]
    private bool m_UsePrecreatedItem;

    [Authored]
    private bool m_CreateItemOnBeginShoot;

    [Authored]
    private bool m_ParentItemToAnchor;

    [Authored]
    private bool m_UnParentItemOnShoot = true;

    [Authored]
    private ShootableObject m_ToDuplicate;

    [Authored]
    private List<ProjectileOverride> _ProjectileOverrides = [];

    [Authored, Needed]
    private Transform m_ToShootFromAnchor;

    /// <summary>The height of the curve above the straight line, in metres.</summary>
    [Authored]
    private float m_HeightStrength = 2;

    /// <summary>Seconds in the air.</summary>
    [Authored]
    private float m_Duration = 0.75f;

    [Authored]
    private List<ParticleEmitter> m_MuzzleFlashParticles = [];

    [Authored]
    private List<ParticleEmitter> m_CustomImpactParticles = [];

    [Authored]
    private bool m_PlayGenericImpactParticles = true;

    [Authored]
    private List<string> m_RandomLaunchSFX = ["ZARQ_Spec_LauncherUse"];

    [Authored]
    private bool _limitExtraSFX;

    /// <summary>Shots without the extra sound between two with it.</summary>
    [Authored]
    private int _playExtraAudioPerAmount;

    [Authored]
    private List<string> _extraLaunchSFX = [];

    [Authored]
    private string m_RecoilAnimationEvent = nameof(eAnimationEvent.SHOOTING_RECOIL);

    private readonly List<ShootableObject> m_LaunchingItems = [];
    private int _amountForExtraSFX;
    private float m_CurrentDuration;
    private float m_CurrentHeightStrength;
    private bool m_PlayImpactParticle = true;
    private ShootableObject _originalShootableParticle;
    private Transform _originalShootFromAnchor;
    private string _orignalFireBackpackEvent;
    private List<string> _originalLaunchSfx;

    public override bool CanMultiShoot => true;

    public bool PlayImpactParticle
    {
        set => m_PlayImpactParticle = value;
    }

    /// <summary>The projectiles on their way; the newest one is last.</summary>
    protected List<ShootableObject> LaunchingItems => m_LaunchingItems;

    protected ShootableObject ToDuplicate => m_ToDuplicate;

    protected Transform ToShootFromAnchor
    {
        get => m_ToShootFromAnchor;
        set => m_ToShootFromAnchor = value;
    }

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_CurrentDuration = m_Duration;
        m_CurrentHeightStrength = m_HeightStrength;
        (_originalShootableParticle, _originalShootFromAnchor) = (m_ToDuplicate, m_ToShootFromAnchor);
        (_orignalFireBackpackEvent, _originalLaunchSfx) = (FireBackpackEvent, m_RandomLaunchSFX);
        _amountForExtraSFX = 0;
    }

    public override void Dispose()
    {
        base.Dispose();
        m_LaunchingItems.Clear();
        _amountForExtraSFX = 0;
    }

    public override void MultiplyAnimationSpeed(float multiplier)
    {
        base.MultiplyAnimationSpeed(multiplier);
        m_CurrentDuration = m_Duration / multiplier;
    }

    /// <param name="duration">Below 0: the usual one.</param>
    public void SetDuration(float duration) => m_CurrentDuration = duration < 0 ? m_Duration : duration;

    /// <param name="heightStrength">Below 0: the usual one.</param>
    public void SetHeightStrength(float heightStrength) => m_CurrentHeightStrength = heightStrength < 0 ? m_HeightStrength : heightStrength;

    /// <summary>Changes the projectile and its values for a while. Null leaves a value as it is.</summary>
    public void SetTemporaryProjectileOverrideValues(ShootableObject shootable, Transform shootFromAnchor, eAnimationEvent fireBackpackEvent, List<string> launchSfx)
    {
        m_ToDuplicate = IfAlive(shootable) ?? m_ToDuplicate;
        m_ToShootFromAnchor = IfAlive(shootFromAnchor) ?? m_ToShootFromAnchor;
        FireBackpackEvent = IsReal(fireBackpackEvent) ? fireBackpackEvent : FireBackpackEvent;
        m_RandomLaunchSFX = launchSfx is { Count: > 0 } ? launchSfx : m_RandomLaunchSFX;
    }

    public void ResetOverridenProjectileValues()
    {
        (m_ToDuplicate, m_ToShootFromAnchor) = (_originalShootableParticle, _originalShootFromAnchor);
        (FireBackpackEvent, m_RandomLaunchSFX) = (_orignalFireBackpackEvent, _originalLaunchSfx);
    }

    protected override void Shoot()
    {
        // Made before the base call, as without a delay the projectile leaves inside it.
        if (m_CreateItemOnBeginShoot && !m_UsePrecreatedItem)
        {
            CreateShootableItem();
        }
        base.Shoot();
    }

    protected virtual void CreateShootableItem()
    {
        var template = m_ToDuplicate;
        if (LastShootableBehaviour is { } target && _ProjectileOverrides.FindLast(known => known.ProjectileType == target.ProjectileType) is { } own)
        {
            template = own.ToDuplicate;
        }
        var item = Instantiate(template, m_ParentItemToAnchor ? m_ToShootFromAnchor : null);
        m_LaunchingItems.Add(item);
        if (m_ParentItemToAnchor)
        {
            item.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            item.Transform.LocalScale = Vector3.One;
        }
        else
        {
            item.Transform.Position = m_ToShootFromAnchor.Position;
        }
        item.SceneObject.SetActive(true);
    }

    protected override void OnShootDelayTimerDone()
    {
        if (!m_CreateItemOnBeginShoot && !m_UsePrecreatedItem)
        {
            CreateShootableItem();
        }
        if (m_LaunchingItems.Count > 0 && Alive(m_LaunchingItems[^1]))
        {
            var item = m_LaunchingItems[^1];
            if (m_ParentItemToAnchor && m_UnParentItemOnShoot)
            {
                item.Transform.SetParent(null);
                item.Transform.LocalScale = Vector3.One;
            }
            item.LaunchTo(LastShootableBehaviour, TargetPosition, m_CurrentHeightStrength, m_CurrentDuration, OnTargetReached);
        }
        m_MuzzleFlashParticles.ForEach(static particles => particles.Play());
        if (IsReal(m_RecoilAnimationEvent))
        {
            AnimationController?.TriggerAnimationEvent(m_RecoilAnimationEvent);
        }
        base.OnShootDelayTimerDone();
    }

    protected virtual void OnTargetReached(ShootableObject shootableObject, ShootableBehavior target)
    {
        m_LaunchingItems.Remove(shootableObject);
        PlayImpact(shootableObject.Transform.Position);
        OnArrived(target);
    }

    protected override void PlayLaunchSFX()
    {
        if (LastShootableBehaviour is { UseControllerSfx: false })
        {
            return;
        }
        PlayOneOf(m_RandomLaunchSFX);
        if (_extraLaunchSFX.Count == 0)
        {
            return;
        }
        if (_limitExtraSFX && _amountForExtraSFX < _playExtraAudioPerAmount)
        {
            _amountForExtraSFX++;
            return;
        }
        _amountForExtraSFX = 0;
        PlayOneOf(_extraLaunchSFX);
    }

    private void PlayOneOf(List<string> names)
    {
        if (string.IsNullOrEmpty(ShootSFXOverride))
        {
            SFX.PlayRandom(names);
        }
        else
        {
            SFX.Play(ShootSFXOverride);
        }
    }

    private void PlayImpact(Vector3 position)
    {
        if (!m_PlayImpactParticle)
        {
            return;
        }
        if (m_PlayGenericImpactParticles)
        {
            Locator.Get<VFXService>()?.PlayParticles(VFXService.eParticleType.IMPACT, position);
        }
        foreach (var particles in m_CustomImpactParticles)
        {
            particles.Transform.Position = position;
            particles.Play();
        }
    }
}

/// <summary>Another thing to throw at targets of one kind; of two for one kind the last counts.</summary>
[Serializable]
public sealed class ProjectileOverride
{
    public eProjectileType ProjectileType;
    public ShootableObject ToDuplicate;
}

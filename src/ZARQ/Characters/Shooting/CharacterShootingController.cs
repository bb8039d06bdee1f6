using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.EditorTools;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Brings out what a pup shoots with, aims, and tells the target when it was hit. What flies is up to the classes below.</summary>
public class CharacterShootingController : BaseCharacterController, IValidator
{
    [Authored]
    protected float m_ShootingAnimationSpeed = 1;

    /// <summary>Says <see cref="m_VO"/> at each shot.</summary>
    [Authored]
    protected bool m_PlayVO = true;

    [Authored]
    protected string m_VO = "";

    [Authored]
    protected bool _noDeploySfx;

    [Authored]
    protected string m_BackpackDeploySFXOverride = "";

    [Authored]
    protected string m_ShootSFXOverride = "";

    [Authored]
    protected string m_CloseSFX = "ZARQ_Spec_RigboxOut";

    /// <summary>Seconds from the start of the shot until something flies.</summary>
    [Authored]
    protected float m_ShootDelay;

    /// <summary>Turns to the target first.</summary>
    [Authored]
    protected Transform m_LookAtAnchor;

    [Authored]
    protected string m_DeployBackpackEvent = "DEPLOY_BACKPACK";

    [Authored]
    protected string m_CloseBackpackEvent = "CLOSE_BACKPACK";

    [Authored]
    protected string m_FireBackpackEvent = "FIRE_BACKPACK";

    /// <summary>Shows more of the pup while it may shoot.</summary>
    [Authored]
    protected bool m_EnableDynamicVisual;

    [Authored]
    protected DynamicCharacterVisualController m_DynamicCharacterVisualController;

    [Authored]
    protected string m_DynamicVisualType = "PUP_FEET";

    [Authored]
    protected List<string> m_OptionalDynamicVisuals = [];

    /// <summary>Once: what was shot has left.</summary>
    public event Action OnShootingStarted
    {
        add { }
        remove { }
    }

    public string BackpackDeployedSFXOverride
    {
        get => m_BackpackDeploySFXOverride;
        set => m_BackpackDeploySFXOverride = value;
    }

    public string ShootSFXOverride
    {
        get => m_ShootSFXOverride;
        set => m_ShootSFXOverride = value;
    }

    /// <summary>Out, and not on its way out or in.</summary>
    public bool AreShootingVisualsActive => false;

    /// <summary>May shoot again before the first shot has arrived.</summary>
    public virtual bool CanMultiShoot => false;

    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    /// <param name="onArrived">It has reached the target.</param>
    /// <param name="onCompleted">And the pup is ready for something else.</param>
    public virtual void LaunchTo(Vector3 targetPosition, Action onStarted, Action onArrived, Action onCompleted, ShootableBehavior target)
    {
    }

    public virtual void ActivateShootingVisuals(Action onDeployed)
    {
    }

    public virtual void DeactivateShootingVisuals(bool playSFX, Action onClosed)
    {
    }

    public virtual void MultiplyAnimationSpeed(float multiplier)
    {
    }

    public void ResetLookAtAnchor()
    {
    }

    /// <param name="shootDelay">Below 0: the usual one.</param>
    public void SetShootDelay(float shootDelay)
    {
    }

    protected virtual List<VOData> GetVODataList() => [];

    protected virtual void OnArrived(ShootableBehavior target)
    {
    }

    protected virtual void LookAtTarget()
    {
    }

    protected virtual void Shoot()
    {
    }

    protected virtual void OnShootDone()
    {
    }

    protected virtual void OnShootDelayTimerDone()
    {
    }

    protected virtual void PlayVO()
    {
    }

    protected virtual void PlayLaunchSFX()
    {
    }
}

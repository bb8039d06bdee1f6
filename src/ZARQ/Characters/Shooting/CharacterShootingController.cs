using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters.Animation;
using ZARQ.EditorTools;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>
/// Takes out a pup's shooting tool, aims, and tells the target when it is hit. Subclasses provide the projectile. The tool
/// stays out between two shots.
/// </summary>
public class CharacterShootingController : BaseCharacterController, ISpeaker
{
    private const string SHOOTING_ANIMATION_SPEED = "FireBackpackSpeed";

    /// <summary>Seconds for turning to the target.</summary>
    private const float LOOK_AT_DURATION = 0.15f;

    [Authored]
    private float m_ShootingAnimationSpeed = 1;

    /// <summary>Says <see cref="m_VO"/> at each shot.</summary>
    [Authored]
    private bool m_PlayVO = true;

    [Authored]
    private string m_VO = "";

    [Authored]
    private bool _noDeploySfx;

    [Authored]
    private string m_BackpackDeploySFXOverride = "";

    [Authored]
    private string m_ShootSFXOverride = "";

    [Authored]
    private string m_CloseSFX = "ZARQ_Spec_RigboxOut";

    /// <summary>Seconds from the start of the shot until something flies.</summary>
    [Authored]
    private float m_ShootDelay;

    /// <summary>Turns to the target first.</summary>
    [Authored]
    private Transform m_LookAtAnchor;

    [Authored]
    private string m_DeployBackpackEvent = nameof(eAnimationEvent.DEPLOY_BACKPACK);

    [Authored]
    private string m_CloseBackpackEvent = nameof(eAnimationEvent.CLOSE_BACKPACK);

    [Authored]
    private string m_FireBackpackEvent = nameof(eAnimationEvent.FIRE_BACKPACK);

    /// <summary>Shows more of the pup while it may shoot.</summary>
    [Authored]
    private bool m_EnableDynamicVisual;

    [Authored]
    private DynamicCharacterVisualController m_DynamicCharacterVisualController;

    [Authored]
    private string m_DynamicVisualType = nameof(eDynamicCharacterVisualType.PUP_FEET);

    [Authored]
    private List<string> m_OptionalDynamicVisuals = [];

    private readonly List<ShootableBehavior> m_TargetShootableBehaviours = [];
    private readonly ManualUpdateTimer m_ShootDelayTimer = new(0) { IsHandlingPauseManager = true };
    private CharacterAnimationController m_AnimationController;
    private Action m_OnShootingStarted;
    private Action m_DeployBackpackEndProgression;
    private Action m_OnArrived;
    private Action m_OnShootingCompleted;
    private Tween m_LookAtSequence;
    private float m_CurrentShootDelay;
    private bool m_IsAiming;

    public CharacterShootingController() => Run(m_ShootDelayTimer, OnShootDelayTimerDone);

    /// <summary>Raised when the projectile leaves the tool; then all handlers are removed.</summary>
    public event Action OnShootingStarted
    {
        add => m_OnShootingStarted += value;
        remove => m_OnShootingStarted -= value;
    }

    /// <summary>Empty for the usual one.</summary>
    public string BackpackDeployedSFXOverride
    {
        get => m_BackpackDeploySFXOverride;
        set => m_BackpackDeploySFXOverride = value;
    }

    /// <summary>Empty for the usual ones.</summary>
    public string ShootSFXOverride
    {
        get => m_ShootSFXOverride;
        set => m_ShootSFXOverride = value;
    }

    /// <summary>The tool is out, and not on its way out or in.</summary>
    public bool AreShootingVisualsActive => IsToolWanted && !AreShootingVisualsInTransition;

    /// <summary>May shoot again before the first shot has arrived.</summary>
    public virtual bool CanMultiShoot => false;

    /// <summary>The tool is out or on its way out.</summary>
    protected bool IsToolWanted { get; private set; }

    protected bool AreShootingVisualsInTransition { get; private set; }

    [AliveOrNull]
    protected CharacterAnimationController AnimationController => m_AnimationController;

    protected Vector3 TargetPosition { get; private set; }

    [AliveOrNull]
    protected ShootableBehavior LastShootableBehaviour { get; private set; }

    protected float CurrentAnimationSpeed { get; private set; }

    protected string FireBackpackEvent
    {
        get => m_FireBackpackEvent;
        set => m_FireBackpackEvent = value;
    }

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_AnimationController = character.GetCharacterController<CharacterAnimationController>();
        CurrentAnimationSpeed = m_ShootingAnimationSpeed;
        m_CurrentShootDelay = m_ShootDelay;
    }

    public override void Dispose()
    {
        base.Dispose();
        m_TargetShootableBehaviours.Clear();
        m_AnimationController = null;
        (m_OnShootingStarted, m_DeployBackpackEndProgression, m_OnArrived, m_OnShootingCompleted) = (null, null, null, null);
        m_LookAtSequence?.Kill();
    }

    /// <summary>Brings the tool out.</summary>
    /// <param name="onDeployed">Called at once when it is out already, and never when it is on its way.</param>
    public virtual void ActivateShootingVisuals(Action onDeployed)
    {
        if (IsToolWanted)
        {
            if (!AreShootingVisualsInTransition)
            {
                onDeployed?.Invoke();
            }
            return;
        }
        m_DeployBackpackEndProgression = onDeployed;
        if (AreShootingVisualsInTransition)
        {
            // The tool was just being put away, which is broken off.
            IfAlive(m_AnimationController)?.ResetAnimationEvent(m_CloseBackpackEvent);
            IfAlive(m_AnimationController)?.TriggerAnimationEvent(eAnimationEvent.SNAP_TO_IDLE);
        }
        BeginDeploying();
        ShowDynamicVisuals(true);
        IfAlive(m_AnimationController)?.ResetAnimationEvent(m_FireBackpackEvent);
        if (IsReal(m_DeployBackpackEvent))
        {
            IfAlive(m_AnimationController)?.TriggerAnimationEvent(m_DeployBackpackEvent, null, DeployBackpackEndProgression);
        }
        else
        {
            DeployBackpackEndProgression();
        }
        PlayDeployVO();
    }

    /// <summary>Puts the tool away. One that is on its way out isn't held up.</summary>
    /// <param name="onClosed">Called in any case.</param>
    public virtual void DeactivateShootingVisuals(bool playSFX, Action onClosed)
    {
        if (!AreShootingVisualsActive)
        {
            onClosed?.Invoke();
            return;
        }
        BeginClosing();
        ShowDynamicVisuals(false);
        ResetLookAtAnchor();
        if (m_IsAiming)
        {
            CallOffShot();
        }
        if (playSFX)
        {
            SFX.Play(m_CloseSFX);
        }
        if (IsReal(m_CloseBackpackEvent) && Alive(m_AnimationController))
        {
            m_AnimationController.TriggerAnimationEvent(m_CloseBackpackEvent, OnClosed);
        }
        else
        {
            OnClosed();
        }

        void OnClosed()
        {
            if (!IsToolWanted)
            {
                EndTransition();
            }
            onClosed?.Invoke();
        }
    }

    /// <param name="onStarted">The projectile has left the tool.</param>
    /// <param name="onArrived">The projectile has reached the target.</param>
    /// <param name="onCompleted">The pup is ready for its next action.</param>
    /// <param name="target">Null for a shot at a place without a target.</param>
    public virtual void LaunchTo(Vector3 targetPosition, Action onStarted, Action onArrived, Action onCompleted, ShootableBehavior target)
    {
        TargetPosition = targetPosition;
        m_OnShootingStarted += onStarted;
        (m_OnArrived, m_OnShootingCompleted) = (onArrived, onCompleted);
        LastShootableBehaviour = target;
        if (Alive(target))
        {
            m_TargetShootableBehaviours.Add(target);
        }
        LookAtTarget();
    }

    /// <summary>Shoots faster, or slower, than usual.</summary>
    public virtual void MultiplyAnimationSpeed(float multiplier) => CurrentAnimationSpeed = m_ShootingAnimationSpeed * multiplier;

    public void ResetLookAtAnchor()
    {
        if (Alive(m_LookAtAnchor))
        {
            TurnAnchor(Quaternion.Identity, null);
        }
    }

    /// <param name="shootDelay">Below 0: the usual one.</param>
    public void SetShootDelay(float shootDelay) => m_CurrentShootDelay = shootDelay < 0 ? m_ShootDelay : shootDelay;

    protected static bool IsReal(string animationEvent) => !string.IsNullOrEmpty(animationEvent) && animationEvent != eAnimationEvent.NONE.Value;

    protected void BeginDeploying()
    {
        AreShootingVisualsInTransition = true;
        IsToolWanted = true;
        if (!string.IsNullOrEmpty(m_BackpackDeploySFXOverride))
        {
            SFX.Play(m_BackpackDeploySFXOverride);
        }
        else if (!_noDeploySfx)
        {
            SFX.Play("ZARQ_Spec_WaterCanonOut");
        }
    }

    protected void BeginClosing() => (AreShootingVisualsInTransition, IsToolWanted) = (true, false);

    protected void EndTransition() => AreShootingVisualsInTransition = false;

    protected void PlayCloseSFX() => SFX.Play(m_CloseSFX);

    protected void PlayDeployVO()
    {
        if (Locator.Get<CharacterService>()?.GetCharacterVOData(m_Character.CharacterName) is { } lines && !string.IsNullOrEmpty(lines.m_DeployToolShootingVO))
        {
            VOController.PlayVoiceOver(lines.m_DeployToolShootingVO);
        }
    }

    protected virtual void LookAtTarget()
    {
        if (!Alive(m_LookAtAnchor))
        {
            Shoot();
            return;
        }
        var now = m_LookAtAnchor.LocalRotation;
        m_LookAtAnchor.LookAt(TargetPosition);
        var aimed = m_LookAtAnchor.LocalRotation;
        m_LookAtAnchor.LocalRotation = now;
        m_IsAiming = true;
        TurnAnchor(aimed, () =>
        {
            m_IsAiming = false;
            Shoot();
        });
    }

    protected virtual void Shoot()
    {
        IfAlive(m_AnimationController)?.SetAnimatorFloat(SHOOTING_ANIMATION_SPEED, CurrentAnimationSpeed);
        IfAlive(m_AnimationController)?.TriggerAnimationEvent(m_FireBackpackEvent, OnShootDone);
        PlayVO();
        PlayLaunchSFX();
        if (m_ShootDelayTimer.IsStarted)
        {
            // This shot leaves with the one before.
            return;
        }
        if (m_CurrentShootDelay > 0)
        {
            m_ShootDelayTimer.Start(m_CurrentShootDelay);
        }
        else
        {
            OnShootDelayTimerDone();
        }
    }

    /// <summary>The animation of the shot is over.</summary>
    protected virtual void OnShootDone()
    {
    }

    /// <summary>Now it flies.</summary>
    protected virtual void OnShootDelayTimerDone() => Handlers.RaiseAndForget(ref m_OnShootingStarted);

    protected virtual void OnArrived(ShootableBehavior target)
    {
        TellTarget(target);
        m_OnArrived?.Invoke();
        CompleteShooting();
    }

    protected void ArriveWithoutCompleting(ShootableBehavior target)
    {
        TellTarget(target);
        m_OnArrived?.Invoke();
    }

    protected void CompleteShooting() => m_OnShootingCompleted?.Invoke();

    protected virtual void PlayVO()
    {
        if (m_PlayVO && !string.IsNullOrEmpty(m_VO))
        {
            VOController.PlayVoiceOver(m_VO);
        }
    }

    protected virtual void PlayLaunchSFX()
    {
    }

    // The target can vanish while the pup aims. All callbacks are called, so that nobody waits for the shot.
    private void CallOffShot()
    {
        m_IsAiming = false;
        m_TargetShootableBehaviours.Remove(LastShootableBehaviour);
        Handlers.RaiseAndForget(ref m_OnShootingStarted);
        CompleteShooting();
    }

    // The animation tells by this name when the tool is out.
    private void DeployBackpackEndProgression()
    {
        EndTransition();
        Handlers.RaiseAndForget(ref m_DeployBackpackEndProgression);
    }

    // Tells a target that it was hit; without one, the first that was shot at.
    private void TellTarget(ShootableBehavior target)
    {
        var index = Alive(target) ? m_TargetShootableBehaviours.IndexOf(target) : 0;
        if (index >= 0 && index < m_TargetShootableBehaviours.Count)
        {
            var hit = m_TargetShootableBehaviours[index];
            m_TargetShootableBehaviours.RemoveAt(index);
            IfAlive(hit)?.OnHitByObject();
        }
    }

    private void TurnAnchor(Quaternion rotation, Action onDone)
    {
        m_LookAtSequence?.Kill();
        m_LookAtSequence = m_LookAtAnchor.TweenLocalRotation(rotation, LOOK_AT_DURATION).WithEase(Ease.InOutQuint);
        if (onDone is not null)
        {
            m_LookAtSequence.OnCompleted(onDone);
        }
    }

    private void ShowDynamicVisuals(bool isShown)
    {
        if (!m_EnableDynamicVisual || !Alive(m_DynamicCharacterVisualController) || m_DynamicVisualType == eDynamicCharacterVisualType.NONE.Value)
        {
            return;
        }
        m_DynamicCharacterVisualController.ToggleVisualVisibility(m_DynamicVisualType, isShown);
        m_OptionalDynamicVisuals.ForEach(visual => m_DynamicCharacterVisualController.ToggleVisualVisibility(visual, isShown));
    }
}

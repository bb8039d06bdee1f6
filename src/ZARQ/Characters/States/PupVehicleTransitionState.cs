using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.Characters;

/// <summary>The pup jumps between its seat and the ground.</summary>
public abstract class PupVehicleTransitionState : CharacterState
{
    public const float JUMP_DISTANCE = 2.5f;

    // The vehicle comes or goes in the middle of the puff.
    private const float VEHICLE_TRANSITION_TIME = 0.3f;

    [Authored]
    protected SceneObject m_Vehicle;

    /// <summary>How far the vehicle rocks forward over the jump.</summary>
    [Authored]
    private Curve m_VehicleMovement = new();

    [Authored, Needed]
    protected SceneObject m_PupInVehicle;

    [Authored]
    protected SceneObject m_PupOnGround;

    [Authored]
    private PathLerp m_Path = new();

    [Authored]
    private string m_AnimationEvent = "JUMP_FROM_VEHICLE";

    [Authored]
    protected ParticleEmitter m_PuffVFX;

    [Authored]
    protected ParticleEmitter m_PuffSmokeVFX;

    [Authored]
    protected bool RecolorToDragonFX;

    protected bool m_IsAmbuloZoneTransition;

    private readonly ManualUpdateTimer m_VehicleTransitionTimer = new(VEHICLE_TRANSITION_TIME);

    protected PupVehicleTransitionState() => Run(m_VehicleTransitionTimer, DoVehicleTransition);

    /// <summary>The pup really changes its form, since vehicles may not go on from here, or may again.</summary>
    public bool IsAmbuloZoneTransition
    {
        set => m_IsAmbuloZoneTransition = value;
    }

    [AliveOrNull]
    public SceneObject Vehicle => IfAlive(m_Vehicle);

    [AliveOrNull]
    public SceneObject PupOnGround => IfAlive(m_PupOnGround);

    /// <summary>In metres a second.</summary>
    public float JumpSpeed => JUMP_DISTANCE / m_Path.Duration;

    protected bool IsJumping => m_Path.IsInitialized && !m_Path.IsDone;

    /// <summary>The pup's other form.</summary>
    [AliveOrNull]
    protected Transform OtherForm => Locator.Get<CharacterService>()?.GetCharacterOtherForm(CurrentCharacter)?.Transform;

    public override void OnBegin()
    {
        base.OnBegin();
        GetController<NavigationController>()?.Stop();
        GetController<NavigationController>()?.EnableNavAgent(false);
        // Also when it is called off, or rests beside its vehicle afterwards.
        AtEnd(() => GetController<NavigationController>()?.EnableNavAgent(true));
        HideWaysOut();
        DoTransition();
    }

    public override void OnEnd()
    {
        base.OnEnd();
        Leave();
    }

    public override void OnCancel()
    {
        base.OnCancel();
        Leave();
    }

    public override void UpdateMachineState(float deltaTime)
    {
        if (!IsJumping)
        {
            return;
        }
        m_Path.UpdatePosition(deltaTime);
        var offset = new Vector3(0, 0, m_VehicleMovement.Evaluate(m_Path.CurrentRatio));
        if (m_Path.IsDone)
        {
            offset = Vector3.Zero;
            OnPathComplete();
        }
        m_Vehicle.Transform.LocalPosition = offset;
        if (Alive(m_PuffVFX) && m_PuffVFX.Transform.Parent is { } puffParent)
        {
            puffParent.LocalPosition = offset;
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        m_Path.Dispose();
    }

    protected virtual void DoTransition()
    {
        m_PupInVehicle.SetActive(false);
        SetInitialPosition();
        m_PupOnGround.SetActive(true);
        m_Path.Dispose();
        GetController<CharacterAnimationController>()?.TriggerAnimationEvent(m_AnimationEvent, OnAnimationComplete);
        StartMovement();
    }

    protected virtual void StartMovement()
    {
        m_Path.Initialize(GetStartPosition(), GetEndPosition(), m_PupOnGround.Transform, GetEndTarget(), animateForward: false, isLocal: false);
        TintPuff();
        IfAlive(m_PuffVFX)?.Play();
        m_VehicleTransitionTimer.Start();
    }

    /// <summary>The pup jumps there wherever that is by then.</summary>
    [AliveOrNull]
    protected virtual Transform GetEndTarget() => null;

    protected virtual void ResetObjects()
    {
        m_PupOnGround.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        m_PupOnGround.SetActive(false);
        m_PupInVehicle.SetActive(true);
    }

    protected abstract void SetInitialPosition();

    protected abstract Vector3 GetStartPosition();

    protected abstract Vector3 GetEndPosition();

    protected abstract void OnPathComplete();

    protected virtual void OnAnimationComplete()
    {
    }

    protected abstract void DoVehicleTransition();

    protected void TintPuff()
    {
        if (RecolorToDragonFX && Alive(m_PuffSmokeVFX) && CurrentCharacter?.CharacterDefinition is { } definition)
        {
            m_PuffSmokeVFX.StartColor = definition.DragonFXColors;
        }
    }

    private void Leave()
    {
        ResetObjects();
        m_IsAmbuloZoneTransition = false;
    }
}

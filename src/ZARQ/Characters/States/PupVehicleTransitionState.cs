using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Characters;

/// <summary>The pup jumps between its seat and the ground.</summary>
public abstract class PupVehicleTransitionState : CharacterState
{
    public const float JUMP_DISTANCE = 2.5f;

    [Authored]
    protected SceneObject m_Vehicle;

    /// <summary>How far the vehicle rocks forward over the jump.</summary>
    [Authored]
    protected Curve m_VehicleMovement;

    [Authored]
    protected SceneObject m_PupInVehicle;

    [Authored]
    protected SceneObject m_PupOnGround;

    [Authored]
    protected PathLerp m_Path = new();

    [Authored]
    protected string m_AnimationEvent = "JUMP_FROM_VEHICLE";

    [Authored]
    protected ParticleEmitter m_PuffVFX;

    [Authored]
    protected ParticleEmitter m_PuffSmokeVFX;

    [Authored]
    protected bool RecolorToDragonFX;

    protected bool m_IsAmbuloZoneTransition;

    /// <summary>The pup really changes its form, since vehicles may not go on from here, or may again.</summary>
    public bool IsAmbuloZoneTransition
    {
        set => m_IsAmbuloZoneTransition = value;
    }

    [AliveOrNull]
    public SceneObject Vehicle => m_Vehicle;

    [AliveOrNull]
    public SceneObject PupOnGround => m_PupOnGround;

    /// <summary>In metres a second.</summary>
    public float JumpSpeed => JUMP_DISTANCE / m_Path.Duration;

    protected virtual void DoTransition()
    {
    }

    protected virtual void StartMovement()
    {
    }

    [AliveOrNull]
    protected virtual Transform GetEndTarget() => null;

    protected virtual void ResetObjects()
    {
    }

    protected abstract void SetInitialPosition();

    protected abstract Vector3 GetStartPosition();

    protected abstract Vector3 GetEndPosition();

    protected abstract void OnPathComplete();

    protected abstract void OnAnimationComplete();

    protected abstract void DoVehicleTransition();
}

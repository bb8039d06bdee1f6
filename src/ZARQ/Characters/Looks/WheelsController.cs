using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Turns a vehicle's wheels with its speed and steers the front ones into the bend.</summary>
public sealed class WheelsController : BaseCharacterController
{
    /// <summary>In degrees.</summary>
    private const float MAX_FRONT_WHEELS_ANGLE = 45;

    /// <summary>Without any, all parts of the pup whose names begin with Wheel; those in front steer.</summary>
    [Authored]
    private Transform[] m_Wheels = [];

    [Authored]
    private Transform[] m_FrontWheels = [];

    /// <summary>In metres.</summary>
    [Authored]
    private float m_WheelRadius = 0.45f;

    // Fits how the local transform controller measures the radius of a bend.
    [Authored]
    private float m_MaxTurnRadius = 0.2f;

    [Authored]
    private float m_RacingMaxTurnRadius = 2;

    /// <summary>Seconds.</summary>
    [Authored]
    private float m_TurnSmoothDampTime = 0.13f;

    private NavigationController m_NavigationController;
    private LocalTransformController m_LocalTransformController;
    private Vector3 m_CurrentLocalEuler;
    private float m_CurrentEulerY;
    private float m_CurrentEulerYVelocity;

    public IReadOnlyList<Transform> Wheels => m_Wheels;

    /// <summary>The wheels turn in all states of the pup.</summary>
    public bool ForceUpdateWheels { get; set; }

    /// <summary>In metres a second. Set this where the ground moves instead of the pup.</summary>
    public float GroundSpeed { get; set; }

    private float Way => m_NavigationController.CurrentMovingDirection == NavigationController.eMovingDirection.BACKWARD ? -1 : 1;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_NavigationController = character.GetCharacterController<NavigationController>();
        m_LocalTransformController = character.GetCharacterController<LocalTransformController>();
        if (m_Wheels.Length == 0)
        {
            m_Wheels = [.. character.GetComponentsInChildren<Transform>(includeInactive: true).Where(static part => part.SceneObject.Name.StartsWith("Wheel", StringComparison.Ordinal))];
            m_FrontWheels = Array.FindAll(m_Wheels, static wheel => wheel.SceneObject.Name.StartsWith("WheelFront", StringComparison.Ordinal));
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        (m_NavigationController, m_LocalTransformController) = (null, null);
    }

    public override void LateUpdateController(float deltaTime)
    {
        base.LateUpdateController(deltaTime);
        if (!Alive(m_Character) || m_Character.CurrentStateID is not { } state || !Alive(m_NavigationController) || !Alive(m_LocalTransformController))
        {
            return;
        }
        if (ForceUpdateWheels || GroundSpeed > 0 || eCharacterStateID.IsCharacterMoving(state) || state == eCharacterStateID.MOVE_BY_OTHER)
        {
            Spin(deltaTime);
            Steer(state == eCharacterStateID.RACING ? m_RacingMaxTurnRadius : m_MaxTurnRadius, deltaTime);
        }
    }

    /// <summary>Straight ahead, at once.</summary>
    public void ResetWheelsDirection()
    {
        (m_CurrentEulerY, m_CurrentEulerYVelocity, m_CurrentLocalEuler) = (0, 0, Vector3.Zero);
        TurnFrontWheels();
    }

    private void Spin(float deltaTime)
    {
        var turned = (m_LocalTransformController.LocalVelocity.Length + GroundSpeed) * deltaTime / (MathF.Tau * m_WheelRadius) * 360 * Way;
        m_CurrentLocalEuler.X = Maths.Repeat(m_CurrentLocalEuler.X + turned, 360);
        foreach (var wheel in m_Wheels)
        {
            if (Alive(wheel))
            {
                wheel.LocalEuler = m_CurrentLocalEuler;
            }
        }
    }

    private void Steer(float widestBend, float deltaTime)
    {
        var share = widestBend == 0 ? 0 : Maths.Clamp01(1 - m_LocalTransformController.TurningRadius / widestBend);
        var side = m_LocalTransformController.TurningSpeed >= 0 ? 1 : -1;
        m_CurrentEulerY = Maths.SmoothDamp(m_CurrentEulerY, share * MAX_FRONT_WHEELS_ANGLE * side * Way, ref m_CurrentEulerYVelocity, m_TurnSmoothDampTime, float.PositiveInfinity, deltaTime);
        TurnFrontWheels();
    }

    private void TurnFrontWheels()
    {
        foreach (var wheel in m_FrontWheels)
        {
            if (Alive(wheel))
            {
                wheel.LocalEuler = new Vector3(m_CurrentLocalEuler.X, m_CurrentEulerY, m_CurrentLocalEuler.Z);
            }
        }
    }
}

using System;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Animation;

namespace ZARQ.Characters.Animation;

/// <summary>Leans the pup into its bends, and back when it speeds up.</summary>
public class LeaningAnimUpdater : CharacterAnimationUpdater
{
    // The animator shows no lean at this value.
    private const float NO_FORWARD_LEAN = -0.1f;

    [Authored]
    private sSmoothDampParameter m_SideLeanParameter;

    [Authored]
    private sSmoothDampParameter m_ForwardLeanParameter;

    /// <summary>In degrees a second; from here on it leans as far as it can.</summary>
    [Authored]
    private float m_MaxTurningSpeed;

    [Authored]
    private float m_MinSpeedForTurning;

    [Authored]
    private float m_MaxBoost;

    /// <summary>1 while it backs up.</summary>
    [Authored]
    private string m_DirectionParam = "";

    private NavigationController m_NavigationController;
    private LocalTransformController m_LocalTransformController;
    private CharacterSpeedController m_SpeedController;
    private CharacterRaceController m_RaceController;

    private bool IsBackingUp
        => Alive(m_NavigationController) && m_NavigationController.CurrentMovingDirection == NavigationController.eMovingDirection.BACKWARD;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_NavigationController = character.GetCharacterController<NavigationController>();
        m_LocalTransformController = character.GetCharacterController<LocalTransformController>();
        m_SpeedController = character.GetCharacterController<CharacterSpeedController>();
        m_RaceController = character.GetCharacterController<CharacterRaceController>();
    }

    public override void Dispose()
    {
        base.Dispose();
        (m_NavigationController, m_LocalTransformController, m_SpeedController, m_RaceController) = (null, null, null, null);
    }

    public override void UpdateAnimation(float deltaTime)
    {
        if (!Alive(m_Animator) || !eCharacterStateID.IsCharacterMoving(m_Character.CurrentStateID))
        {
            return;
        }
        var speed = GetNormalizedSpeed();
        if (!string.IsNullOrEmpty(m_SideLeanParameter.ParameterName) && Alive(m_NavigationController) && Alive(m_SpeedController) && Alive(m_LocalTransformController))
        {
            var turning = m_LocalTransformController.TurningSpeed;
            var ratio = m_MaxTurningSpeed == 0 ? 0 : Maths.Clamp01(MathF.Abs(turning) / m_MaxTurningSpeed);
            var target = (turning >= 0 ? ratio : -ratio) * speed * (IsBackingUp ? -1 : 1);
            m_Animator.SetFloat(m_SideLeanParameter.ParameterName, m_SideLeanParameter.GetSmoothDampedValue(target));
        }
        if (!string.IsNullOrEmpty(m_ForwardLeanParameter.ParameterName) && Alive(m_SpeedController))
        {
            if (m_DirectionParam.Length > 0)
            {
                m_Animator.SetFloat(m_DirectionParam, IsBackingUp ? 1 : 0);
            }
            var target = m_MaxBoost == 1 ? 0 : Maths.Clamp01((speed - 1) / (m_MaxBoost - 1));
            var lean = m_ForwardLeanParameter.GetSmoothDampedValue(target);
            m_Animator.SetFloat(m_ForwardLeanParameter.ParameterName, target == 0 ? NO_FORWARD_LEAN : lean);
        }
    }

    private float GetNormalizedSpeed()
    {
        if (m_Character.CurrentStateID == eCharacterStateID.RACING && Alive(m_RaceController))
        {
            return m_RaceController.NormalizedVelocity;
        }
        var speed = IfAlive(m_SpeedController)?.NormalizedSpeed ?? 0;
        return m_MinSpeedForTurning == 1 ? 0 : Maths.Clamp01((speed - m_MinSpeedForTurning) / (1 - m_MinSpeedForTurning));
    }
}

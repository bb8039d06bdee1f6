using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Turns a vehicle's wheels with its speed and steers the front ones into the bend.</summary>
public class WheelsController : BaseCharacterController
{
    /// <summary>In degrees.</summary>
    protected const float MAX_FRONT_WHEELS_ANGLE = 45;

    [Authored]
    protected Transform[] m_Wheels = [];

    [Authored]
    protected Transform[] m_FrontWheels = [];

    /// <summary>In metres.</summary>
    [Authored]
    protected float m_WheelRadius = 0.45f;

    [Authored]
    protected float m_MaxTurnRadius = 0.2f;

    [Authored]
    protected float m_RacingMaxTurnRadius = 2;

    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_TurnSmoothDampTime = 0.13f;

    /// <summary>Turns them whatever the pup is doing.</summary>
    public bool ForceUpdateWheels { get; set; }

    public void ResetWheelsDirection()
    {
    }
}

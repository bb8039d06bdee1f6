using System;
using Engine.Numbers;

namespace ZARQ.Characters;

/// <summary>Follows how fast a pup goes, without jumps.</summary>
public sealed class CharacterCurrentSpeedTracker : IDisposable
{
    public const float DEFAULT_SPEED = 8;

    private readonly float m_SpeedUpSmoothTime = 0.5f;
    private readonly float m_SlowDownSmoothTime = 1;
    private float m_MaxDefaultSpeed = DEFAULT_SPEED;
    private float m_SmoothDampVelocity;
    private LocalTransformController m_LocalTransformController;

    /// <summary>1 at the pup's usual speed and above.</summary>
    public float CurrentSpeedRatio { get; private set; }

    public void Initialize(Character character)
    {
        m_LocalTransformController = character.GetCharacterController<LocalTransformController>();
        m_MaxDefaultSpeed = character.GetCharacterController<CharacterSpeedController>()?.StatsModifiers?.DefaultSpeed ?? m_MaxDefaultSpeed;
    }

    public void UpdateTracker(float deltaTime)
    {
        var target = Alive(m_LocalTransformController) ? Math.Min(m_LocalTransformController.LocalVelocity.Length / m_MaxDefaultSpeed, 1) : 1;
        var smoothTime = target > CurrentSpeedRatio ? m_SpeedUpSmoothTime : m_SlowDownSmoothTime;
        CurrentSpeedRatio = Maths.SmoothDamp(CurrentSpeedRatio, target, ref m_SmoothDampVelocity, smoothTime, float.PositiveInfinity, deltaTime);
    }

    public void Dispose() => m_LocalTransformController = null;
}

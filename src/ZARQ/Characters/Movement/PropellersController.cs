using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;

namespace ZARQ.Characters;

/// <summary>Spins the propellers of a boat as fast as it goes.</summary>
public class PropellersController : BaseCharacterController
{
    /// <summary>One propeller: seen as it is while it turns slowly, as a disc when it is fast.</summary>
    [Serializable]
    public sealed class PropellerSetup
    {
        public const float FULL_ROTATION_DEGREES = 360;
        public const string BLEND_PARAMETER_NAME = "Blend";

        /// <summary>The axis, and which way round.</summary>
        public Vector3 m_RotationDirection;

        /// <summary>Seconds at full speed.</summary>
        public float m_TimePerFullRotation = 0.5f;

        public float m_IdleVisualMaxRatio = 0.8f;
        public SceneObject m_IdleVisual;
        public SceneObject m_SpiningVisual;
        public Transform m_RotationTransform;
        public Animator m_Animator;

        private float m_TimeCounter;

        public void Update(float ratio, float deltaTime)
        {
            if (m_TimePerFullRotation <= 0)
            {
                return;
            }
            ratio = Maths.Clamp01(ratio);
            m_TimeCounter += ratio * deltaTime;
            var angle = m_TimeCounter % m_TimePerFullRotation / m_TimePerFullRotation * FULL_ROTATION_DEGREES;
            IfAlive(m_RotationTransform)?.LocalEuler = m_RotationDirection * angle;
            IfAlive(m_IdleVisual)?.SetActive(ratio <= m_IdleVisualMaxRatio);
            IfAlive(m_SpiningVisual)?.SetActive(ratio > m_IdleVisualMaxRatio);
        }
    }

    public const string TAP_PROPELLER_SFX = "ZARQ_Tug_Tap_{0}";
    public const int MAX_SFX_TAP_COUNT = 29;
    public const float DEFAULT_SPEED = 8;

    [Authored]
    private float m_SpeedUpSmoothTime = 0.5f;

    [Authored]
    private float m_SlowDownSmoothTime = 1;

    [Authored]
    private List<PropellerSetup> m_PropellorSetups = [];

    private LocalTransformController m_LocalTransformController;
    private float m_MaxDefaultSpeedSquared = DEFAULT_SPEED * DEFAULT_SPEED;
    private float m_CurrentSpeedRatio;
    private float m_SmoothDampVelocity;
    private float m_TargetSpeedRatioOverride = -1;
    private int m_SfxTapCount = 1;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_LocalTransformController = character.GetCharacterController<LocalTransformController>();
        m_SfxTapCount = 1;
        if (character.GetCharacterController<CharacterSpeedController>()?.StatsModifiers is { } stats)
        {
            m_MaxDefaultSpeedSquared = stats.DefaultSpeed * stats.DefaultSpeed;
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        m_LocalTransformController = null;
        m_SfxTapCount = 1;
    }

    public override void UpdateController(float deltaTime)
    {
        var target = m_TargetSpeedRatioOverride >= 0 ? m_TargetSpeedRatioOverride
            : Alive(m_LocalTransformController) ? Maths.Clamp01(m_LocalTransformController.LocalVelocity.LengthSquared / m_MaxDefaultSpeedSquared)
            : 1;
        var smoothTime = target > m_CurrentSpeedRatio ? m_SpeedUpSmoothTime : m_SlowDownSmoothTime;
        m_CurrentSpeedRatio = Maths.SmoothDamp(m_CurrentSpeedRatio, target, ref m_SmoothDampVelocity, smoothTime, float.PositiveInfinity, deltaTime);
        foreach (var propeller in m_PropellorSetups)
        {
            propeller.Update(m_CurrentSpeedRatio, deltaTime);
        }
    }

    /// <param name="ratio">Below 0 the boat's own speed counts again.</param>
    public void SetTargetSpeedRatioOverride(float ratio) => m_TargetSpeedRatioOverride = ratio;

    public void UpdateVFXRatio(float ratio)
    {
        foreach (var propeller in m_PropellorSetups)
        {
            IfAlive(propeller.m_Animator)?.SetFloat(PropellerSetup.BLEND_PARAMETER_NAME, Maths.Clamp01(ratio));
        }
    }

    public void PlayTapPropellerSFX()
    {
        AudioManager.Instance.PlaySFX(string.Format(TAP_PROPELLER_SFX, m_SfxTapCount), false);
        m_SfxTapCount = Math.Min(m_SfxTapCount + 1, MAX_SFX_TAP_COUNT);
    }

    public void StopVFX()
    {
        UpdateVFXRatio(0);
        m_SfxTapCount = 1;
    }
}

using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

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
    }

    public const string TAP_PROPELLER_SFX = "ZARQ_Tug_Tap_{0}";
    public const int MAX_SFX_TAP_COUNT = 29;
    public const float DEFAULT_SPEED = 8;

    [Authored]
    protected float m_SpeedUpSmoothTime = 0.5f;

    [Authored]
    protected float m_SlowDownSmoothTime = 1;

    [Authored]
    protected List<PropellerSetup> m_PropellorSetups = [];

    /// <param name="ratio">Below 0 the boat's own speed counts again.</param>
    public void SetTargetSpeedRatioOverride(float ratio)
    {
    }

    public void UpdateVFXRatio(float ratio)
    {
    }

    public void PlayTapPropellerSFX()
    {
    }

    public void StopVFX()
    {
    }
}

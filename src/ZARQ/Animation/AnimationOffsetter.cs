using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Animation;

/// <summary>Shifts, scales and turns a thing on top of what its animation does, as much as the animation wants.</summary>
public sealed class AnimationOffsetter : SceneComponent
{
    /// <summary>How much of each; clips move these.</summary>
    public float m_PositionRatio;
    public float m_ScaleRatio;
    public float m_RotationRatio;

    public void SetOffsets(Vector3 positionOffset, float scaleMultiplier, Quaternion rotationOffset)
    {
    }

    /// <summary>Late in each frame, after the animator.</summary>
    public void LateUpdateOffsetter(float deltaTime)
    {
    }
}

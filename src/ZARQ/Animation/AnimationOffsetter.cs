using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Animation;

/// <summary>Moves, scales and rotates an object in addition to its animation. The animation decides how much.</summary>
public sealed class AnimationOffsetter : SceneComponent
{
    /// <summary>How much of each; clips move these.</summary>
    public float m_PositionRatio;
    public float m_ScaleRatio;
    public float m_RotationRatio;

    private Vector3 m_PositionOffset;
    private float m_ScaleMultiplier = 1;
    private Quaternion m_RotationOffset = Quaternion.Identity;

    public void SetOffsets(Vector3 positionOffset, float scaleMultiplier, Quaternion rotationOffset)
        => (m_PositionOffset, m_ScaleMultiplier, m_RotationOffset) = (positionOffset, scaleMultiplier, rotationOffset);

    /// <summary>Late in each frame, after the animator.</summary>
    public void LateUpdateOffsetter(float deltaTime)
    {
        Transform.Position += m_PositionOffset * m_PositionRatio;
        Transform.LocalScale *= 1 + (m_ScaleMultiplier - 1) * Maths.Clamp01(m_ScaleRatio);
        Transform.Rotation = Quaternion.Slerp(Quaternion.Identity, m_RotationOffset, m_RotationRatio) * Transform.Rotation;
    }
}

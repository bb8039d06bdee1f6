using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Utilities;

/// <summary>Turns a thing.</summary>
[Serializable]
public sealed class RotationLerp : BaseLerp
{
    private Quaternion m_StartRotation;
    private Quaternion m_EndRotation;

    public void Initialize(Quaternion startRotation, Quaternion endRotation, Transform toRotate, Transform target, bool isLocal)
    {
        (m_StartRotation, m_EndRotation) = (startRotation, endRotation);
        Begin(toRotate, target, isLocal);
        UpdateRotation(0);
    }

    /// <summary>No turn before it was started.</summary>
    public Quaternion UpdateRotation(float deltaTime)
    {
        if (!m_IsInitialized)
        {
            return Quaternion.Identity;
        }
        var rotation = Quaternion.Slerp(m_StartRotation, Alive(m_Target) ? m_Target.Rotation : m_EndRotation, Advance(deltaTime));
        if (Alive(m_LerpItem))
        {
            if (m_IsLocal)
            {
                m_LerpItem.LocalRotation = rotation;
            }
            else
            {
                m_LerpItem.Rotation = rotation;
            }
        }
        return rotation;
    }
}

using Engine;
using Engine.Numbers;

namespace ZARQ.Animation;

/// <summary>A parameter that follows its value softly.</summary>
public struct sSmoothDampParameter
{
    public string ParameterName;

    /// <summary>About how many seconds it needs.</summary>
    public float m_SmoothDampTime;

    public float m_CurrentValue;
    public float m_CurrentVelocity;

    public float GetSmoothDampedValue(float targetValue)
        => m_CurrentValue = Maths.SmoothDamp(m_CurrentValue, targetValue, ref m_CurrentVelocity, m_SmoothDampTime, float.PositiveInfinity, Clock.Delta);
}

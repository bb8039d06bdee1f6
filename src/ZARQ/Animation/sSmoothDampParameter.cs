using Engine;

namespace ZARQ.Animation;

/// <summary>A parameter that follows its value softly.</summary>
public struct sSmoothDampParameter
{
    public string ParameterName;

    /// <summary>About how many seconds it needs.</summary>
    public float m_SmoothDampTime;

    public float m_CurrentValue;
    public float m_CurrentVelocity;

    public float GetSmoothDampedValue(float targetValue) => targetValue;
}

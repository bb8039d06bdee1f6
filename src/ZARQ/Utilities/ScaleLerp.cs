using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Utilities;

/// <summary>Makes a thing larger or smaller; curves can squash and stretch it on the way.</summary>
[Serializable]
public sealed class ScaleLerp : BaseLerp
{
    [Authored]
    private Curve m_XCurve = new();

    [Authored]
    private Curve m_YCurve = new();

    [Authored]
    private Curve m_ZCurve = new();

    private Vector3 m_StartScale;
    private Vector3 m_EndScale;

    public void Initialize(Vector3 startScale, Vector3 endScale, Transform toScale, Transform target)
    {
        (m_StartScale, m_EndScale) = (startScale, endScale);
        Begin(toScale, target, isLocal: true);
        UpdateScale(0);
    }

    /// <summary>Returns NaN before the first start.</summary>
    public Vector3 UpdateScale(float deltaTime)
    {
        if (!m_IsInitialized)
        {
            return Vector3Extensions.NaN;
        }
        var ratio = Advance(deltaTime);
        var scale = Vector3.Lerp(m_StartScale, Alive(m_Target) ? m_Target.LocalScale : m_EndScale, ratio)
            + new Vector3(m_XCurve.Evaluate(ratio), m_YCurve.Evaluate(ratio), m_ZCurve.Evaluate(ratio));
        if (Alive(m_LerpItem))
        {
            m_LerpItem.LocalScale = scale;
        }
        return scale;
    }
}

using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.UI;

/// <summary>A gauge: an arrow that turns, and lights that go on one after the other.</summary>
public class ArrowGlowRatioUtility : SceneComponent
{
    [Authored, Needed]
    private Transform m_ArrowAnchor;

    /// <summary>Degrees at the beginning.</summary>
    [Authored]
    private float m_MinArrowRotation = 65;

    [Authored]
    private float m_MaxArrowRotation = -65;

    [Authored]
    private List<SceneObject> m_RatioToGlows = [];

    public void Initialize() => SetRatio(0);

    public void SetRatio(float ratio)
    {
        m_ArrowAnchor.LocalEuler = new Vector3(0, 0, Maths.Lerp(m_MinArrowRotation, m_MaxArrowRotation, Maths.Clamp01(ratio)));
        for (var i = 0; i < m_RatioToGlows.Count; i++)
        {
            m_RatioToGlows[i].SetActive((float)i / m_RatioToGlows.Count < ratio);
        }
    }
}

using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.UI;

/// <summary>A gauge: an arrow that turns, and lights that go on one after the other.</summary>
public class ArrowGlowRatioUtility : SceneComponent
{
    [Authored]
    protected Transform m_ArrowAnchor;

    [Authored]
    protected float m_MinArrowRotation = 65;

    [Authored]
    protected float m_MaxArrowRotation = -65;

    [Authored]
    protected List<SceneObject> m_RatioToGlows = [];

    public void Initialize() => SetRatio(0);

    public void SetRatio(float ratio)
    {
    }
}

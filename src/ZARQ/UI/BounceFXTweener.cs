using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.UI;

/// <summary>Lets things hop every few seconds, so that one sees them.</summary>
public class BounceFXTweener : SceneComponent
{
    [Authored]
    protected List<SceneObject> m_ToBounce = [];

    [Authored]
    protected float m_SmallerScale = 0.8f;

    [Authored]
    protected float m_LargeerScale = 1.1f;

    [Authored]
    protected float m_TotalDuration = 0.75f;
}

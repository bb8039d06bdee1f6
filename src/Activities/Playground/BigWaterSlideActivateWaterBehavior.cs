using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Turns the water of a slide on.</summary>
public sealed class BigWaterSlideActivateWaterBehavior : WorldObjectBehavior
{
    private const string ON_TRIGGER = "ON";

    [Authored, Needed]
    private Animator m_SlideAnimator;

    [Authored]
    private List<SceneObject> m_ToActivate = [];

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_SlideAnimator.SetTrigger(ON_TRIGGER);
        m_ToActivate.ForEach(static part => part.SetActive(true));
    }
}

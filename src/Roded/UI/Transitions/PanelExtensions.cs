using System;
using Engine.Motion;
using Engine.Objects;

namespace Roded.UI.Transitions;

public static class PanelExtensions
{
    /// <summary>Lets the panel of a popup shrink away before the popup closes. Without one it closes at once.</summary>
    public static void PopAway(this Transform panel, Action then)
    {
        if (!Alive(panel))
        {
            then();
            return;
        }
        // The panel may still be popping in.
        Tweens.Kill(panel);
        panel.TweenScale(0, 0.15f).WithEase(Ease.InBack).OnCompleted(then);
    }
}

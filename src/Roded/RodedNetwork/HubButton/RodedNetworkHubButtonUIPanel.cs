/*
 * Reports each stage of the panel's slide to the RodedNetworkHubButton. Show and Hide report the
 * start, InterpolationCompleteDelegate the end, and HideImmediate goes straight to the hidden
 * state; all of them pass through Tell.
 */
using Engine.Objects;
using Roded.UI.Components;

namespace Roded.RodedNetwork.HubButton;

/// <summary>Slides the button in and out and tells about it. While it slides it can't be touched.</summary>
public sealed class RodedNetworkHubButtonUIPanel : UIPanel
{
    [Authored, Needed]
    private RodedNetworkHubButton m_RodedNetworkHubButton;

    public override void Show(bool playSFX, bool canPause, bool useUnscaledTime)
    {
        base.Show(playSFX, canPause, useUnscaledTime);
        Tell(RodedNetworkHubButtonStatus.SLIDING_IN, isVisible: false);
    }

    public override void Hide(bool playSFX, bool canPause, bool useUnscaledTime)
    {
        base.Hide(playSFX, canPause, useUnscaledTime);
        Tell(RodedNetworkHubButtonStatus.SLIDING_OUT, isVisible: false);
    }

    public override void HideImmediate(bool stopAnimation)
    {
        base.HideImmediate(stopAnimation);
        Tell(RodedNetworkHubButtonStatus.HIDDEN, isVisible: false);
    }

    protected override void InterpolationCompleteDelegate(SceneObject moved)
    {
        base.InterpolationCompleteDelegate(moved);
        // Both slides end here. IsHidden tells them apart: after sliding in it is false, which
        // gives DISPLAYED and a visible button.
        Tell(IsHidden ? RodedNetworkHubButtonStatus.HIDDEN : RodedNetworkHubButtonStatus.DISPLAYED, isVisible: !IsHidden);
    }

    private void Tell(RodedNetworkHubButtonStatus status, bool isVisible)
    {
        // Set before the status, so that whoever reacts to the status already reads the matching
        // visibility.
        m_RodedNetworkHubButton.IsVisible = isVisible;
        m_RodedNetworkHubButton.SetCurrentStatus(status);
    }
}

using Engine.Objects;

namespace Roded.RodedNetwork.HubButton;

/// <summary>Runs between two icons, and says when the next one is put up. This one never does: the first icon stays.</summary>
public class RodedNetworkHubButtonUIEffect : SceneComponent
{
    [Authored, Needed]
    private RodedNetworkHubButton m_RodedNetworkHubButton;

    /// <summary>The next icon is ready.</summary>
    public virtual void StartEffect()
    {
    }

    /// <summary>The button slides in.</summary>
    public virtual void PlaySlideEffect()
    {
    }

    /// <param name="stopAnimation">Whether to stop at once instead of at the end of a round.</param>
    public virtual void StopEffect(bool stopAnimation)
    {
    }

    protected void ChangeIcon() => m_RodedNetworkHubButton.SetCurrentStatus(RodedNetworkHubButtonStatus.SWITCH_ICON);
}

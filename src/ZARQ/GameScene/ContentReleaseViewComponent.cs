using Roded.Flow;

namespace ZARQ.GameScene;

/// <summary>Decides when a film tells of new places and pups. There are no such films yet.</summary>
public sealed class ContentReleaseViewComponent : ViewComponent
{
    public bool IsContentReleaseEnabled => false;

    /// <summary>What the last film told of.</summary>
    public string ContentShown => "";

    public bool CanShowContentRelease => false;

    public void OnContentReleaseShown()
    {
    }
}

using Engine.Objects;
using Roded.Networking;

/// <summary>Shows its object only while the internet can be reached.</summary>
public sealed class ToggleInternet : SceneComponent
{
    protected override void OnCreated()
    {
        if (RodedInternetReachability.Existing is { } reachability)
        {
            reachability.ReachabilityChanged += SceneObject.SetActive;
            SceneObject.SetActive(reachability.IsInternetReachable);
        }
    }

    protected override void OnDestroyed()
    {
        if (RodedInternetReachability.Existing is { } reachability)
        {
            reachability.ReachabilityChanged -= SceneObject.SetActive;
        }
    }
}

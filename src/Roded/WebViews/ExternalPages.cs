using Roded.Platforms;
using Roded.Services;

namespace Roded.WebViews;

/// <summary>Hands pages to the system's browser, where the lists allow them.</summary>
public static class ExternalPages
{
    public static void Open(string url)
    {
        if (!string.IsNullOrEmpty(url) && NativeWebViewManager.Instance is { } manager && manager.IsAllowed(url))
        {
            CoreServices.Get<IPlatformService>()?.UriHandler?.Open(url);
        }
    }
}

using Roded.Ratings.Distribution;

namespace Roded.Platforms.Plugins;

/// <summary>No store asks on a desktop, so the game does.</summary>
[PluginClass("com.RateThisApp.RateThisAppWrapper")]
internal sealed class DesktopRating
{
    public void TryRate() => AppDistributionPlatform.ShowPrompt();
}

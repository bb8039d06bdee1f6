using Engine.Objects;
using Roded.Ratings;

namespace Roded.Settings;

/// <summary>A button to a page outside the game. It is left out as long as the configuration names no address for that.</summary>
public sealed class PageSection : SettingsSection
{
    /// <summary>None for the page where the game is rated.</summary>
    [Authored]
    private SettingsUrlType _urlType;

    protected override bool IsSectionEnabled()
        => base.IsSectionEnabled() && !string.IsNullOrEmpty(_urlType == SettingsUrlType.None ? RateThisAppManager.Existing?.Config.Url : Configuration.GetUrl(_urlType));
}

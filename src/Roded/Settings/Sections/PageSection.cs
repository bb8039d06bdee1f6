using Engine.Objects;
using Roded.Ratings;

namespace Roded.Settings;

/// <summary>A button that opens a page outside the game. Without an address in the configuration it is hidden.</summary>
public sealed class PageSection : SettingsSection
{
    /// <summary>The page; None for the one on which the game is rated.</summary>
    [Authored]
    private SettingsUrlType _urlType;

    protected override bool IsSectionEnabled()
        => base.IsSectionEnabled() && !string.IsNullOrEmpty(_urlType == SettingsUrlType.None ? RateThisAppManager.Existing?.Config.Url : Configuration.GetUrl(_urlType));
}

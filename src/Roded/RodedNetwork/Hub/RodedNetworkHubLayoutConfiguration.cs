using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Roded.Advertising.Configurations;

namespace Roded.RodedNetwork.Hub;

/// <summary>The layouts of the popup.</summary>
public enum eLayout
{
    VideoPopup = 0,
    ImagePopup = 1,
    LargeIcons = 2,
}

/// <summary>Which look the popup has where.</summary>
public sealed class RodedNetworkHubLayoutConfiguration
{
    private static readonly List<eLayout> m_HubButtonLayouts = [eLayout.LargeIcons];
    private static readonly List<eLayout> m_LocationTriggerStaticLayouts = [eLayout.ImagePopup];
    private static readonly List<eLayout> m_LocationTriggerVideoLayouts = [eLayout.VideoPopup];

    // Places with looks of their own. There are none yet.
    private readonly List<TargetedLocation> m_TargetedLocations = [];

    private readonly Dictionary<eLayout, Layout> m_Layouts = new[]
    {
        new Layout(eLayout.VideoPopup, ["VideoPopupTrigger"]),
        new Layout(eLayout.ImagePopup, ["ImagePopup"]),
        new Layout(eLayout.LargeIcons, ["LargeIcons"]),
    }.ToDictionary(static layout => layout.Name);

    public static bool IsValidLayout(eLayout layout, AdConfig.AdType type) => LayoutsFor(type).Contains(layout);

    public Layout GetLayoutFromType(eLayout layout) => m_Layouts[layout];

    public Layout GetRandomLayout(AdConfig.AdEntry entry, AdConfig.AdType type)
    {
        ArgumentNullException.ThrowIfNull(entry);
        var layouts = m_TargetedLocations.LastOrDefault(target => target.Location == entry.Location)?.SupportedLayouts ?? LayoutsFor(type);
        return GetLayoutFromType(layouts.Count == 0 ? eLayout.VideoPopup : layouts[SharedRandom.Range(0, layouts.Count)]);
    }

    private static List<eLayout> LayoutsFor(AdConfig.AdType type) => type switch
    {
        AdConfig.AdType.Interstitial => m_LocationTriggerStaticLayouts,
        AdConfig.AdType.HubButton => m_HubButtonLayouts,
        _ => m_LocationTriggerVideoLayouts,
    };

    /// <param name="Sections">Names of the views that the popup is filled with.</param>
    public sealed record Layout(eLayout Name, IReadOnlyList<string> Sections);

    public sealed record TargetedLocation(string Location, List<eLayout> SupportedLayouts);
}

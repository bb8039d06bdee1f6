using System.Linq;
using Roded.UI.Scrollers;

namespace Roded.RodedNetwork.Drawer;

/// <summary>The icons of the drawer that can be shown, in the order of its configuration.</summary>
public sealed class CrossPromoScrollData : ScrollData
{
    public override void RefreshComponentList()
    {
        var apps = CrossPromoDrawer.Existing?.Configuration?.AppDetails.Keys.ToList() ?? [];
        ComponentList = [.. GetComponentsInChildren<ScrollDataItem>(includeInactive: false).Where(item => item.ComponentEnabled && apps.Contains(item.ItemID)).OrderBy(item => apps.IndexOf(item.ItemID))];
    }

    public override void UnhighlightData(ScrollDataItem item)
    {
    }
}

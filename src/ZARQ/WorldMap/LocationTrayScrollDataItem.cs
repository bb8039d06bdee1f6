using Engine.Objects;
using Roded.UI.Scrollers;

namespace ZARQ.WorldMap;

/// <summary>A card in the list of worlds.</summary>
public class LocationTrayScrollDataItem : ScrollDataItem
{
    [Authored]
    private LocationCard m_LocationCard;

    public LocationCard LocationCard => m_LocationCard;

    public bool IsSelected { get; set; }
}

using Engine.Objects;
using Roded.UI.Scrollers;

namespace ZARQ.UI;

/// <summary>A colour in the row.</summary>
public class InkTrayScrollDataItem : ScrollDataItem
{
    [Authored, Needed]
    private InkCard _inkCard;

    public InkCard InkCard => _inkCard;

    public bool IsSelected { get; set; }
}

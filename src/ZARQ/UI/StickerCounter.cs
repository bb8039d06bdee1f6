using Roded.UI.Components.Text;

namespace ZARQ.UI;

/// <summary>How many stickers are on the page; an empty one shows nothing.</summary>
public sealed class StickerCounter : DataInfoTextView
{
    protected override string FormatData(int value) => value == 0 ? "" : base.FormatData(value);
}

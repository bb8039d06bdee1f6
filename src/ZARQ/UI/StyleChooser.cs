using Engine.Assets;
using Roded.UI.Styles;

namespace ZARQ.UI;

/// <summary>Dresses everything below it in a style.</summary>
public sealed class StyleChooser : ToggleChooser
{
    protected override void Choose(string value)
    {
        var style = Resources.Load<ZUIStyleResource>(value);
        foreach (var part in GetComponentsInChildren<IZUIStylable>(includeInactive: true))
        {
            part.Style = style;
        }
    }
}

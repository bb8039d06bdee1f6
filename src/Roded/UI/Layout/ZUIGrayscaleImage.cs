using Roded.UI.Styles;

namespace Roded.UI;

/// <summary>A picture in shades of grey that is drawn in the colours of the style.</summary>
public sealed class ZUIGrayscaleImage : ZUIImage, IZUIStylable
{
    public ZUIStyleResource Style
    {
        set => SetStyle(value);
    }

    private void SetStyle(ZUIStyleResource style)
    {
        if (Alive(style) && style.GrayscaleMaterial is { } material)
        {
            Material = material;
        }
    }
}

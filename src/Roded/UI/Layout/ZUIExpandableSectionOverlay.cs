/*
 * Gives one colour to a list of images. The colour comes from a style's background or straight
 * through Color, and the later of the two wins. A style that isn't alive changes nothing, and
 * images that aren't alive are passed over while the colour is still remembered for the getter.
 */
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.UI.Styles;

namespace Roded.UI;

/// <summary>Gives the pictures over a section the background colour of the style.</summary>
public sealed class ZUIExpandableSectionOverlay : SceneComponent, IZUIStylable
{
    [Authored]
    private List<Image> _images = [];

    [Authored]
    private ZUIStyleResource _style;

    [Authored]
    private Color _color = Color.White;

    public Color Color
    {
        get => _color;
        set => SetColor(value);
    }

    public ZUIStyleResource Style
    {
        set => SetStyle(value);
    }

    public void SetColor(Color color)
    {
        _color = color;
        foreach (var image in _images)
        {
            if (Alive(image))
            {
                image.Color = color;
            }
        }
    }

    private void SetStyle(ZUIStyleResource style)
    {
        if (Alive(style))
        {
            _style = style;
            SetColor(style.BackgroundColor);
        }
    }
}

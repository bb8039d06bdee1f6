using Engine.Objects;

namespace Roded.UI.Styles;

/// <summary>Gives a text and the picture behind it the colours of the style.</summary>
public sealed class TextFieldStyler : SceneComponent, IZUIStylable
{
    [Authored]
    private ZUIImage _background;

    [Authored]
    private ZUIText _text;

    public ZUIStyleResource Style
    {
        set => SetStyle(value);
    }

    private void SetStyle(ZUIStyleResource style)
    {
        if (!Alive(style))
        {
            return;
        }
        if (Alive(_background))
        {
            _background.Color = style.NeutralColor;
        }
        if (Alive(_text))
        {
            _text.Color = style.TextColor;
        }
    }
}

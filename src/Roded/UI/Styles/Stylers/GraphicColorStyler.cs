/*
 * Colours one graphic from a style, using the entry that its colour type selects. Assigning the
 * style triggers the change once; a missing style or target leaves the graphic as it is.
 */
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Extensions;

namespace Roded.UI.Styles;

/// <summary>Gives a picture or text one colour of the style.</summary>
public sealed class GraphicColorStyler : SceneComponent, IZUIStylable
{
    [Authored]
    private Graphic _target;

    [Authored]
    private ColorType _colorType;

    public enum ColorType
    {
        Default = 0,
        Neutral = 1,
        NeutralInverted = 2,
        Primary = 3,
        PrimaryInverted = 4,
        Text = 5,
        TextInverted = 6,
    }

    public ZUIStyleResource Style
    {
        set => SetStyle(value);
    }

    /// <summary>
    /// Default, Text and any number outside the enum end in the text colour. Inverted colours are
    /// worked out on each call and are not stored in the style. The style must exist, as only
    /// SetStyle checks that.
    /// </summary>
    public static Color32 GetColor(ZUIStyleResource style, ColorType type) => type switch
    {
        ColorType.Neutral => style.NeutralColor,
        ColorType.NeutralInverted => style.NeutralColor.Invert(),
        ColorType.Primary => style.PrimaryColor,
        ColorType.PrimaryInverted => style.PrimaryColor.Invert(),
        ColorType.TextInverted => style.TextColor.Invert(),
        _ => style.TextColor,
    };

    private void SetStyle(ZUIStyleResource style)
    {
        if (Alive(style) && Alive(_target))
        {
            _target.Color = GetColor(style, _colorType);
        }
    }
}

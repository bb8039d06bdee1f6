/*
 * Pushes the button colours of a style into one button whenever a style is assigned, and keeps no
 * reference to the style. The setter does all the work, so later edits of the style show only
 * after another assignment.
 */
using Engine.Objects;

namespace Roded.UI.Styles;

/// <summary>Gives a button and its label the colours of the style.</summary>
public sealed class ButtonStyler : SceneComponent, IZUIStylable
{
    [Authored]
    private ZUIButton _button;

    [Authored]
    private bool _isBackgroundStyled = true;

    [Authored]
    private bool _isForegroundStyled = true;

    public ZUIStyleResource Style
    {
        set => SetStyle(value);
    }

    private void SetStyle(ZUIStyleResource style)
    {
        if (!Alive(_button) || !Alive(style) || !ZUIStyleResource.ShouldStyleBackground(_button.ActiveStyleMask))
        {
            return;
        }
        // The two switches are independent: with this one off, the button keeps its authored
        // background and can still get new label colours.
        if (_isBackgroundStyled)
        {
            _button.BackgroundColors = style.ButtonColors;
        }
        if (_isForegroundStyled)
        {
            _button.ForegroundColors = style.ButtonTextColors;
        }
    }
}

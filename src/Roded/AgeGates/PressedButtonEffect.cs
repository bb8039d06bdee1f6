using Engine.Numbers;
using Roded.UI;

namespace Roded.AgeGates;

/// <summary>Lights up a black key while it is pressed; keys in other colours stay as they are.</summary>
public sealed class PressedButtonEffect : ZUIButtonEffect
{
    public ZUIImage ZUIImage;

    public Color32 HighlightedColor = new(53, 53, 53);

    private Color _previousColor = Color.White;

    protected override void OnButtonPressed(IZUIButton button)
    {
        base.OnButtonPressed(button);
        if (Alive(ZUIImage) && ZUIImage.Color == Color.Black)
        {
            _previousColor = Color.Black;
            ZUIImage.Color = HighlightedColor;
        }
    }

    protected override void OnButtonReleased(IZUIButton button)
    {
        base.OnButtonReleased(button);
        Restore();
    }

    protected override void OnButtonDeselected(IZUIButton button)
    {
        base.OnButtonDeselected(button);
        Restore();
    }

    private void Restore()
    {
        if (Alive(ZUIImage) && _previousColor == Color.Black)
        {
            // The next question may give the key another colour.
            (ZUIImage.Color, _previousColor) = (_previousColor, Color.White);
        }
    }
}

/*
 * Fills the widget colours of a style from a few source colours: primary, neutral, disabled and
 * the two toggle switch colours. Both generators first derive the shared colours, then write the
 * four states of each widget block. They never write their sources, so a second run with the same
 * sources gives the same result, but it overwrites state colours that were set by hand.
 */
using Engine.Numbers;
using Engine.Screen.Controls;
using Roded.Attributes;
using Roded.Colors;
using Roded.Extensions;

namespace Roded.UI.Styles;

// For whoever makes a new style: whole schemes from its primary colour. The running game calls none of this.
public sealed partial class ZUIStyleResource
{
    [DisplayName("Generate Color Scheme From Primary Color")]
    public void GenerateColorSchemeFromPrimaryColor()
    {
        // Must come first: it rewrites the text colour, which the next line reads for the label
        // states.
        SetSharedColors();
        // Held as Color, not Color32, for the blending and shading below.
        Color primary = _primaryColor, neutral = _neutralColor, disabled = _disabledColor, text = _textColor;
        Color active = ToggleSwitchActiveColor, inactive = ToggleSwitchInactiveColor;

        // Pressed goes a tenth of the way to black: a white neutral of 1.0 becomes 0.9 in each
        // channel.
        SetStates(ref _buttonColors, neutral, neutral, Color.Lerp(neutral, Color.Black, 0.1f), disabled);
        SetStates(ref _buttonTextColors, text, primary.Lighten(0.25f), primary, Color.Lerp(text, disabled, 0.5f));
        SetStates(ref _toggleButtonColors, neutral, neutral, Color.Lerp(neutral, primary, 0.5f), disabled);
        SetStates(ref _toggleButtonTextColors, primary, primary.Lighten(0.25f), text, Color.Lerp(primary, disabled, 0.5f));
        SetStates(ref _toggleSwitchColors, active, active.Darken(0.5f), active.Darken(0.5f), inactive);
    }

    /// <summary>With a focus that shows from the other end of the room.</summary>
    [DisplayName("Generate Color Scheme From Primary Color (Apple TV)")]
    public void GenerateColorSchemeFromPrimaryColorAppleTV()
    {
        SetSharedColors();
        Color primary = _primaryColor, neutral = _neutralColor, disabled = _disabledColor, text = _textColor;
        Color active = ToggleSwitchActiveColor, inactive = ToggleSwitchInactiveColor;
        // Focus takes a quarter of the darkening of a press: a factor of 0.5 gives 0.125 and 0.5,
        // a factor of 2 gives 0.5 and 2.
        Color focused = primary.Darken(0.25f * DarkeningFactor), pressed = primary.Darken(DarkeningFactor);

        SetStates(ref _buttonColors, neutral, focused, pressed, disabled);
        SetStates(ref _buttonTextColors, text, primary, neutral, disabled);
        SetStates(ref _toggleButtonColors, neutral, focused, pressed, disabled);
        SetStates(ref _toggleButtonTextColors, Color.Black, neutral, neutral, disabled);
        SetStates(ref _toggleSwitchColors, active, inactive.Darken(0.5f), active.Darken(0.5f), inactive);
    }

    private void SetSharedColors()
    {
        _textColor = _neutralColor.Invert();
        _backgroundColor = _primaryColor;
        _grayscaleColors = new GrayscaleColorBlock(_primaryColor, Color.White, ((Color)_primaryColor).Darken(DarkeningFactor));
    }

    /// <summary>
    /// Writes through the reference, so the style's own field changes. Whatever else the block
    /// holds stays as it was.
    /// </summary>
    private static void SetStates(ref ColorBlock block, Color normal, Color highlighted, Color pressed, Color disabled)
        => (block.NormalColor, block.HighlightedColor, block.PressedColor, block.DisabledColor) = (normal, highlighted, pressed, disabled);
}

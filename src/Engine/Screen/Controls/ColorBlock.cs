using Engine.Numbers;

namespace Engine.Screen.Controls;

/// <summary>The colours a control takes in its states.</summary>
public record struct ColorBlock
{
    public Color NormalColor;
    public Color HighlightedColor;
    public Color PressedColor;
    public Color SelectedColor;
    public Color DisabledColor;
    public float ColorMultiplier;

    /// <summary>In seconds of real time.</summary>
    public float FadeDuration;

    public readonly Color Of(ControlState state) => state switch
    {
        ControlState.Highlighted => HighlightedColor,
        ControlState.Pressed => PressedColor,
        ControlState.Selected => SelectedColor,
        ControlState.Disabled => DisabledColor,
        _ => NormalColor,
    };

    /// <summary>A picture as it was drawn, a little darker when it is touched.</summary>
    public static ColorBlock Default => new()
    {
        NormalColor = Color.White,
        HighlightedColor = new Color32(245, 245, 245),
        PressedColor = new Color32(200, 200, 200),
        SelectedColor = new Color32(245, 245, 245),
        DisabledColor = new Color32(200, 200, 200, 128),
        ColorMultiplier = 1,
        FadeDuration = 0.1f,
    };
}

using Engine.Screen.Letters;

namespace Roded.UI;

/// <summary>A label of the screen kit.</summary>
public class ZUIText : TextGraphic, IZUIElement
{
    /// <summary>What it shows.</summary>
    public string Value
    {
        get => Text;
        set => Text = value;
    }
}

using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Letters;

namespace Roded.UI.Utilities.Pooling;

/// <summary>Lends labels that all look alike.</summary>
public sealed class ZUITextPool() : ZUIPool("Text")
{
    [Authored]
    private FontSettings _fontData = new();

    [Authored]
    private Color _color = Color.White;

    /// <summary>For labels that are made from now on.</summary>
    public FontSettings FontData { get => _fontData; set => _fontData = value; }

    protected override Graphic AddGraphic(SceneObject made)
    {
        var text = made.AddComponent<ZUIText>();
        text.FontSettings = _fontData;
        text.SetStyle(_fontData.Style);
        text.Color = _color;
        return text;
    }
}

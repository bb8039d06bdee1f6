using System;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.UI.Styles;

/// <summary>The colours of pictures that are drawn in shades: what is dark, what is light, and their outline.</summary>
[Serializable]
public struct GrayscaleColorBlock
{
    [Authored]
    private Color32 _baseColor;

    [Authored]
    private Color32 _highlightColor;

    [Authored]
    private Color32 _outlineColor;

    public GrayscaleColorBlock(Color baseColor, Color highlightColor, Color outlineColor)
        => (_baseColor, _highlightColor, _outlineColor) = (baseColor, highlightColor, outlineColor);

    /// <summary>All white.</summary>
    public static GrayscaleColorBlock DefaultColorBlock => new(Color.White, Color.White, Color.White);

    public Color32 BaseColor
    {
        readonly get => _baseColor;
        set => _baseColor = value;
    }

    public Color32 HighlightColor
    {
        readonly get => _highlightColor;
        set => _highlightColor = value;
    }

    public Color32 OutlineColor
    {
        readonly get => _outlineColor;
        set => _outlineColor = value;
    }
}

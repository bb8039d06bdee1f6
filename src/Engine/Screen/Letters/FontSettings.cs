using System;

namespace Engine.Screen.Letters;

[Flags]
public enum FontStyle
{
    Normal,
    Bold,
    Italic,
    BoldAndItalic,
}

public enum TextAlignment
{
    TopLeft, Top, TopRight,
    Left, Middle, Right,
    BottomLeft, Bottom, BottomRight,
}

/// <summary>How a text is set. Two with the same values are equal, so that a text knows when it must be set anew.</summary>
public record struct FontSettings()
{
    /// <summary>Null for <see cref="Letters.Font.Default"/>.</summary>
    public Font? Font;

    /// <summary>The height of a line is a little more than this, that of a capital seven tenths of it.</summary>
    public float Size = 32;

    public FontStyle Style;

    public TextAlignment Alignment = TextAlignment.Middle;

    /// <summary>1 is the font's own distance between lines.</summary>
    public float LineSpacing = 1;

    /// <summary>Begins a new line where the room ends, or else runs on beyond it.</summary>
    public bool Wraps = true;

    /// <summary>Leaves out lines that don't fit into the room any more.</summary>
    public bool CutsLines;

    /// <summary>Takes the largest size between the two limits with which all of it fits.</summary>
    public bool FitsSize;
    public float MinSize = 10;
    public float MaxSize = 40;

    /// <summary>Obeys marks such as &lt;b&gt;; see <see cref="RichText"/>.</summary>
    public bool IsRich = true;

    /// <summary>Aligns the text by its visible letters, not by the height of its lines.</summary>
    public bool AlignsInk;
}

using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

public enum TextureFilter
{
    Smooth,
    Point,
}

public enum TextureWrap
{
    Clamp,
    Repeat,
}

/// <summary>A picture on a surface. Its pixels stay readable; rows run from the bottom up.</summary>
public class Texture : EngineObject
{
    public Texture(int width, int height, string name = "")
    {
        Name = name;
        Width = width;
        Height = height;
        Pixels = new Color32[width * height];
    }

    public string Name { get; set; }
    public int Width { get; protected set; }
    public int Height { get; protected set; }
    public TextureFilter Filter { get; set; }
    public TextureWrap Wrap { get; set; }

    /// <summary>Rows from the bottom up. After writing, call <see cref="MarkChanged"/>.</summary>
    public Color32[] Pixels { get; protected set; }

    public int Version { get; private set; }

    public void MarkChanged() => Version++;
}

/// <summary>A picture that cameras and code paint on while the game runs, and that can be read back.</summary>
public sealed class RenderTexture(int width, int height, string name = "") : Texture(width, height, name)
{
    /// <summary>Brings what was painted into <see cref="Texture.Pixels"/>.</summary>
    public void ReadBack()
    {
    }

    public void Clear(Color color)
    {
    }
}

/// <summary>A part of a texture that stands for one picture.</summary>
public sealed class Sprite : EngineObject
{
    public string Name { get; set; } = "";
    public Texture? Texture { get; init; }

    /// <summary>In pixels of the texture, from the bottom left.</summary>
    public Rect Area { get; init; }

    /// <summary>0 to 1 within the area; the middle when nothing is said.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f, 0.5f);

    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>Left, bottom, right and top edges that keep their size when the picture is stretched, in pixels.</summary>
    public Vector4 Border { get; init; }
}

using System;
using Engine.Assets;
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
public class Texture : EngineObject, ILargeAsset
{
    private TextureFilter _filter;
    private TextureWrap _wrap;

    public Texture(int width, int height, string name = "")
        : this(width, height, name, new Color32[width * height])
    {
    }

    /// <param name="pixels">Null when they are made later.</param>
    private protected Texture(int width, int height, string name, Color32[]? pixels)
    {
        (Name, Width, Height) = (name, width, height);
        if (pixels is not null)
        {
            Pixels = pixels;
        }
    }

    /// <summary>For code that paints all pixels: they have random colours at first, which saves the time for clearing them.</summary>
    internal static Texture NewUnpainted(int width, int height, string name) => OfPixels(width, height, name, GC.AllocateUninitializedArray<Color32>(width * height));

    internal static Texture OfPixels(int width, int height, string name, Color32[] pixels) => new(width, height, name, pixels);

    public string Name { get; set; }
    public int Width { get; protected set; }
    public int Height { get; protected set; }

    public TextureFilter Filter
    {
        get => _filter;
        set
        {
            if (_filter != value)
            {
                TakeDrawn();
                _filter = value;
                MarkChanged();
            }
        }
    }

    public TextureWrap Wrap
    {
        get => _wrap;
        set
        {
            if (_wrap != value)
            {
                TakeDrawn();
                _wrap = value;
                MarkChanged();
            }
        }
    }

    /// <summary>Rows from the bottom up. After writing, call <see cref="MarkChanged"/>.</summary>
    public Color32[] Pixels { get => field ??= MakePixels(); protected set; }

    public int Version { get; private set; }

    public void MarkChanged() => Version++;

    /// <summary>The graphics card also gets smaller versions of the texture. That takes too long for one that changes all the time.</summary>
    internal virtual bool HasLevels => Filter == TextureFilter.Smooth;

    /// <summary>When they are first asked for.</summary>
    private protected virtual Color32[] MakePixels() => new Color32[Width * Height];

    /// <summary>Reads the picture from the graphics card into the pixels, before they are uploaded again.</summary>
    private protected virtual void TakeDrawn()
    {
    }

    /// <summary>The colour at a place, 0 to 1, mixed from the four pixels around it.</summary>
    public Color Sample(float u, float v)
    {
        float x = u * Width - 0.5f, y = v * Height - 0.5f;
        int x0 = (int)MathF.Floor(x), y0 = (int)MathF.Floor(y);
        var low = Color.Lerp(At(x0, y0), At(x0 + 1, y0), x - x0);
        var high = Color.Lerp(At(x0, y0 + 1), At(x0 + 1, y0 + 1), x - x0);
        return Color.Lerp(low, high, y - y0);
    }

    private Color At(int x, int y)
    {
        x = Wrap == TextureWrap.Repeat ? (x % Width + Width) % Width : Math.Clamp(x, 0, Width - 1);
        y = Wrap == TextureWrap.Repeat ? (y % Height + Height) % Height : Math.Clamp(y, 0, Height - 1);
        return Pixels[y * Width + x];
    }
}

/// <summary>A part of a texture that stands for one picture.</summary>
public sealed class Sprite : EngineObject, ILargeAsset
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

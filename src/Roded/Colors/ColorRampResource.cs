using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Colors;

/// <summary>A gradient that shaders read as a texture, from left to right.</summary>
public class ColorRampResource : DataAsset
{
    [Authored]
    private Gradient _gradient;

    [Authored]
    private int _textureWidth = 256;

    [Authored]
    private int _textureHeight = 1;

    private Texture _texture;

    public Gradient Gradient => _gradient;
    public int Width => _textureWidth;
    public int Height => _textureHeight;

    /// <summary>Shows the gradient as it is now; null without one.</summary>
    public Texture Texture => GetTexture();

    public Texture GetTexture()
    {
        if (_gradient is null)
        {
            return null;
        }
        if (!Alive(_texture) || _texture.Width != _textureWidth || _texture.Height != _textureHeight)
        {
            _texture = new Texture(_textureWidth, _textureHeight, AssetName);
        }
        return GradientToTexture(_gradient, _texture);
    }

    public static Texture GradientToTexture(Gradient gradient, Texture texture)
    {
        if (gradient is null || !Alive(texture))
        {
            return null;
        }
        var colors = ExtrudeColors(RasterizeGradient(gradient, texture.Width), texture.Height);
        for (var i = 0; i < colors.Length; i++)
        {
            texture.Pixels[i] = colors[i];
        }
        texture.MarkChanged();
        return texture;
    }

    /// <summary>Each pixel shows the gradient at its left edge, so its very end is never seen.</summary>
    public static Color[] RasterizeGradient(Gradient gradient, int width)
    {
        var colors = new Color[width];
        for (var i = 0; i < width; i++)
        {
            colors[i] = gradient.Evaluate((float)i / width);
        }
        return colors;
    }

    /// <summary>Repeats a row.</summary>
    public static Color[] ExtrudeColors(Color[] colors, int height)
    {
        var all = new Color[colors.Length * height];
        for (var row = 0; row < height; row++)
        {
            Array.Copy(colors, 0, all, row * colors.Length, colors.Length);
        }
        return all;
    }
}

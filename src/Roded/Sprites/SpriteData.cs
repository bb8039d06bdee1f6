using System;
using Engine.Drawing;
using Engine.Numbers;
using Roded.Sprites.AtlasBuilder;

namespace Roded.Sprites;

/// <summary>A picture of an atlas in one resolution: its part of a page, and its size in space.</summary>
[Serializable]
public sealed class SpriteData
{
    /// <summary>An image shows its picture at this many units for each of the sprite's own.</summary>
    private const float ImageUnits = 100;

    private Sprite _sprite;
    private Vector4[] _texCoords;
    private int[][] _triangles;

    public string Name = "";
    public Vector3[] Vertices = [];
    public Vector2[] Uvs = [];

    /// <summary>Two triangles that share the line from the first corner to the last.</summary>
    public int[] Indices = [0, 3, 1, 2, 3, 0];

    /// <summary>Resource path of the page's material; in a bundle its bare name counts.</summary>
    public string Material = "";

    /// <summary>The id of the same material in downloaded atlases.</summary>
    public string MaterialAssetReferenceGuid = "";

    public string SourceTextureGuid = "";
    public RodedSpriteAnchor Anchor = RodedSpriteAnchor.MiddleCenter;

    // As a mesh takes them, for sprites that change their picture all the time.
    internal Vector4[] TexCoords => _texCoords ??= Array.ConvertAll(Uvs, static uv => new Vector4(uv.X, uv.Y));

    internal int[][] Triangles => _triangles ??= [Indices];

    /// <summary>The same picture for images on a canvas.</summary>
    internal Sprite GetSprite(Texture page)
    {
        if (!Alive(_sprite) || _sprite.Texture != page)
        {
            var (min, max) = (new Vector2(1, 1), Vector2.Zero);
            var (left, right) = (float.PositiveInfinity, float.NegativeInfinity);
            for (var i = 0; i < Uvs.Length; i++)
            {
                (min, max) = (Vector2.Min(min, Uvs[i]), Vector2.Max(max, Uvs[i]));
                (left, right) = (MathF.Min(left, Vertices[i].X), MathF.Max(right, Vertices[i].X));
            }
            var size = new Vector2(page.Width, page.Height);
            var area = Rect.FromCorners(Vector2.Scale(min, size), Vector2.Scale(max, size));
            _sprite = new Sprite { Name = Name, Texture = page, Area = area, PixelsPerUnit = area.Width / (right - left) * ImageUnits };
        }
        return _sprite;
    }
}

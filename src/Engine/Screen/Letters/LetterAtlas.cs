using System;
using System.Runtime.InteropServices;
using System.Threading.Tasks;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Screen.Letters;

/// <summary>
/// One texture with all letters that were ever shown. It holds how far each point is from the pen's line, so that one
/// entry gives plain, bold and outlined letters of any size. Each of its four colour parts is a layer with letters of its own.
/// </summary>
internal sealed class LetterAtlas : Texture
{
    /// <summary>Distances beyond this many units count as this.</summary>
    public const float Reach = 2;

    public const int TexelsPerUnit = 8;

    private const int FirstSize = 1024;
    private const int LargestSize = 4096;

    private static Lazy<LetterAtlas> s_current = null!;
    private static Lazy<Material> s_material = null!;
    private static Lazy<Material> s_worldMaterial = null!;

    private readonly int[] _x = new int[4];
    private readonly int[] _y = new int[4];
    private readonly int[] _rowHeight = new int[4];
    private byte[] _grid = [];
    private bool _isFull;

    static LetterAtlas() => Reset();

    private LetterAtlas() : base(FirstSize, FirstSize, "Letters") => Clear();

    public static LetterAtlas Current => s_current.Value;

    /// <summary>Draws letters on canvases.</summary>
    public static Material Material => s_material.Value;

    /// <summary>Draws letters that stand in the world.</summary>
    public static Material WorldMaterial => s_worldMaterial.Value;

    /// <summary>Makes the atlas in the background, as it is large and the first text would have to wait for it.</summary>
    public static void Prepare()
    {
        var coming = s_current;
        Task.Run(() => coming.Value);
    }

    private static Material MakeMaterial(string shader)
    {
        var material = new Material(Shader.Find(shader)) { Name = shader };
        material.SetTexture("_MainTex", Current);
        return material;
    }

    public static void Reset()
    {
        s_current = new(static () => new LetterAtlas());
        s_material = new(static () => MakeMaterial("Ink"));
        s_worldMaterial = new(static () => MakeMaterial("WorldInk"));
    }

    /// <summary>Makes sure that a letter stands in the texture.</summary>
    public void Place(Glyph glyph)
    {
        if (glyph.AtlasX >= 0 || glyph.Shape.IsEmpty)
        {
            return;
        }
        // One more texel on each side: neighbours must not shine in.
        Vector2 min = glyph.Shape.Min - Vector2.One * Reach, size = glyph.Shape.Max - glyph.Shape.Min + Vector2.One * (Reach * 2);
        int width = (int)MathF.Ceiling(size.X * TexelsPerUnit) + 2, height = (int)MathF.Ceiling(size.Y * TexelsPerUnit) + 2;
        // Some systems have signs that are as long as a whole sentence.
        if (size is not { X: < FirstSize / TexelsPerUnit - 1, Y: < FirstSize / TexelsPerUnit - 1 } || !FindRoom(width, height, out var layer))
        {
            return;
        }
        (glyph.AtlasX, glyph.AtlasY, glyph.Layer) = (_x[layer], _y[layer], layer);
        // The position of the shape's origin, in texels.
        glyph.AtlasOrigin = new Vector2(_x[layer] + 1.5f, _y[layer] + 1.5f) - min * TexelsPerUnit;
        _x[layer] += width;
        _rowHeight[layer] = Math.Max(_rowHeight[layer], height);

        if (_grid.Length < width * height)
        {
            _grid = new byte[width * height * 2];
        }
        var grid = _grid.AsSpan(0, width * height);
        const float Step = 1f / TexelsPerUnit;
        glyph.Shape.Paint(grid, width, min - Vector2.One * Step, Step, Reach, glyph.Pen, glyph.Inside);
        for (var y = 0; y < height; y++)
        {
            var row = Pixels.AsSpan((glyph.AtlasY + y) * Width + glyph.AtlasX, width);
            for (var x = 0; x < width; x++)
            {
                SetPart(ref row[x], layer, grid[y * width + x]);
            }
        }
        MarkChanged();
    }

    private static void SetPart(ref Color32 texel, int layer, byte value)
    {
        switch (layer)
        {
            case 0: texel.R = value; break;
            case 1: texel.G = value; break;
            case 2: texel.B = value; break;
            default: texel.A = value; break;
        }
    }

    private bool FindRoom(int width, int height, out int layer)
    {
        for (layer = 0; layer < 4; layer++)
        {
            if (_x[layer] + width > Width)
            {
                (_x[layer], _y[layer], _rowHeight[layer]) = (0, _y[layer] + _rowHeight[layer], 0);
            }
            if (_x[layer] + width <= Width && _y[layer] + height <= Height)
            {
                return true;
            }
        }
        if (Height * 2 <= LargestSize)
        {
            Grow();
            return FindRoom(width, height, out layer);
        }
        if (!_isFull)
        {
            _isFull = true;
            EngineLog.Warning("There is no room for more letters.");
        }
        return false;
    }

    // Letters keep their places: only rows are added above.
    private void Grow()
    {
        var old = Pixels;
        Height *= 2;
        Pixels = new Color32[Width * Height];
        Clear();
        old.CopyTo(Pixels, 0);
    }

    private void Clear() => MemoryMarshal.AsBytes(Pixels.AsSpan()).Fill(255);
}

using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Layout;

namespace Engine.Screen;

public enum ImageType
{
    /// <summary>Stretched, or with its borders kept where the sprite has some.</summary>
    Simple,
    Tiled,

    /// <summary>Only a share of the picture is visible, for progress and waiting times.</summary>
    Filled,
}

public enum FillMethod
{
    Horizontal,
    Vertical,

    /// <summary>Round the middle, from the top on.</summary>
    Radial,
}

/// <summary>A picture on a canvas. Without a sprite it is a plain rectangle.</summary>
public class Image : Graphic, ILayoutSize
{
    /// <summary>Canvas units for one unit of a sprite in the world.</summary>
    private const float UnitsPerWorldUnit = 100;

    private Sprite? _sprite;
    private bool _keepsAspect;
    private ImageType _type;
    private FillMethod _fillMethod;
    private float _fillAmount = 1;
    private bool _fillsBackwards;

    [Authored]
    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (Change(ref _sprite, value))
            {
                MarkMesh();
                MarkLayout();
            }
        }
    }

    /// <summary>Fits into its rectangle instead of being stretched.</summary>
    [Authored]
    public bool KeepsAspect { get => _keepsAspect; set => SetMesh(ref _keepsAspect, value); }

    [Authored]
    public ImageType Type { get => _type; set => SetMesh(ref _type, value); }

    [Authored]
    public FillMethod FillMethod { get => _fillMethod; set => SetMesh(ref _fillMethod, value); }

    /// <summary>The share that shows, 0 to 1.</summary>
    [Authored]
    public float FillAmount { get => _fillAmount; set => SetMesh(ref _fillAmount, Maths.Clamp01(value)); }

    /// <summary>From the right, from the top, or against the clock.</summary>
    [Authored]
    public bool FillsBackwards { get => _fillsBackwards; set => SetMesh(ref _fillsBackwards, value); }

    /// <summary>The size at which the sprite was drawn.</summary>
    public Vector2 NaturalSize => Alive(_sprite) ? _sprite.Area.Size / _sprite.PixelsPerUnit * UnitsPerWorldUnit : Vector2.Zero;

    public int LayoutPriority => 0;

    // A picture with borders is made to be stretched, so only they count.
    public float GetMinSize(Axis axis) => HasBorder ? BorderSize[(int)axis] : 0;

    public float GetPreferredSize(Axis axis) => HasBorder ? BorderSize[(int)axis] : NaturalSize[(int)axis];

    public float GetFlexibleSize(Axis axis) => -1;

    protected override void BuildMesh(FlatMesh mesh)
    {
        var rect = RectTransform.Rect;
        if (!Alive(_sprite) || !Alive(_sprite.Texture))
        {
            mesh.Use(null, Material);
            Fill(mesh, rect, new Rect(0, 0, 1, 1));
            return;
        }
        mesh.Use(_sprite.Texture, Material);
        if (_keepsAspect)
        {
            rect = FitInto(rect, NaturalSize);
        }
        switch (_type)
        {
            case ImageType.Simple when HasBorder:
                AddSlices(mesh, rect);
                break;
            case ImageType.Tiled:
                AddTiles(mesh, rect);
                break;
            default:
                Fill(mesh, rect, FlatMesh.TexCoordsOf(_sprite, _sprite.Area));
                break;
        }
    }

    private bool HasBorder => Alive(_sprite) && !_sprite.Border.Equals(Vector4.Zero);

    private Vector2 BorderSize
        => new Vector2(_sprite!.Border.X + _sprite.Border.Z, _sprite.Border.Y + _sprite.Border.W) / _sprite.PixelsPerUnit * UnitsPerWorldUnit;

    private static Rect FitInto(Rect room, Vector2 size)
    {
        var scale = MathF.Min(room.Width / MathF.Max(size.X, 1e-3f), room.Height / MathF.Max(size.Y, 1e-3f));
        return new Rect(room.Center - size * (scale / 2), size * scale);
    }

    // Corners keep their size, edges grow along, the middle fills the rest.
    private void AddSlices(FlatMesh mesh, Rect rect)
    {
        var border = _sprite!.Border;
        var unit = UnitsPerWorldUnit / _sprite.PixelsPerUnit;
        // In a very small rectangle the corners are made smaller.
        float wide = MathF.Min(1, rect.Width / MathF.Max((border.X + border.Z) * unit, 1e-3f)), high = MathF.Min(1, rect.Height / MathF.Max((border.Y + border.W) * unit, 1e-3f));
        unit *= MathF.Min(wide, high);
        Span<float> x = [rect.X, rect.X + border.X * unit, rect.Max.X - border.Z * unit, rect.Max.X];
        Span<float> y = [rect.Y, rect.Y + border.Y * unit, rect.Max.Y - border.W * unit, rect.Max.Y];
        var area = _sprite.Area;
        Span<float> u = [area.X, area.X + border.X, area.Max.X - border.Z, area.Max.X];
        Span<float> v = [area.Y, area.Y + border.Y, area.Max.Y - border.W, area.Max.Y];
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var place = Rect.FromCorners(new Vector2(x[column], y[row]), new Vector2(x[column + 1], y[row + 1]));
                if (place.Width <= 0 || place.Height <= 0)
                {
                    continue;
                }
                var part = Rect.FromCorners(new Vector2(u[column], v[row]), new Vector2(u[column + 1], v[row + 1]));
                // Little room takes little of the middle: squeezed into it, the whole would look blurred.
                var most = new Vector2(column == 1 ? place.Width / unit : part.Width, row == 1 ? place.Height / unit : part.Height);
                var size = Vector2.Min(part.Size, most);
                mesh.AddRect(place, FlatMesh.TexCoordsOf(_sprite, new Rect(part.Center - size / 2, size)), Color);
            }
        }
    }

    private void AddTiles(FlatMesh mesh, Rect rect)
    {
        const int MostTiles = 4096;
        var tile = NaturalSize;
        if (tile.X < 1 || tile.Y < 1 || rect.Width / tile.X * (rect.Height / tile.Y) > MostTiles)
        {
            Fill(mesh, rect, FlatMesh.TexCoordsOf(_sprite!, _sprite!.Area));
            return;
        }
        for (var y = 0f; y < rect.Height; y += tile.Y)
        {
            for (var x = 0f; x < rect.Width; x += tile.X)
            {
                var size = Vector2.Min(tile, new Vector2(rect.Width - x, rect.Height - y));
                var share = new Vector2(size.X / tile.X, size.Y / tile.Y);
                var part = new Rect(_sprite!.Area.Min, Vector2.Scale(_sprite.Area.Size, share));
                mesh.AddRect(new Rect(rect.X + x, rect.Y + y, size.X, size.Y), FlatMesh.TexCoordsOf(_sprite, part), Color);
            }
        }
    }

    private void Fill(FlatMesh mesh, Rect rect, Rect texCoords)
    {
        if (_type != ImageType.Filled || _fillAmount >= 1)
        {
            mesh.AddRect(rect, texCoords, Color);
        }
        else if (_fillAmount > 0)
        {
            if (_fillMethod == FillMethod.Radial)
            {
                AddRadial(mesh, rect, texCoords);
                return;
            }
            var start = _fillsBackwards ? 1 - _fillAmount : 0;
            var isWide = _fillMethod == FillMethod.Horizontal;
            var share = isWide ? new Rect(start, 0, _fillAmount, 1) : new Rect(0, start, 1, _fillAmount);
            mesh.AddRect(PartOf(rect, share), PartOf(texCoords, share), Color);
        }
    }

    private static Rect PartOf(Rect whole, Rect share)
        => new(whole.Min + Vector2.Scale(whole.Size, share.Min), Vector2.Scale(whole.Size, share.Size));

    // Triangles round the middle; the corners of the rectangle must be among their points.
    private void AddRadial(FlatMesh mesh, Rect rect, Rect texCoords)
    {
        var middle = mesh.Vertices.Count;
        AddPoint(mesh, rect, texCoords, Vector2.Zero);
        const int Steps = 8;
        for (var i = 0; i <= Steps; i++)
        {
            var turn = MathF.Min(i / (float)Steps, _fillAmount);
            var (sin, cos) = MathF.SinCos((_fillsBackwards ? -turn : turn) * MathF.Tau);
            AddPoint(mesh, rect, texCoords, new Vector2(sin, cos) / MathF.Max(MathF.Abs(sin), MathF.Abs(cos)));
            if (i > 0)
            {
                mesh.Indices.Add(middle);
                mesh.Indices.Add(mesh.Vertices.Count - 2);
                mesh.Indices.Add(mesh.Vertices.Count - 1);
            }
            if (turn >= _fillAmount)
            {
                break;
            }
        }
    }

    private void AddPoint(FlatMesh mesh, Rect rect, Rect texCoords, Vector2 from)
    {
        var share = (from + Vector2.One) / 2;
        mesh.Vertices.Add(new FlatVertex
        {
            Position = rect.Min + Vector2.Scale(rect.Size, share),
            TexCoord = texCoords.Min + Vector2.Scale(texCoords.Size, share),
            Color = Color,
        });
    }
}

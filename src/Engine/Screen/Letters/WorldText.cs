using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen.Letters;

/// <summary>Letters that stand in the world. Its bounds are right the moment the text is set.</summary>
public sealed class WorldText : Renderer
{
    /// <summary>A capital is seven tenths of the font's size high.</summary>
    private const float SizePerCapital = 10 / 7f;

    private readonly TextLayout _layout = new();
    private readonly FlatMesh _letters = new();
    private readonly Mesh _mesh = new() { Name = "Text" };
    private (TextLayout, string, FontSettings, Color, LetterLook) _shown;

    [Authored]
    public string Text { get; set; } = "";

    [Authored]
    public Font? Font { get; set; }

    /// <summary>The height of a capital letter, in world units.</summary>
    [Authored]
    public float CharacterSize { get; set; } = 1;

    [Authored]
    public Color Color { get; set; } = Color.White;

    /// <summary>Which point of the text stands at the object's own place.</summary>
    [Authored]
    public TextAlignment Alignment { get; set; } = TextAlignment.Middle;

    [Authored]
    public FontStyle FontStyle { get; set; }

    [Authored]
    public float LineSpacing { get; set; } = 1;

    [Authored]
    public bool IsRich { get; set; } = true;

    [Authored]
    public LetterLook Look { get; set; } = new();

    /// <summary>Around the places of its letters: as wide as they are together, and nothing for an empty text.</summary>
    public override Bounds Bounds
    {
        get
        {
            var size = Layout.Size;
            var middle = new Vector2(((int)Alignment % 3 - 1) * -size.X / 2, ((int)Alignment / 3 - 1) * size.Y / 2);
            return new Bounds(middle, size).Transformed(Transform.World);
        }
    }

    private FontSettings Settings => new()
    {
        Font = Font,
        Size = CharacterSize * SizePerCapital,
        Style = FontStyle,
        Alignment = Alignment,
        LineSpacing = LineSpacing,
        IsRich = IsRich,
        Wraps = false,
    };

    private TextLayout Layout
    {
        get
        {
            _layout.Set(Text, Settings, Vector2.Zero);
            return _layout;
        }
    }

    internal override void Collect(DrawList list)
    {
        Refresh();
        if (_mesh.Vertices.Length > 0)
        {
            list.Add(this, _mesh, 0, SharedMaterials.Count > 0 ? SharedMaterials[0] : null);
        }
    }

    protected internal override void OnCreated()
    {
        if (SharedMaterials.Count == 0)
        {
            SharedMaterials.Add(LetterAtlas.WorldMaterial);
        }
    }

    private void Refresh()
    {
        var now = (Layout, Text, Settings, Color, Look);
        if (now == _shown)
        {
            return;
        }
        _shown = now;
        _letters.Clear();
        LetterWriter.Write(_letters, _layout, Vector2.Zero, Color, Look);
        var vertices = _letters.Vertices;
        if (_mesh.Vertices.Length != vertices.Count)
        {
            _mesh.Vertices = new Vector3[vertices.Count];
            _mesh.Colors = new Color32[vertices.Count];
            _mesh.SetTexCoords(0, new Vector4[vertices.Count]);
        }
        var places = _mesh.GetTexCoords(0);
        for (var i = 0; i < vertices.Count; i++)
        {
            _mesh.Vertices[i] = vertices[i].Position;
            _mesh.Colors[i] = vertices[i].Color;
            places[i] = new Vector4(vertices[i].TexCoord.X, vertices[i].TexCoord.Y, vertices[i].Extra.X, vertices[i].Extra.Y);
        }
        // Pictures between the letters need a canvas.
        var end = _letters.Parts.Count > 1 ? _letters.Parts[1].First : _letters.Indices.Count;
        // All letters have the same two triangles, so only their number counts.
        if (_mesh.Triangles[0].Length != end)
        {
            _mesh.Triangles = [[.. _letters.Indices[..end]]];
        }
        _mesh.MarkMoved();
    }
}

using System;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Shows a flat picture in the world, its front towards the object's back like the screen of a camera that looks forward.</summary>
public sealed class SpriteRenderer : Renderer
{
    private readonly Mesh _mesh = new() { Name = "Sprite" };
    private Material? _material;
    private Sprite? _shown;
    private Color _shownColor;

    [Authored]
    public Sprite? Sprite { get; set; }

    [Authored]
    public Color Color { get; set; } = Color.White;

    public override Bounds Bounds
    {
        get
        {
            Refresh();
            return Alive(_shown) ? _mesh.Bounds.Transformed(Transform.World) : base.Bounds;
        }
    }

    internal override void Collect(DrawList list)
    {
        Refresh();
        if (Alive(_shown))
        {
            list.Add(this, _mesh, 0, SharedMaterials.Count > 0 ? SharedMaterials[0] : _material);
        }
    }

    private void Refresh()
    {
        if (_shown == Sprite && _shownColor.Equals(Color))
        {
            return;
        }
        if (_shown == Sprite && _mesh.Colors.Length > 0)
        {
            // Fades all the time, so without new lists.
            _shownColor = Color;
            Array.Fill(_mesh.Colors, Color);
            _mesh.MarkMoved();
            return;
        }
        (_shown, _shownColor) = (Sprite, Color);
        if (!Alive(Sprite) || !Alive(Sprite.Texture))
        {
            return;
        }
        var size = Sprite.Area.Size / Sprite.PixelsPerUnit;
        Vector2 min = -Vector2.Scale(Sprite.Pivot, size), max = min + size;
        _mesh.Vertices = [new(min.X, min.Y), new(min.X, max.Y), new(max.X, max.Y), new(max.X, min.Y)];
        _mesh.Normals = [Vector3.Back, Vector3.Back, Vector3.Back, Vector3.Back];
        _mesh.Colors = [Color, Color, Color, Color];
        _mesh.Triangles = [[0, 1, 2, 0, 2, 3]];
        float width = Sprite.Texture.Width, height = Sprite.Texture.Height;
        float left = Sprite.Area.X / width, right = Sprite.Area.Max.X / width, bottom = Sprite.Area.Y / height, top = Sprite.Area.Max.Y / height;
        _mesh.SetTexCoords(0, [new(left, bottom), new(left, top), new(right, top), new(right, bottom)]);
        if (!Alive(_material) || _material.GetTexture("_MainTex") != Sprite.Texture)
        {
            _material = new Material(Shader.Find("Sprite")) { Name = "Sprite" };
            _material.SetTexture("_MainTex", Sprite.Texture);
        }
    }
}

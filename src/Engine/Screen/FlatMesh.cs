using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Screen;

/// <summary>
/// The triangles of a graphic in the space of its rectangle. Subclasses of the graphic can move, add or remove vertices
/// before they are drawn.
/// </summary>
public sealed class FlatMesh
{
    /// <summary>Triangles with one look: from this index to the next part's.</summary>
    internal readonly record struct Part(Texture? Texture, Material? Material, int First);

    internal List<Part> Parts { get; } = [];

    public List<FlatVertex> Vertices { get; } = [];

    /// <summary>Three a triangle.</summary>
    public List<int> Indices { get; } = [];

    public void Clear()
    {
        Vertices.Clear();
        Indices.Clear();
        Parts.Clear();
    }

    /// <summary>Triangles that are added from now on look like this. Without a material they are texture times colour.</summary>
    public void Use(Texture? texture, Material? material)
    {
        if (Parts.Count > 0 && Parts[^1].First == Indices.Count)
        {
            Parts.RemoveAt(Parts.Count - 1);
        }
        if (Parts.Count == 0 || Parts[^1].Texture != texture || Parts[^1].Material != material)
        {
            Parts.Add(new Part(texture, material, Indices.Count));
        }
    }

    /// <summary>Two triangles between four vertices that stand in the list: around the quad, one after the other.</summary>
    public void AddQuad(int first)
    {
        Indices.Add(first);
        Indices.Add(first + 1);
        Indices.Add(first + 2);
        Indices.Add(first);
        Indices.Add(first + 2);
        Indices.Add(first + 3);
    }

    /// <summary>An upright rectangle with a part of the texture, both measured from the bottom left.</summary>
    public void AddRect(Rect place, Rect texCoords, Color32 color)
    {
        var first = Vertices.Count;
        Vector2 min = place.Min, max = place.Max, low = texCoords.Min, high = texCoords.Max;
        Vertices.Add(new FlatVertex { Position = min, TexCoord = low, Color = color });
        Vertices.Add(new FlatVertex { Position = new Vector2(min.X, max.Y), TexCoord = new Vector2(low.X, high.Y), Color = color });
        Vertices.Add(new FlatVertex { Position = max, TexCoord = high, Color = color });
        Vertices.Add(new FlatVertex { Position = new Vector2(max.X, min.Y), TexCoord = new Vector2(high.X, low.Y), Color = color });
        AddQuad(first);
    }

    /// <summary>A whole picture, stretched into a rectangle.</summary>
    public void AddPicture(Sprite picture, Rect place, Color32 color) => AddRect(place, TexCoordsOf(picture, picture.Area), color);

    /// <summary>Where a part of a picture's texture lies, 0 to 1.</summary>
    internal static Rect TexCoordsOf(Sprite picture, Rect area)
    {
        float width = picture.Texture!.Width, height = picture.Texture.Height;
        return new Rect(area.X / width, area.Y / height, area.Width / width, area.Height / height);
    }
}

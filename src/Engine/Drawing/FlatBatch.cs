using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>A corner of a flat triangle. The material defines the meaning of the two additional numbers.</summary>
public struct FlatVertex
{
    public Vector3 Position;
    public Vector2 TexCoord;
    public Vector2 Extra;
    public Color32 Color;
}

/// <summary>Flat triangles that share a texture and a material, drawn in the order of their lists.</summary>
public sealed class FlatBatch
{
    public List<FlatVertex> Vertices { get; } = [];
    public List<int> Indices { get; } = [];
    public Texture? Texture { get; set; }

    /// <summary>Null for the plain look: texture times colour.</summary>
    public Material? Material { get; set; }

    /// <summary>Cuts off everything outside this rectangle, in pixels from the bottom left; null for no limit.</summary>
    public Rect? Clip { get; set; }
}

/// <summary>A flat object to draw over or into the scene: a canvas, a text in the world, a developer window.</summary>
public interface IFlatSource
{
    /// <summary>The camera it is seen through; null stands over everything, measured in pixels of the window.</summary>
    Camera? Camera { get; }

    /// <summary>Higher ones lie on top.</summary>
    float Order { get; }

    Matrix World { get; }

    /// <summary>The box around an object in the world, which may be out of sight; null for one that is always in the picture.</summary>
    Bounds? Bounds => null;

    IReadOnlyList<FlatBatch> Batches { get; }
}

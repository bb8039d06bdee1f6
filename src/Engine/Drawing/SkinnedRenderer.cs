using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Shows a mesh that follows bones.</summary>
public sealed class SkinnedRenderer : MeshRenderer
{
    private float[] _shapeWeights = [];

    /// <summary>In the order of the mesh's bind poses.</summary>
    [Authored]
    public List<Transform> Bones { get; set; } = [];

    /// <summary>Goes up when a blend shape is mixed in differently.</summary>
    internal int ShapeVersion { get; private set; }

    internal ReadOnlySpan<float> ShapeWeights => _shapeWeights;

    public int BlendShapeIndex(string name)
    {
        for (var i = 0; Alive(Mesh) && i < Mesh.BlendShapes.Count; i++)
        {
            if (Mesh.BlendShapes[i].Name == name)
            {
                return i;
            }
        }
        return -1;
    }

    public float GetBlendShape(int index) => index >= 0 && index < _shapeWeights.Length ? _shapeWeights[index] : 0;

    /// <summary>0 to 1.</summary>
    public void SetBlendShape(int index, float weight)
    {
        if (!Alive(Mesh) || index < 0 || index >= Mesh.BlendShapes.Count)
        {
            return;
        }
        if (_shapeWeights.Length < Mesh.BlendShapes.Count)
        {
            Array.Resize(ref _shapeWeights, Mesh.BlendShapes.Count);
        }
        if (_shapeWeights[index] != weight)
        {
            _shapeWeights[index] = weight;
            ShapeVersion++;
        }
    }

    /// <summary>From the mesh at rest to the world, for each bone.</summary>
    internal void GetBonePlaces(Span<Matrix> places)
    {
        for (var i = 0; i < places.Length; i++)
        {
            places[i] = i < Bones.Count && Alive(Bones[i]) ? Bones[i].World * Mesh!.BindPoses[i] : Transform.World;
        }
    }

    // Limbs reach out of the box at rest; half of it again is room enough for any pose.
    protected override Bounds Measure(Mesh mesh)
    {
        var place = Bones.Count > 0 && Alive(Bones[0]) && mesh.BindPoses.Length > 0 ? Bones[0].World * mesh.BindPoses[0] : Transform.World;
        var bounds = mesh.Bounds.Transformed(place);
        bounds.Extents *= 1.5f;
        return bounds;
    }
}

using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>What makes an object visible.</summary>
public abstract class Renderer : SceneComponent
{
    /// <summary>As others use them too. Change what they look like and all change.</summary>
    [Authored]
    public List<Material> SharedMaterials { get; set; } = [];

    /// <summary>The first material as this renderer's own; reading it makes a copy once.</summary>
    public Material? Material { get; set; }

    [Authored]
    public bool CastsShadows { get; set; } = true;

    /// <summary>The upright box around it in the world, right at any moment.</summary>
    public virtual Bounds Bounds => new(Transform.Position, Vector3.Zero);

    /// <summary>Whether a camera showed it in the last picture.</summary>
    public bool IsVisible { get; internal set; }

    /// <summary>Values for this renderer alone; copies with different ones still draw in one batch.</summary>
    public void SetOverride(string property, Vector4 value)
    {
    }

    public void ClearOverrides()
    {
    }
}

/// <summary>Shows a mesh.</summary>
public class MeshRenderer : Renderer
{
    [Authored]
    public Mesh? Mesh { get; set; }
}

/// <summary>Shows a mesh that follows bones.</summary>
public sealed class SkinnedRenderer : MeshRenderer
{
    /// <summary>In the order of the mesh's bind poses.</summary>
    [Authored]
    public List<Transform> Bones { get; set; } = [];

    public float GetBlendShape(int index) => 0;

    /// <summary>0 to 1.</summary>
    public void SetBlendShape(int index, float weight)
    {
    }
}

/// <summary>Shows a flat picture in the world.</summary>
public sealed class SpriteRenderer : Renderer
{
    [Authored]
    public Sprite? Sprite { get; set; }

    [Authored]
    public Color Color { get; set; } = Color.White;
}

/// <summary>A ribbon through points: ropes, aim guides.</summary>
public sealed class LineRenderer : Renderer
{
    [Authored]
    public List<Vector3> Points { get; set; } = [];

    [Authored]
    public bool IsInWorldSpace { get; set; } = true;

    [Authored]
    public Curve Width { get; set; } = Curve.Constant(0.1f);

    [Authored]
    public Gradient Colors { get; set; } = new();
}

/// <summary>A ribbon that an object leaves behind.</summary>
public sealed class TrailRenderer : Renderer
{
    [Authored]
    public float Lifetime { get; set; } = 1;

    [Authored]
    public bool IsEmitting { get; set; } = true;

    [Authored]
    public Curve Width { get; set; } = Curve.Constant(0.1f);

    [Authored]
    public Gradient Colors { get; set; } = new();

    public bool IsEmpty => true;

    public void Clear()
    {
    }
}

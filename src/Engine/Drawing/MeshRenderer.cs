using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Shows a mesh.</summary>
public class MeshRenderer : Renderer
{
    private Bounds _bounds;
    private Mesh? _measured;
    private int _measuredVersion;
    private bool _isMoved = true;

    [Authored]
    public Mesh? Mesh { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (!Alive(Mesh))
            {
                return base.Bounds;
            }
            if (_isMoved || _measured != Mesh || _measuredVersion != Mesh.Version || !IsRunning || FollowsOthers)
            {
                (_isMoved, _measured, _measuredVersion) = (false, Mesh, Mesh.Version);
                _bounds = Measure(Mesh);
            }
            return _bounds;
        }
    }

    internal override void Collect(DrawList list)
    {
        if (Alive(Mesh))
        {
            Collect(list, Mesh);
        }
    }

    private protected void Collect(DrawList list, Mesh mesh)
    {
        var parts = mesh.Triangles.Length;
        for (var i = 0; i < SharedMaterials.Count; i++)
        {
            if (i < parts)
            {
                list.Add(this, mesh, i, SharedMaterials[i]);
                continue;
            }
            for (var part = 0; part < parts; part++)
            {
                list.Add(this, mesh, part, SharedMaterials[i]);
            }
        }
    }

    /// <summary>Its place is that of other objects, whose moves it doesn't hear of.</summary>
    private protected virtual bool FollowsOthers => false;

    protected virtual Bounds Measure(Mesh mesh) => mesh.Bounds.Transformed(Transform.World);

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        _isMoved = true;
        Transform.Moved += OnMoved;
    }

    protected internal override void OnDisabled()
    {
        Transform.Moved -= OnMoved;
        base.OnDisabled();
    }

    private void OnMoved(Transform transform) => _isMoved = true;
}

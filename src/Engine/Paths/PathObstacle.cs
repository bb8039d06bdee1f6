using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Paths;

/// <summary>Cuts the finished ground while it is switched on, and wherever it is moved.</summary>
public sealed class PathObstacle : SceneComponent
{
    private Vector3 _center;
    private Vector3 _size = Vector3.One;

    [Authored]
    public Vector3 Center
    {
        get => _center;
        set
        {
            _center = value;
            PathWorld.OnChanged(this);
        }
    }

    [Authored]
    public Vector3 Size
    {
        get => _size;
        set
        {
            _size = value;
            PathWorld.OnChanged(this);
        }
    }

    internal bool IsChanged { get; set; }

    /// <summary>The places it closes, for each ground it stands on.</summary>
    internal List<(PathGrid Grid, List<int> Places)> Blocked { get; } = [];

    protected internal override void OnEnabled()
    {
        Transform.Moved += OnMoved;
        PathWorld.Add(this);
    }

    protected internal override void OnDisabled()
    {
        Transform.Moved -= OnMoved;
        PathWorld.Remove(this);
    }

    private void OnMoved(Transform transform) => PathWorld.OnChanged(this);
}

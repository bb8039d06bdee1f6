using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Tweening;

/// <summary>A way through some points, for things to move along.</summary>
public sealed class TweenPath : SceneComponent
{
    [Authored]
    private List<Vector3> _pathPoints = [];

    [Authored]
    private bool _isLocal;

    [Authored]
    private string _pathName = "";

    /// <summary>A copy each time.</summary>
    public Vector3[] PathPoints
    {
        get => [.. _pathPoints];
        set => _pathPoints = [.. value];
    }

    /// <summary>The points move with the object.</summary>
    public bool IsLocal
    {
        get => _isLocal;
        set => _isLocal = value;
    }

    public string PathName
    {
        get => _pathName;
        set => _pathName = value;
    }

    public Vector3[] GetWorldSpaceNodes() => _isLocal ? [.. _pathPoints.Select(Transform.ToWorld)] : PathPoints;
}

using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>A band of triangles that always turns its flat side to the camera.</summary>
public abstract class RibbonRenderer : Renderer
{
    private readonly Mesh _mesh = new() { Name = "Ribbon", IsInWorldSpace = true };
    private readonly List<Vector3> _points = [];

    [Authored]
    public Curve Width { get; set; } = Curve.Constant(0.1f);

    [Authored]
    public Gradient Colors { get; set; } = new();

    public override Bounds Bounds
    {
        get
        {
            _points.Clear();
            GetPoints(_points);
            if (_points.Count == 0)
            {
                return base.Bounds;
            }
            Vector3 min = _points[0], max = min;
            foreach (var point in _points)
            {
                min = Vector3.Min(min, point);
                max = Vector3.Max(max, point);
            }
            var bounds = Bounds.FromCorners(min, max);
            bounds.Expand(0.5f);
            return bounds;
        }
    }

    internal override void Collect(DrawList list)
    {
        _points.Clear();
        GetPoints(_points);
        if (_points.Count < 2 || SharedMaterials.Count == 0)
        {
            return;
        }
        Build(Picture.Eye);
        list.Add(this, _mesh, 0, SharedMaterials[0]);
    }

    /// <summary>In world space.</summary>
    protected abstract void GetPoints(List<Vector3> points);

    private void Build(Vector3 eye)
    {
        var count = _points.Count;
        if (_mesh.Vertices.Length < count * 2)
        {
            // Trails grow and shrink all the time.
            MakeRoom(count * 2);
        }
        var coordinates = _mesh.GetTexCoords(0);
        for (var i = 0; i < count; i++)
        {
            var ratio = (float)i / (count - 1);
            var along = _points[Math.Min(i + 1, count - 1)] - _points[Math.Max(i - 1, 0)];
            var towards = (eye - _points[i]).Normalized;
            var side = Vector3.Cross(along, towards).Normalized * (Width.Evaluate(ratio) / 2);
            (_mesh.Vertices[i * 2], _mesh.Vertices[i * 2 + 1]) = (_points[i] + side, _points[i] - side);
            _mesh.Normals[i * 2] = _mesh.Normals[i * 2 + 1] = towards;
            _mesh.Colors[i * 2] = _mesh.Colors[i * 2 + 1] = Colors.Evaluate(ratio);
            (coordinates[i * 2], coordinates[i * 2 + 1]) = (new Vector4(ratio, 0), new Vector4(ratio, 1));
        }
        // The unused rest of the mesh has no width.
        _mesh.Vertices.AsSpan(count * 2).Fill(_mesh.Vertices[count * 2 - 1]);
        _mesh.MarkMoved();
    }

    private void MakeRoom(int count)
    {
        _mesh.Vertices = new Vector3[count * 2];
        _mesh.Normals = new Vector3[count * 2];
        _mesh.Colors = new Color32[count * 2];
        _mesh.SetTexCoords(0, new Vector4[count * 2]);
        var triangles = new int[(count - 1) * 6];
        for (var i = 0; i < count - 1; i++)
        {
            int a = i * 2, b = a + 1, c = a + 2, d = a + 3;
            (triangles[i * 6], triangles[i * 6 + 1], triangles[i * 6 + 2]) = (a, c, b);
            (triangles[i * 6 + 3], triangles[i * 6 + 4], triangles[i * 6 + 5]) = (b, c, d);
        }
        _mesh.Triangles = [triangles];
    }
}

/// <summary>A ribbon through points: ropes, aim guides.</summary>
public sealed class LineRenderer : RibbonRenderer
{
    [Authored]
    public List<Vector3> Points { get; set; } = [];

    /// <summary>The points are in world space; otherwise in the object's own space.</summary>
    [Authored]
    public bool IsInWorldSpace { get; set; } = true;

    internal override void Shift(Vector3 by)
    {
        for (var i = 0; IsInWorldSpace && i < Points.Count; i++)
        {
            Points[i] += by;
        }
    }

    protected override void GetPoints(List<Vector3> points)
    {
        foreach (var point in Points)
        {
            points.Add(IsInWorldSpace ? point : Transform.ToWorld(point));
        }
    }
}

/// <summary>A ribbon that an object leaves behind.</summary>
public sealed class TrailRenderer : RibbonRenderer
{
    private readonly List<(Vector3 Point, double Time)> _trail = [];

    /// <summary>Seconds until a spot of it has faded.</summary>
    [Authored]
    public float Lifetime { get; set; } = 1;

    [Authored]
    public bool IsEmitting { get; set; } = true;

    /// <summary>How far it moves before the trail gets a new point.</summary>
    [Authored]
    public float PointDistance { get; set; } = 0.1f;

    public bool IsEmpty => _trail.Count == 0;

    public void Clear() => _trail.Clear();

    internal override void Shift(Vector3 by)
    {
        for (var i = 0; i < _trail.Count; i++)
        {
            _trail[i] = (_trail[i].Point + by, _trail[i].Time);
        }
    }

    protected internal override void OnLateFrame()
    {
        while (_trail.Count > 0 && Clock.Now - _trail[0].Time > Lifetime)
        {
            _trail.RemoveAt(0);
        }
        if (IsEmitting && (_trail.Count == 0 || Vector3.Distance(_trail[^1].Point, Transform.Position) >= PointDistance))
        {
            _trail.Add((Transform.Position, Clock.Now));
        }
    }

    protected internal override void OnDisabled()
    {
        _trail.Clear();
        base.OnDisabled();
    }

    protected override void GetPoints(List<Vector3> points)
    {
        if (IsEmitting && _trail.Count > 0)
        {
            points.Add(Transform.Position);
        }
        // From the object back to where it has faded.
        for (var i = _trail.Count - 1; i >= 0; i--)
        {
            points.Add(_trail[i].Point);
        }
    }
}

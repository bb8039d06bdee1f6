using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.EditorTools;

/// <summary>Draws wire spheres around the important places of a thing, for people who build it. Only in development builds.</summary>
public sealed class DebugRings
{
    private const int Corners = 24;

    private readonly List<LineRenderer> _rings = [];

    public readonly record struct Ring(Vector3 Middle, float Radius, Color Color);

    /// <summary>In the parent's space, in place of those from before.</summary>
    public void Show(Transform parent, params ReadOnlySpan<Ring> rings)
    {
        if (!BuildInfo.IsDevelopmentBuild)
        {
            return;
        }
        while (_rings.Count < rings.Length)
        {
            var line = new SceneObject("DebugRing").AddComponent<LineRenderer>();
            line.Transform.SetParent(parent, keepWorldPose: false);
            (line.IsInWorldSpace, line.Width, line.CastsShadows) = (false, Curve.Constant(0.03f), false);
            line.SharedMaterials.Add(Resources.Load<Material>("Materials/Clay"));
            _rings.Add(line);
        }
        for (var i = 0; i < _rings.Count; i++)
        {
            _rings[i].SceneObject.SetActive(i < rings.Length);
            if (i < rings.Length)
            {
                _rings[i].Colors = new Gradient(new GradientKey(0, rings[i].Color));
                Draw(_rings[i].Points, rings[i]);
            }
        }
    }

    // One line, which ends where it began in each of the three planes.
    private static void Draw(List<Vector3> points, Ring ring)
    {
        points.Clear();
        foreach (var (right, up) in ((Vector3, Vector3)[])[(Vector3.Right, Vector3.Up), (Vector3.Right, Vector3.Forward), (Vector3.Forward, Vector3.Up)])
        {
            for (var i = 0; i <= Corners; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / Corners);
                points.Add(ring.Middle + (right * cos + up * sin) * ring.Radius);
            }
        }
    }
}

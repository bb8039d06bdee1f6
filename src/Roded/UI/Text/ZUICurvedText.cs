/*
 * Lays out a label as a straight line, then bends its mesh around a circle. Each frame sets the
 * width of the rectangle to the length of the permitted arc, so the ordinary layout breaks and
 * aligns the text within it. BuildMesh then turns each vertex's horizontal position into an angle
 * and its height into a distance from the centre.
 */
using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;

namespace Roded.UI;

/// <summary>A label that runs along a circle.</summary>
public class ZUICurvedText : ZUIText
{
    public float radius = 0.5f;

    /// <summary>How much of the circle it may take, in degrees.</summary>
    public float wrapAngle = 360;

    public float scaleFactor = 100;

    private float _radius = -1;
    private float _scaleFactor = -1;
    private float _circumference = -1;

    /// <summary>
    /// Recomputed only when radius or scale differs from the remembered values. The defaults give
    /// 0.5 * 6.283 * 100, about 314.
    /// </summary>
    public float Circumference
    {
        get
        {
            if (_radius != radius || _scaleFactor != scaleFactor)
            {
                (_radius, _scaleFactor) = (radius, scaleFactor);
                _circumference = radius * MathF.Tau * scaleFactor;
            }
            return _circumference;
        }
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // Half a circle of 314 gives a width of 157. The height is left alone.
        RectTransform.SizeDelta = new Vector2(Circumference * wrapAngle / 360, RectTransform.SizeDelta.Y);
    }

    protected override void BuildMesh(FlatMesh mesh)
    {
        base.BuildMesh(mesh);
        var distance = radius * scaleFactor;
        for (var i = 0; i < mesh.Vertices.Count; i++)
        {
            var vertex = mesh.Vertices[i];
            // A full circumference of x makes one full turn, and x = 0 is the top of the circle.
            var (sin, cos) = MathF.SinCos(vertex.Position.X / Circumference * MathF.Tau);
            // Subtracting the radius keeps the top of the circle at the label's origin. With a
            // distance of 50, the point (0, 0) stays there, and (78.5, 0), a quarter turn, lands
            // at (50, -50).
            vertex.Position = new Vector3(sin, cos, 0) * (vertex.Position.Y + distance) - new Vector3(0, distance, 0);
            mesh.Vertices[i] = vertex;
        }
    }
}

using System;
using System.Runtime.CompilerServices;
using Engine.Numbers;

namespace Tiles;

/// <summary>From one point of an outline to the next.</summary>
public class MeshEdge
{
    private const float Tolerance = 0.0001f;

    public Vector3 A;
    public Vector3 B;

    internal Vector3 Forward => (B - A) is { Length: >= 0.00001f } way ? way.Normalized : Vector3.Zero;

    public override bool Equals(object other) => other is MeshEdge edge && AreEqual(A, edge.A) && AreEqual(B, edge.B);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public bool IsSameDirectionAs(MeshEdge other) => AreEqual(Forward, other.Forward);

    /// <summary>Whether the other edge connects the same points in the opposite direction.</summary>
    internal bool IsReverseOf(MeshEdge other) => AreEqual(A, other.B) && AreEqual(B, other.A);

    internal static bool AreEqual(Vector3 a, Vector3 b)
        => MathF.Abs(a.X - b.X) <= Tolerance && MathF.Abs(a.Y - b.Y) <= Tolerance && MathF.Abs(a.Z - b.Z) <= Tolerance;
}

using System;
using Engine.Numbers;

namespace ContentTool.Sculpting;

internal enum ShapeKind
{
    Ball,
    Box,
    Disc,
    Capsule,
    Ring,
    Tube,
}

/// <summary>The materials that a surface can have.</summary>
internal enum Look
{
    Clay,
    Gloss,
    Glow,
}

/// <summary>One lump of clay: where it is, which colour, and how it joins the others.</summary>
internal sealed class SculptShape
{
    public ShapeKind Kind;
    public Vector3 Position;

    /// <summary>The far end of a capsule.</summary>
    public Vector3 End;

    /// <summary>The points through which a tube runs.</summary>
    public Vector3[] Points = [];

    /// <summary>Whether it lies on the surface of the clay instead of at its own depth, as a smile on a muzzle.</summary>
    public bool Hugs;

    public Quaternion Turn = Quaternion.Identity;

    /// <summary>Half sizes; for a capsule the radii of its ends, for a disc radius and half height, for a ring the two radii, for a tube its radius.</summary>
    public Vector3 Size;

    /// <summary>How round the edges of boxes and discs are.</summary>
    public float Round;

    public Color Color;

    /// <summary>How softly it melts into the clay before it in the list.</summary>
    public float Blend;

    public string Bone = "";
    public Look Look;

    /// <summary>Whether it takes clay away instead of adding it.</summary>
    public bool Cuts;

    /// <summary>Whether it only colours the clay inside it.</summary>
    public bool Paints;

    /// <summary>How far the edge of its paint fades; 0 for a sharp one.</summary>
    public float Fade;

    /// <summary>Whether it stays apart from the clay, with clean edges: eyes, buttons, tools.</summary>
    public bool IsApart;

    /// <summary>Shapes apart with the same name become one piece.</summary>
    public string Piece = "";

    private Quaternion _back;

    public void Prepare() => _back = Turn.Inverse;

    /// <summary>How far a point lies outside the shape; exact only near the surface.</summary>
    public float Distance(Vector3 point)
    {
        if (Kind == ShapeKind.Capsule)
        {
            var line = End - Position;
            var along = Maths.Clamp01(Vector3.Dot(point - Position, line) / MathF.Max(line.LengthSquared, 1e-9f));
            return Vector3.Distance(point, Position + line * along) - Maths.LerpUnclamped(Size.X, Size.Y, along);
        }
        if (Kind == ShapeKind.Tube)
        {
            var nearest = float.PositiveInfinity;
            for (var i = 1; i < Points.Length; i++)
            {
                var step = Points[i] - Points[i - 1];
                var ratio = Maths.Clamp01(Vector3.Dot(point - Points[i - 1], step) / MathF.Max(step.LengthSquared, 1e-9f));
                nearest = MathF.Min(nearest, Vector3.DistanceSquared(point, Points[i - 1] + step * ratio));
            }
            return MathF.Sqrt(nearest) - Size.X;
        }
        var p = _back * (point - Position);
        switch (Kind)
        {
            case ShapeKind.Ball:
                var near = new Vector3(p.X / Size.X, p.Y / Size.Y, p.Z / Size.Z);
                var steep = new Vector3(near.X / Size.X, near.Y / Size.Y, near.Z / Size.Z).Length;
                var length = near.Length;
                return steep < 1e-6f ? -MathF.Min(Size.X, MathF.Min(Size.Y, Size.Z)) : length * (length - 1) / steep;
            case ShapeKind.Box:
                var round = MathF.Min(Round, MathF.Min(Size.X, MathF.Min(Size.Y, Size.Z)));
                var q = new Vector3(MathF.Abs(p.X) - Size.X + round, MathF.Abs(p.Y) - Size.Y + round, MathF.Abs(p.Z) - Size.Z + round);
                return Vector3.Max(q, Vector3.Zero).Length + MathF.Min(MathF.Max(q.X, MathF.Max(q.Y, q.Z)), 0) - round;
            case ShapeKind.Disc:
                var edge = MathF.Min(Round, MathF.Min(Size.X, Size.Y));
                var d = new Vector2(MathF.Sqrt(p.X * p.X + p.Z * p.Z) - Size.X + edge, MathF.Abs(p.Y) - Size.Y + edge);
                return MathF.Min(MathF.Max(d.X, d.Y), 0) + Vector2.Max(d, Vector2.Zero).Length - edge;
            default:
                var around = MathF.Sqrt(p.X * p.X + p.Z * p.Z) - Size.X;
                return MathF.Sqrt(around * around + p.Y * p.Y) - Size.Y;
        }
    }

    public Bounds GetBounds()
    {
        if (Kind == ShapeKind.Capsule)
        {
            var bounds = Bounds.FromCorners(Vector3.Min(Position, End), Vector3.Max(Position, End));
            bounds.Expand(2 * MathF.Max(Size.X, Size.Y));
            return bounds;
        }
        if (Kind == ShapeKind.Tube)
        {
            var bounds = new Bounds(Points[0], Vector3.Zero);
            foreach (var point in Points)
            {
                bounds.Encapsulate(point);
            }
            bounds.Expand(2 * Size.X);
            return bounds;
        }
        var half = Kind switch
        {
            ShapeKind.Disc => new Vector3(Size.X, Size.Y, Size.X),
            ShapeKind.Ring => new Vector3(Size.X + Size.Y, Size.Y, Size.X + Size.Y),
            _ => Size,
        };
        return new Bounds(Vector3.Zero, half * 2).Transformed(Matrix.Place(Position, Turn, Vector3.One));
    }

    /// <summary>The same shape on the other side of its part. A shape on a right-hand bone goes to the left-hand one.</summary>
    public SculptShape Mirrored(Vector3 middle, Quaternion turn)
    {
        var back = turn.Inverse;
        Vector3 Across(Vector3 point)
        {
            var own = back * (point - middle);
            return middle + turn * new Vector3(-own.X, own.Y, own.Z);
        }
        var copy = (SculptShape)MemberwiseClone();
        copy.Position = Across(Position);
        copy.End = Across(End);
        copy.Points = Array.ConvertAll(Points, Across);
        var facing = back * Turn;
        copy.Turn = turn * new Quaternion(facing.X, -facing.Y, -facing.Z, facing.W);
        copy.Bone = OtherSide(Bone);
        copy.Piece = Piece.Length > 0 ? Piece + "'" : "";
        return copy;
    }

    public static string OtherSide(string bone) => bone.EndsWith('R') ? bone[..^1] + "L" : bone;
}

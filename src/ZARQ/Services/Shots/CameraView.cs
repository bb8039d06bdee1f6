using System;
using Engine.Drawing;
using Engine.Numbers;

namespace ZARQ.Shots;

/// <summary>Where things stand in the picture of a camera, now or once it has come to a pose.</summary>
public readonly struct CameraView
{
    // In parts of the picture: a thing that reaches so far beyond the edge counts as cut off.
    private const float Edge = 0.02f;

    // In metres: nothing nearer is drawn.
    private const float Nearest = 0.1f;

    private readonly Quaternion _toLocal;

    // Half of the picture's width and height, a metre before the eye.
    private readonly Vector2 _half;

    public CameraView(in CameraPose pose, float aspect)
    {
        (Eye, Rotation, _toLocal) = (pose.Position, pose.Rotation, pose.Rotation.Inverse);
        var height = MathF.Tan(pose.FieldOfView * Maths.RadiansPerDegree / 2);
        _half = new Vector2(height * aspect, height);
    }

    public Vector3 Eye { get; }

    public Quaternion Rotation { get; }

    /// <summary>In metres before the eye.</summary>
    public float DepthOf(Vector3 place) => (_toLocal * (place - Eye)).Z;

    /// <summary>How many metres to the right for each metre ahead, at a place between the left (0) and the right side (1) of the picture.</summary>
    public float LeanTo(float x) => (x * 2 - 1) * _half.X;

    /// <summary>Finds what lies in the picture up to so many metres before the eye: a box around it.</summary>
    public (Vector3 Middle, Vector3 HalfSize) FindBox(float reach) => (Eye + Rotation * Vector3.Forward * (reach / 2), new Vector3(_half.X * reach, _half.Y * reach, reach / 2));

    /// <summary>False when the whole box is behind the eye.</summary>
    public bool TryFind(in Bounds box, out SeenPlace seen)
    {
        Vector2 min = new(float.PositiveInfinity, float.PositiveInfinity), max = -min;
        var (begins, isBehind) = (float.PositiveInfinity, false);
        for (var corner = 0; corner < 8; corner++)
        {
            var local = _toLocal * (box.Corner(corner) - Eye);
            begins = MathF.Min(begins, local.Z);
            if (local.Z < Nearest)
            {
                isBehind = true;
                continue;
            }
            var place = new Vector2(0.5f + local.X / (2 * _half.X * local.Z), 0.5f + local.Y / (2 * _half.Y * local.Z));
            (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
        }
        var isSeen = min.X <= max.X;
        seen = isSeen ? new SeenPlace(Rect.FromCorners(min, max), begins, isBehind || min.X < -Edge || min.Y < -Edge || max.X > 1 + Edge || max.Y > 1 + Edge) : default;
        return isSeen;
    }
}

/// <param name="Area">From 0 to 1, from the bottom left of the picture.</param>
/// <param name="Begins">In metres before the eye.</param>
/// <param name="IsCut">Whether the edge of the picture cuts the thing off.</param>
public readonly record struct SeenPlace(Rect Area, float Begins, bool IsCut)
{
    private static readonly Rect s_picture = new(0, 0, 1, 1);

    /// <summary>The part of the picture that the thing fills.</summary>
    public float Filled => SizeOf(Area.Shared(s_picture));

    /// <summary>The part of the thing that lies behind another.</summary>
    public float CoveredBy(in SeenPlace other) => SizeOf(Area.Shared(other.Area)) / MathF.Max(SizeOf(Area), 1e-6f);

    private static float SizeOf(Rect area) => area.Width * area.Height;
}

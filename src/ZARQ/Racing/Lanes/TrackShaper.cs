using System;
using System.Collections.Generic;
using Engine.Numbers;
using Roded.Gameplay.Tracks;
using Roded.Mathematics;

namespace ZARQ.Racing;

/// <summary>Makes a smooth way of the rows that content writes. It begins at the origin, looks north, and leans into its bends.</summary>
public sealed class TrackShaper
{
    // A curve of four points comes near enough to a circle for no more than a quarter of it.
    private const float MostDegrees = 45;
    private const int LeansPerBend = 4;

    private readonly List<(float Distance, Vector3 Up)> _ups = [(0, Vector3.Up)];
    private readonly float _steepest;
    private float _yaw;

    /// <param name="steepest">The steepest lean in a bend, in degrees.</param>
    public TrackShaper(IEnumerable<TrackStretch> way, float steepest = 26)
    {
        _steepest = steepest;
        foreach (var stretch in way)
        {
            Lay(stretch);
        }
    }

    /// <summary>For a path: a place, two handles, a place, and so on.</summary>
    public List<Vector3> Points { get; } = [Vector3.Zero];

    public float Length { get; private set; }

    public Vector3 End => Points[^1];

    /// <summary>The direction of the track at its end.</summary>
    public Quaternion EndRotation => Quaternion.FromEuler(0, _yaw, 0);

    private Vector3 Ahead => EndRotation * Vector3.Forward;

    private Vector3 Aside => EndRotation * Vector3.Right;

    /// <summary>The lean of the track at several distances.</summary>
    public IEnumerable<NormalData> GetNormals()
    {
        foreach (var (distance, up) in _ups)
        {
            yield return new NormalData(distance, Quaternion.FromTo(Vector3.Up, up).Euler) { Ratio = distance / Length };
        }
    }

    private void Lay(TrackStretch stretch)
    {
        switch (stretch.Does)
        {
            case "ahead":
                // Leaves and arrives softly, also where it rises.
                var handle = Ahead * stretch.A * 0.42f;
                var end = End + Ahead * stretch.A + Vector3.Up * stretch.B + Aside * stretch.C;
                Add(End + handle, end - handle, end, 1, static _ => Vector3.Up);
                break;
            case "left":
                Bend(-stretch.A, stretch.B, stretch.C);
                break;
            case "right":
                Bend(stretch.A, stretch.B, stretch.C);
                break;
            case "loop":
                Loop(stretch.A, stretch.B);
                break;
            default:
                throw new FormatException($"A track can't go \"{stretch.Does}\", only ahead, left, right or through a loop.");
        }
    }

    private void Bend(float angle, float radius, float rise)
    {
        var count = Math.Max((int)MathF.Ceiling(MathF.Abs(angle) / MostDegrees), 1);
        var (part, risePart, side) = (angle / count, rise / count, MathF.Sign(angle));
        var handle = HandleOf(radius, MathF.Abs(part));
        var steepest = Math.Clamp(260 / radius, 0, _steepest) * side;
        for (var i = 0; i < count; i++)
        {
            var (from, yaw, first) = (End, _yaw, i);
            var middle = from + Aside * radius * side;
            // The track rises evenly; only the start and the end of the bend are level.
            var leaving = from + Ahead * handle + Vector3.Up * (i == 0 ? 0 : risePart / 3);
            _yaw += part;
            var to = middle - Aside * radius * side + Vector3.Up * risePart;
            Add(leaving, to - Ahead * handle - Vector3.Up * (i == count - 1 ? 0 : risePart / 3), to, LeansPerBend, t =>
            {
                var whole = (first + t) / count;
                var lean = steepest * Maths.SmoothStep(0, 1, Math.Min(whole, 1 - whole) * Math.Max(count, 3));
                return Quaternion.AngleAxis(-lean, Quaternion.FromEuler(0, yaw + part * t, 0) * Vector3.Forward) * Vector3.Up;
            });
        }
    }

    private void Loop(float radius, float aside)
    {
        const int Quarters = 4;
        var (ahead, side, start, handle) = (Ahead, Aside, End, HandleOf(radius, 360f / Quarters));
        for (var i = 0; i < Quarters; i++)
        {
            var (from, to) = (i * 360f / Quarters, (i + 1) * 360f / Quarters);
            Add(Place(from) + Way(from), Place(to) - Way(to), Place(to), LeansPerBend, t => Up(from + t * (to - from)));
        }

        // Out of the ground and back to it, beside where it began.
        Vector3 Place(float angle)
            => start + ahead * MathF.Sin(angle * Maths.RadiansPerDegree) * radius + Vector3.Up * (1 - MathF.Cos(angle * Maths.RadiansPerDegree)) * radius + side * (aside * Maths.SmoothStep(0, 1, angle / 360));
        Vector3 Way(float angle) => (ahead * MathF.Cos(angle * Maths.RadiansPerDegree) + Vector3.Up * MathF.Sin(angle * Maths.RadiansPerDegree)) * handle;
        Vector3 Up(float angle) => Vector3.Up * MathF.Cos(angle * Maths.RadiansPerDegree) - ahead * MathF.Sin(angle * Maths.RadiansPerDegree);
    }

    private static float HandleOf(float radius, float degrees) => radius * 4 / 3 * MathF.Tan(degrees * Maths.RadiansPerDegree / 4);

    private void Add(Vector3 leaving, Vector3 arriving, Vector3 to, int leans, Func<float, Vector3> up)
    {
        const int Samples = 32;
        var from = End;
        var (length, previous) = (0f, from);
        for (var i = 1; i <= Samples; i++)
        {
            var next = Bezier.Cubic(i / (float)Samples, from, leaving, arriving, to);
            length += Vector3.Distance(previous, next);
            previous = next;
        }
        for (var i = 1; i <= leans; i++)
        {
            _ups.Add((Length + length * i / leans, up(i / (float)leans)));
        }
        Length += length;
        Points.AddRange([leaving, arriving, to]);
    }
}

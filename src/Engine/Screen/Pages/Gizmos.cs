/*
 * Collects lines and four-cornered faces that developer pages ask for and turns them into one
 * batch of triangles for the picture. Gui.Run calls Begin before the pages, which empties the
 * lists, and End after them, which builds the batch for the main camera and registers the source.
 * In between, the Draw methods only append to s_lines and s_faces. Color and Matrix are shared
 * static state reset once a frame, so what one page sets still holds for the next page.
 */
using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Screen.Pages;

/// <summary>A line in the world.</summary>
public readonly record struct GizmoLine(Vector3 From, Vector3 To, Color Color);

/// <summary>
/// Draws lines and boxes in the world for people who build it. Call the methods inside <see cref="DeveloperPage.OnGui"/>;
/// each line stays for one frame.
/// </summary>
public static class Gizmos
{
    /// <summary>
    /// A wire circle takes all 24 steps of 15 degrees. DrawSphere takes a quarter as rows and half
    /// as columns, 6 by 12 steps of 30 degrees, so the number has to stay divisible by 4.
    /// </summary>
    private const int CornersOfCircle = 24;

    // Of the distance, so that near and far lines are alike.
    private const float LineWidth = 0.0025f;

    private static readonly List<GizmoLine> s_lines = [];
    private static readonly List<(Vector3 A, Vector3 B, Vector3 C, Vector3 D, Color Color)> s_faces = [];
    private static readonly Source s_source = new();

    public static Color Color { get; set; } = Color.White;

    /// <summary>The space in which places are given.</summary>
    public static Matrix Matrix { get; set; } = Matrix.Identity;

    /// <summary>The lines of this frame.</summary>
    public static IReadOnlyList<GizmoLine> Lines => s_lines;

    /// <summary>How many surfaces there are in this frame.</summary>
    public static int FaceCount => s_faces.Count;

    /// <summary>
    /// Matrix and Color are applied here, at the call, so changing them later leaves earlier lines
    /// as they were.
    /// </summary>
    public static void DrawLine(Vector3 from, Vector3 to) => s_lines.Add(new GizmoLine(Matrix.Point(from), Matrix.Point(to), Color));

    /// <summary>
    /// Each edge belongs to two sides and is drawn by both, so a box adds 24 lines to Lines, not
    /// 12.
    /// </summary>
    public static void DrawWireCube(Vector3 center, Vector3 size) => EachSide(center, size, static (a, b, c, d) =>
    {
        DrawLine(a, b);
        DrawLine(b, c);
        DrawLine(c, d);
        DrawLine(d, a);
    });

    public static void DrawCube(Vector3 center, Vector3 size) => EachSide(center, size, AddFace);

    public static void DrawWireSphere(Vector3 center, float radius)
    {
        foreach (var (right, up) in (ReadOnlySpan<(Vector3, Vector3)>)[(Vector3.Right, Vector3.Up), (Vector3.Right, Vector3.Forward), (Vector3.Forward, Vector3.Up)])
        {
            for (var i = 0; i < CornersOfCircle; i++)
            {
                // The last step ends at corner 24, a full turn, which closes the circle at corner
                // 0.
                DrawLine(center + OnCircle(i), center + OnCircle(i + 1));
            }

            Vector3 OnCircle(int corner)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * corner / CornersOfCircle);
                return (right * cos + up * sin) * radius;
            }
        }
    }

    public static void DrawSphere(Vector3 center, float radius)
    {
        const int Rows = CornersOfCircle / 4;
        for (var row = 0; row < Rows; row++)
        {
            for (var i = 0; i < CornersOfCircle / 2; i++)
            {
                // In the first and last row two of the four corners meet at a pole, so these faces
                // are really triangles.
                AddFace(At(row, i), At(row, i + 1), At(row + 1, i + 1), At(row + 1, i));
            }
        }

        Vector3 At(int row, int corner)
        {
            // Row 0 is at -90 degrees, where y is -1 and ring is 0; row 3 is the equator with ring
            // 1, and row 6 the upper pole. The angle around uses twice the corner, so that 12
            // columns make a full turn.
            var ((y, ring), (z, x)) = (MathF.SinCos(MathF.PI * ((float)row / Rows - 0.5f)), MathF.SinCos(MathF.Tau * 2 * corner / CornersOfCircle));
            return center + new Vector3(x * ring, y, z * ring) * radius;
        }
    }

    internal static void Begin()
    {
        s_lines.Clear();
        s_faces.Clear();
        (Color, Matrix) = (Color.White, Matrix.Identity);
        // Taken out in each frame, so a frame without gizmos, pages or a camera shows nothing old,
        // and End can't add the source twice.
        Picture.FlatSources.Remove(s_source);
    }

    internal static void End()
    {
        if (s_lines.Count + s_faces.Count > 0 && Picture.MainCamera is { } camera)
        {
            // Runs after the pages, because the strips for the lines need the finished lists and
            // the position of the eye.
            s_source.Take(camera);
            Picture.FlatSources.Add(s_source);
        }
    }

    private static void AddFace(Vector3 a, Vector3 b, Vector3 c, Vector3 d) => s_faces.Add((Matrix.Point(a), Matrix.Point(b), Matrix.Point(c), Matrix.Point(d), Color));

    private static void EachSide(Vector3 center, Vector3 size, Action<Vector3, Vector3, Vector3, Vector3> draw)
    {
        var (x, y, z) = (Vector3.Right * (size.X / 2), Vector3.Up * (size.Y / 2), Vector3.Forward * (size.Z / 2));
        // Each entry is the way out to one side, followed by the two half edges that span it.
        foreach (var (outside, right, up) in (ReadOnlySpan<(Vector3, Vector3, Vector3)>)[(x, y, z), (-x, y, z), (y, x, z), (-y, x, z), (z, x, y), (-z, x, y)])
        {
            var middle = center + outside;
            // The corners go around the side, so that neighbours in the list share an edge;
            // DrawWireCube would draw diagonals otherwise.
            draw(middle - right - up, middle + right - up, middle + right + up, middle - right + up);
        }
    }

    private sealed class Source : IFlatSource
    {
        private readonly FlatBatch _batch = new();
        private readonly FlatBatch[] _batches;

        public Source() => _batches = [_batch];

        public Camera? Camera { get; private set; }

        public float Order => 1e5f;

        /// <summary>
        /// The points were already moved by Gizmos.Matrix when they were recorded.
        /// </summary>
        public Matrix World => Matrix.Identity;

        public IReadOnlyList<FlatBatch> Batches => _batches;

        public void Take(Camera camera)
        {
            Camera = camera;
            _batch.Vertices.Clear();
            _batch.Indices.Clear();
            foreach (var (a, b, c, d, color) in s_faces)
            {
                Add(a, b, c, d, color);
            }
            var eye = camera.Transform.Position;
            foreach (var (from, to, color) in s_lines)
            {
                // At right angles to both the line and the view, so that the flat strip turns its
                // broad side to the eye.
                var aside = Vector3.Cross(to - from, eye - from).Normalized;
                // The width goes to both sides and is found for each end alone: an end 10 units
                // away gets 0.025 each way, 0.05 in all.
                Vector3 near = aside * (LineWidth * Vector3.Distance(eye, from)), far = aside * (LineWidth * Vector3.Distance(eye, to));
                Add(from - near, from + near, to + far, to - far, color);
            }
        }

        private void Add(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Color32 color)
        {
            var first = _batch.Vertices.Count;
            foreach (var corner in (ReadOnlySpan<Vector3>)[a, b, c, d])
            {
                _batch.Vertices.Add(new FlatVertex { Position = corner, Color = color });
            }
            // Two triangles that share the diagonal from a to c; with first at 4 they are 4, 5, 6
            // and 4, 6, 7.
            _batch.Indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
    }
}

/*
 * Turns the heights of a landscape into grids of triangles. MakeGround samples all heights once
 * into one shared array, from which MakeChunk cuts meshes of limited size, while MakeWater makes a
 * single flat mesh that carries the depth below it as a colour. Both take their triangles from
 * Weave, so corners must be stored row by row. Sampling runs in parallel, with each row writing
 * only its own elements, so HeightAt must bear being called from several threads.
 */
using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Physics;

namespace Engine.Land;

/// <summary>Makes the meshes of a landscape's ground and water. Works on any thread.</summary>
internal static class LandMesher
{
    /// <summary>
    /// The most cells along one side of a chunk, which gives up to 51 x 51 corners and 5000
    /// triangles.
    /// </summary>
    private const int ChunkCells = 50;

    // Deep water beyond the ground reaches to where the haze hides everything.
    private const float Horizon = 700;

    /// <summary>In pieces, so that those out of sight need not be drawn.</summary>
    public static Mesh[] MakeGround(Landscape land)
    {
        // Rounded up, so the ground may reach past the size by less than a cell but doesn't fall
        // short: 101 with cells of 2 gives 51 columns.
        var columns = (int)MathF.Ceiling(land.Size.X / land.Cell);
        var rows = (int)MathF.Ceiling(land.Size.Y / land.Cell);
        // One more on each side, to know how steep it is at the edge.
        var heights = new float[(columns + 3) * (rows + 3)];
        Parallel.For(0, rows + 3, Landscape.Shared, row =>
        {
            for (var column = 0; column < columns + 3; column++)
            {
                // Shifted by one, so that element 0 of a row is the place one cell before the
                // edge.
                heights[row * (columns + 3) + column] = land.HeightAt(PlaceOf(land, column - 1, row - 1));
            }
        });
        var chunks = new List<Mesh>();
        for (var row = 0; row < rows; row += ChunkCells)
        {
            for (var column = 0; column < columns; column += ChunkCells)
            {
                // The ends are points that belong to both neighbours: 120 columns give 0 to 50, 50
                // to 100 and 100 to 120. Without the shared points there would be gaps between the
                // chunks.
                chunks.Add(MakeChunk(land, heights, columns + 3, (column, row, Math.Min(column + ChunkCells, columns), Math.Min(row + ChunkCells, rows))));
            }
        }
        return [.. chunks];
    }

    public static Mesh MakeWater(Landscape land)
    {
        const float cell = 3;
        // Rings of points added round a whole landscape; a piece of one ends at its own edge.
        var around = land.IsPiece ? 0 : 2;
        // A size of 100 gives 33 + 1 points, and 38 with two rings on each side.
        int width = (int)(land.Size.X / cell) + 1 + 2 * around, depth = (int)(land.Size.Y / cell) + 1 + 2 * around;
        Vector3[] vertices = new Vector3[width * depth], normals = new Vector3[width * depth];
        var colors = new Color32[width * depth];
        Parallel.For(0, depth, Landscape.Shared, row =>
        {
            for (var column = 0; column < width; column++)
            {
                var place = new Vector2(column - around, row - around) * cell + land.Corner;
                // No ground is left there, and the outermost ring is drawn out to the horizon.
                var isOutside = around > 0 && (column < around || row < around || column >= width - around || row >= depth - around);
                // Below 0 where the ground stands above the water.
                var depthHere = land.WaterLevel - land.HeightAt(place);
                var i = row * width + column;
                // Only the outermost ring is moved, the inner one stays a cell or so beyond the
                // land. The cells between them are thus stretched very long, which a flat surface
                // allows.
                vertices[i] = land.IsPiece ? new Vector3(place.X, land.WaterLevel, place.Y) : new Vector3(Stretch(place.X, column, width), land.WaterLevel, Stretch(place.Y, row, depth));
                normals[i] = Vector3.Up;
                // Red tells how shallow it is: full at the shore and on dry ground, half at a
                // depth of 1.1, none from 2.2 on and outside the land.
                colors[i] = new Color(isOutside ? 0 : Maths.Clamp01(1 - depthHere / 2.2f), 0, 0);
            }
        });
        // Triangles of water that lie wholly under high ground are left out.
        var triangles = new List<int>();
        var woven = Weave(width, depth);
        for (var i = 0; i < woven.Length; i += 3)
        {
            // One corner with less than full red is enough to keep a triangle, so the water runs
            // on a little under the shore and leaves no gap. The corners of dropped triangles stay
            // in the mesh, as the numbers of the others count on them.
            if (colors[woven[i]].R < 255 || colors[woven[i + 1]].R < 255 || colors[woven[i + 2]].R < 255)
            {
                triangles.AddRange(woven.AsSpan(i, 3));
            }
        }
        return Lasting.Watch(new Mesh { Name = "Water", Vertices = vertices, Normals = normals, Colors = colors, Triangles = [[.. triangles]] });
    }

    /// <summary>
    /// Also used with -1 and with one past the last point, for the margin of the heights.
    /// </summary>
    private static Vector2 PlaceOf(Landscape land, int column, int row) => new Vector2(column, row) * land.Cell + land.Corner;

    /// <summary>
    /// The stride is the length of a row in the shared heights, margin included, not that of the
    /// chunk.
    /// </summary>
    private static Mesh MakeChunk(Landscape land, float[] heights, int stride, (int Left, int Back, int Right, int Front) part)
    {
        int width = part.Right - part.Left + 1, depth = part.Front - part.Back + 1;
        Vector3[] vertices = new Vector3[width * depth], normals = new Vector3[width * depth];
        var places = new Vector4[width * depth];
        for (var row = 0; row < depth; row++)
        {
            for (var column = 0; column < width; column++)
            {
                // One index into the chunk, one into all heights, where the margin adds 1 both
                // ways: the first column of a chunk that starts at 50 is element 51 of its row.
                var (i, at) = (row * width + column, (row + part.Back + 1) * stride + column + part.Left + 1);
                var place = PlaceOf(land, column + part.Left, row + part.Back);
                vertices[i] = new Vector3(place.X, heights[at], place.Y);
                // The slope comes from the neighbours on both sides, two cells apart. Ground that
                // rises by one cell's width per cell towards +X gives (-2, 2, 0) times the cell,
                // which leans back by 45 degrees. As the neighbours come from the shared heights,
                // chunks have equal normals where they meet and no seam shows in the light.
                normals[i] = new Vector3(heights[at - 1] - heights[at + 1], 2 * land.Cell, heights[at - stride] - heights[at + stride]).Normalized;
                // The place as a share of the land's size, counted from its corner, so that it
                // runs on from chunk to chunk.
                places[i] = new Vector4((place.X - land.Corner.X) / land.Size.X, (place.Y - land.Corner.Y) / land.Size.Y, 0, 0);
            }
        }
        var mesh = new Mesh { Name = "Ground", Vertices = vertices, Normals = normals, Triangles = [Weave(width, depth)] };
        mesh.SetTexCoords(0, places);
        // Made here, as walking on the ground needs it.
        TriangleTree.Of(mesh);
        return Lasting.Watch(mesh);
    }

    // Two triangles for each cell of a grid of points, seen from above.
    private static int[] Weave(int width, int depth)
    {
        // Six corner numbers for each cell: 3 x 2 points make 2 cells and 12 numbers.
        var triangles = new int[(width - 1) * (depth - 1) * 6];
        var corner = 0;
        for (var row = 0; row < depth - 1; row++)
        {
            for (var column = 0; column < width - 1; column++)
            {
                var a = row * width + column;
                // In a grid 51 wide, the first cell gives 0, 51, 52 and 0, 52, 1. Both triangles
                // turn the same way; another order would make them face down.
                foreach (var step in (ReadOnlySpan<int>)[0, width, width + 1, 0, width + 1, 1])
                {
                    triangles[corner++] = a + step;
                }
            }
        }
        return triangles;
    }

    /// <summary>
    /// Sends the first and last points of a row or column to the horizon, measured from the origin
    /// of the world and not from the land's corner.
    /// </summary>
    private static float Stretch(float place, int index, int count) => index == 0 ? -Horizon : index == count - 1 ? Horizon : place;
}

/*
 * Builds small sculpts from JSON text and measures the meshes that come out. Make takes the text
 * through SculptFile.Read and SculptMesher.Make; the tests then look at the mesh itself, or hand
 * it to a MeshSimplifier and look at what is left. No stored mesh is compared: the helpers count
 * gaps, add up areas by colour and measure the distance from the ideal shape. DistanceTo and the
 * colours asked for repeat numbers from Toy, so they have to change together.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using ContentTool.Sculpting;
using Engine.Assets;
using Engine.Numbers;

namespace Tools.Tests.Sculpting;

public sealed class SculptTests
{
    // Melted and painted clay, a rod that ends in it, and a button on it.
    private const string Toy = """
        {
          "cell": 0.06,
          "shapes": [
            { "ball": [0, 0, 0], "size": [0.5, 0.5, 0.5], "color": "#ffffff" },
            { "box": [0, 0.3, 0], "size": [1, 0.2, 1], "round": 0.01, "color": "#ff0000", "paint": true },
            { "box": [0.4, 0, 0], "size": [0.25, 1, 1], "round": 0.01, "color": "#0000ff", "paint": true },
            { "capsule": [[0, 0.4, 0], [0, 1.5, 0]], "radius": 0.05, "color": "#00ff00", "apart": true },
            { "ball": [0, 0, -0.5], "size": [0.02, 0.02, 0.02], "color": "#ffff00", "look": "Gloss" }
          ]
        }
        """;

    /// <summary>
    /// The reader gets this text for whatever path it asks for, so no file on disk is needed.
    /// </summary>
    private static MeshPart Make(string text)
        => SculptMesher.Make(SculptFile.Read("Toy", path => new AssetFile(path, path, Encoding.UTF8.GetBytes(text))));

    // Edges with a triangle on one side only. Vertices of different colours may share a place.
    private static int CountGaps(MeshPart mesh)
    {
        // Edges keep their direction. In a closed mesh the neighbouring triangle runs along a
        // shared edge the other way, so an edge whose reverse is missing borders a hole.
        var edges = new HashSet<(string, string)>();
        string Place(int corner) => $"{mesh.Vertices[mesh.Triangles[corner]] * 1000}";
        for (var i = 0; i < mesh.Triangles.Count; i++)
        {
            // The third corner leads back to the first: corners 3, 4 and 5 give the edges 3-4, 4-5
            // and 5-3.
            edges.Add((Place(i), Place(i % 3 == 2 ? i - 2 : i + 1)));
        }
        return edges.Count(edge => !edges.Contains((edge.Item2, edge.Item1)));
    }

    /// <summary>
    /// Half the length of the cross product of two sides is the area of a triangle. The colour of
    /// its first corner decides for the whole triangle, and a colour that isn't there gives 0.
    /// </summary>
    private static float AreaOf(MeshPart mesh, Color32 color)
        => Enumerable.Range(0, mesh.Triangles.Count / 3).Select(i => mesh.Triangles.Slice(i * 3, 3)).Where(corners => mesh.Colors[corners[0]].Equals(color))
            .Sum(corners => Vector3.Cross(mesh.Vertices[corners[1]] - mesh.Vertices[corners[0]], mesh.Vertices[corners[2]] - mesh.Vertices[corners[0]]).Length / 2);

    /// <summary>
    /// Takes the nearer of two surfaces: the ball of radius 0.5, and the rod of radius 0.05 around
    /// the line from 0.4 to 1.5. Clamping Y gives the rod round ends: (0, 1.55, 0) is 0.05 from (0,
    /// 1.5, 0), so it lies on the surface. The boxes are left out because they only paint.
    /// </summary>
    private static float DistanceTo(Vector3 point)
        => MathF.Min(MathF.Abs(point.Length - 0.5f), MathF.Abs(Vector3.Distance(point, new Vector3(0, Math.Clamp(point.Y, 0.4f, 1.5f))) - 0.05f));

    [Fact]
    public void With_fewer_triangles_a_sculpt_keeps_its_shape_and_colours()
    {
        var whole = Make(Toy);
        var simplifier = new MeshSimplifier(whole);
        // One simplifier is taken further down in each round, so the counts must fall. The
        // tolerance grows with them: at 100 triangles a vertex may lie 0.06 off, and an area may
        // differ by 4 × 0.06 = 24 percent.
        foreach (var (count, error) in new[] { (1000, 0.015f), (300, 0.025f), (100, 0.06f) })
        {
            simplifier.Reduce(count);
            var mesh = simplifier.ToPart();
            Assert.InRange(mesh.Triangles.Count / 3, count / 2, count);
            Assert.Equal(0, CountGaps(mesh));
            // DistanceTo knows nothing of the glossy button, so only vertices of clay are
            // measured.
            Assert.All(mesh.Vertices.Where((_, i) => mesh.Looks[i] == Look.Clay), vertex => Assert.InRange(DistanceTo(vertex), 0, error));
            foreach (var color in new Color32[] { Color.White, Color.Red, Color.Blue })
            {
                Assert.InRange(AreaOf(mesh, color) / AreaOf(whole, color), 1 - error * 4, 1 + error * 4);
            }
        }
        simplifier.Reduce(60);
        // The part that can't be seen from afar is gone, and the tall one is still there.
        Assert.Equal(0, AreaOf(simplifier.ToPart(), new Color32(255, 255, 0)));
        // The side of the rod outside the ball measures about 2π × 0.05 × 1 = 0.31, so roughly a
        // third of it has to be left.
        Assert.True(AreaOf(simplifier.ToPart(), new Color32(0, 255, 0)) > 0.1f);
    }

    [Fact]
    public void Of_a_sculpt_in_one_piece_something_is_always_left()
    {
        // Winds 26 small balls around the big one, from height 0.96 down to -0.96. Each text
        // begins with a comma, so that they can be joined behind the first shape, and the
        // invariant format keeps decimal commas out of the JSON.
        var spikes = Enumerable.Range(0, 26).Select(static i =>
        {
            var (height, angle) = (1 - (i + 0.5f) / 13, i * 2.4f);
            var width = MathF.Sqrt(1 - height * height);
            return FormattableString.Invariant(
                $$""", { "ball": [{{0.44f * width * MathF.Cos(angle)}}, {{0.44f * height}}, {{0.44f * width * MathF.Sin(angle)}}], "size": [0.12, 0.12, 0.12], "blend": 0.03 }""");
        });
        var simplifier = new MeshSimplifier(Make($$"""{ "cell": 0.05, "shapes": [{ "ball": [0, 0, 0], "size": [0.4, 0.4, 0.4] }{{string.Concat(spikes)}}] }"""));
        simplifier.Reduce(20);
        // The simplifier may stop well above the 20 triangles asked for, but it may not remove the
        // only piece there is.
        Assert.InRange(simplifier.TriangleCount, 1, 2000);
    }

    [Fact]
    public void Where_two_bones_meet_the_clay_follows_both()
    {
        var mesh = Make("""
            {
              "cell": 0.05,
              "bones": { "Hips": { "at": [0, 0, 0] }, "Chest": { "at": [0, 0.5, 0], "parent": "Hips" }, "Head": { "at": [0, 1, 0], "parent": "Chest" } },
              "shapes": [
                { "capsule": [[0, 0, 0], [0, 0.5, 0]], "radius": 0.1, "bone": "Hips" },
                { "capsule": [[0, 0.5, 0], [0, 1, 0]], "radius": 0.1, "bone": "Chest" },
                { "capsule": [[0, 1, 0], [0, 1.5, 0]], "radius": 0.1, "bone": "Head" }
              ]
            }
            """);
        // A bone may stand in any of the four slots of a vertex, so its share is the sum over
        // those that name it.
        float Share(int vertex, int bone)
        {
            var w = mesh.Weights[vertex];
            return (w.Bone0 == bone ? w.Weight0 : 0) + (w.Bone1 == bone ? w.Weight1 : 0) + (w.Bone2 == bone ? w.Weight2 : 0) + (w.Bone3 == bone ? w.Weight3 : 0);
        }
        // Bones are counted in the order of the text: Hips 0, Chest 1, Head 2. Each row names a
        // joint's height and the two bones that meet there.
        foreach (var (height, lower, upper) in new[] { (0.5f, 0, 1), (1, 1, 2) })
        {
            var joint = Enumerable.Range(0, mesh.Vertices.Count).Where(i => MathF.Abs(mesh.Vertices[i].Y - height) < 0.03f).ToList();
            // Assert.All passes on an empty list, so this makes sure that there are vertices to
            // judge.
            Assert.NotEmpty(joint);
            Assert.All(joint, vertex => Assert.InRange(Share(vertex, lower), 0.35f, 0.65f));
            Assert.All(joint, vertex => Assert.Equal(1, Share(vertex, lower) + Share(vertex, upper), 3));
        }
        Assert.All(Enumerable.Range(0, mesh.Vertices.Count).Where(i => mesh.Vertices[i].Y > 1.3f), vertex => Assert.Equal(1, Share(vertex, 2), 3));
    }
}

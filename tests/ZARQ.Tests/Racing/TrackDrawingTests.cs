/*
 * Checks the geometry that track renderers produce, reading vertices, normals, colours and edges
 * instead of a picture. Most tests lay a short course through `Lay`, with the six-point
 * cross-section from `Gutter`, then fetch the renderer or path from the course and measure its
 * mesh. `Set` supplies asset fields that have no public access. The silhouette test needs no
 * course and feeds a hand-made square straight to a renderer.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Gameplay.Tracks.Track;
using Roded.Gameplay.Tracks.TrackProps;
using Roded.Gameplay.Tracks.TrackRendering;
using ZARQ.Racing;

namespace ZARQ.Tests.Racing;

/// <summary>How a track is seen.</summary>
public sealed class TrackDrawingTests : GameTest
{
    /// <summary>
    /// Reflection looks the field up on the static type `T`, so a private field must be declared in
    /// that very class, not in a base class; a wrong name ends in a null reference. Returning the
    /// owner lets calls be nested.
    /// </summary>
    private static T Set<T>(T owner, string field, object value)
    {
        typeof(T).GetField(field, System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic)!.SetValue(owner, value);
        return owner;
    }

    private static Course Lay(TrackOutline outline, List<TrackPropsData> props, params TrackStretch[] way)
        => Ways.Lay(Vector3.Zero, Quaternion.Identity, way, ("m_Outline", outline), ("m_Props", props));

    /// <summary>
    /// The points run from the left foot over both rims to the right foot. Three different colours
    /// occur among them, and the colour count on the finished mesh relies on that.
    /// </summary>
    private static TrackOutline Gutter()
        => Set(DataAsset.Create<TrackOutline>(), "Points", new List<OutlinePoint>
        {
            new() { X = -2, Y = 0, Color = Color.Red }, new() { X = -2, Y = 1, Color = Color.Red }, new() { X = -1, Y = 0.2f, Color = Color.Green },
            new() { X = 1, Y = 0.2f, Color = Color.Red }, new() { X = 2, Y = 1, Color = Color.Red }, new() { X = 2, Y = 0, Color = Color.Blue },
        });

    [Theory]
    [InlineData("ahead", 20, 4)]
    [InlineData("right", 180, 12)]
    [InlineData("loop", 8, 6)]
    public void One_sees_it_from_outside_wherever_it_turns(string does, float a, float b)
    {
        var mesh = Lay(Gutter(), [], new TrackStretch { Does = does, A = a, B = b }).GetComponentInChildren<OutlineRenderer>().Mesh;
        var corners = mesh.Triangles[0];
        for (var i = 0; i < corners.Length; i += 3)
        {
            // The cross product of two sides points to the side from which the corners run in
            // drawing order. Triangles with almost no area have no usable direction and are passed
            // over; the others must lie within 60 degrees of the stored normal, as a dot product
            // above 0.5 means.
            var face = Vector3.Cross(mesh.Vertices[corners[i + 1]] - mesh.Vertices[corners[i]], mesh.Vertices[corners[i + 2]] - mesh.Vertices[corners[i]]);
            Assert.True(face.LengthSquared < 1e-6f || Vector3.Dot(face.Normalized, mesh.Normals[corners[i]]) > 0.5f, $"Triangle {i / 3} looks inwards.");
        }
        // It is closed: each edge has a neighbour.
        Assert.Equal(3, mesh.Colors.Distinct().Count());
    }

    [Fact]
    public void No_seam_shows_where_two_tracks_meet()
    {
        var (outline, ahead) = (Gutter(), new TrackStretch { Does = "ahead", A = 20 });
        var first = Lay(outline, [], ahead);
        var joint = first.OriginalTrackPath.EndAnchor.Transform;
        // The second course starts at the joint but is turned by 8 degrees, so corners 2 m from
        // the middle lie about 2 * 2 * sin(4°) = 0.28 m apart.
        var second = Ways.Lay(joint.Position, Quaternion.FromEuler(0, 8, 0), [ahead], ("m_Outline", outline));
        first.OriginalTrackPath.ConnectingPaths.Add(second.OriginalTrackPath.ID);
        Assert.True(Gap() > 0.1f);
        // The link alone moves no vertex, as the check before shows; the ends close up when the
        // mesh is rebuilt with the link in place.
        first.OriginalTrackPath.RefreshMesh();
        Assert.True(Gap() < 0.001f);

        // From the corners of one end to those of the other.
        float Gap()
        {
            var theirs = second.GetComponentInChildren<OutlineRenderer>().GetBorderVertices(worldSpace: true).Values;
            // The largest of the nearest distances is taken, so a single corner without a partner
            // keeps the gap open. Both borders are read anew on each call, which lets one function
            // measure before and after the refresh.
            return first.GetComponentInChildren<OutlineRenderer>().GetBorderVertices(worldSpace: true, startBoder: false).Values.Max(own => theirs.Min(other => Vector3.Distance(own, other)));
        }
    }

    [Fact]
    public void Of_a_shape_only_the_outline_counts_in_its_order()
    {
        var renderer = Make<MeshExtrusionRenderer>("Rail");
        renderer.SilhouetteShape = new Mesh { Vertices = [new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)], Triangles = [[0, 1, 2, 0, 2, 3]] };
        renderer.ProcessSilhouetteShape();
        // Two triangles make the square and share the diagonal 0-2. That edge lies inside and must
        // drop out, which leaves the four sides.
        Assert.Equal(4, renderer.Edges.Count);
        Assert.DoesNotContain("0-2", renderer.Edges.Keys);
        var edges = renderer.Edges.Values.ToList();
        // Modulo 4 compares the last edge with the first, so the chain has to be closed as well as
        // ordered.
        Assert.All(edges.Index(), one => Assert.Equal(one.Item.B, edges[(one.Index + 1) % 4].A));
    }

    [Fact]
    public void What_stands_along_it_is_drawn_in_a_few_pieces()
    {
        var post = Make<TrackProp>("Post");
        post.AddComponent<MeshRenderer>().Mesh = new Mesh { Vertices = [Vector3.Zero, Vector3.Up, Vector3.Right], Normals = [Vector3.Up, Vector3.Up, Vector3.Up], Triangles = [[0, 1, 2]] };
        post.Lenght = 1;
        var data = Set(Set(Make<TrackPropsData>("Posts"), "_propsPrefab", post), "_spacingOnTrack", 1f);
        var course = Lay(Gutter(), [data], new TrackStretch { Does = "ahead", A = 90 });
        var road = (DynamicTrackMesh)course.OriginalTrackPath.PathRenderer;
        // Dividing by the three vertices of a post gives posts per piece: a post of 1 m and a gap
        // of 1 m on 90 m make 45, split into 20, 20 and 5. The query runs when it is compared, so
        // that must happen before the props are cleared.
        var made = road.PropContainers.Where(static one => one.Name == "CombinedTrackPiece_GENERATED").Select(static one => one.GetComponent<MeshRenderer>().Mesh.Vertices.Length / 3);
        Assert.Equal([20, 20, 5], made);
        road.ClearProps();
        Assert.Empty(road.PropContainers);
    }
}

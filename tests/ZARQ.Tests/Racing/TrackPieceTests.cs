/*
 * Cuts a piece of track in two and checks that both halves together still follow the old line. The
 * piece comes from a JSON template that is written, loaded as a resource and instantiated, and is
 * then moved away from the origin. The old path is shortened in place and becomes the first half,
 * while the second is a new object found by its name. Length and end are therefore noted before
 * the cut and compared with both halves after it.
 */
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Racing;

namespace ZARQ.Tests.Racing;

/// <summary>What tools do with pieces of track.</summary>
public sealed class TrackPieceTests : GameTest
{
    // Metres: where it is cut is looked for in steps.
    private const float Sampling = 0.5f;

    [Fact]
    public void A_piece_is_cut_in_two_that_go_the_same_way_and_meet()
    {
        // Ten points make three curves that share their ends, at z = 20, at z = 40 and at the
        // final point. The line is straight up to z = 40, so a cut after 30 m falls inside the
        // second curve and its place is known exactly. Both anchors are turned to look outwards.
        Write("Piece.template.json", """
            {
              "components": [{ "type": "TrackPieceComponent" }, "QTTrackPiece"],
              "children": [{
                "name": "Middle",
                "components": [{ "type": "DynamicMeshTrackPath", "StartAnchor": "Middle/Start", "EndAnchor": "Middle/End", "curveDefinition": "Distance", "points": [[0, 0, 0], [0, 0, 1], [0, 0, 13], [0, 0, 20], [0, 0, 27], [0, 0, 33], [0, 0, 40], [0, 0, 46], [9, 0, 50], [10, 0, 50]] }],
                "children": [{ "name": "Start", "turn": 180, "components": ["TrackAnchor"] }, { "name": "End", "at": [10, 0, 50], "turn": 90, "components": ["TrackAnchor"] }]
              }]
            }
            """);
        var piece = Life.Instantiate(Resources.Load<SceneObject>("Piece")).GetComponent<TrackPieceComponent>();
        // The second half is later looked up as this name with "(GENERATED)" added, so the name
        // has to be set before the cut.
        piece.SceneObject.Name = "Piece";
        piece.Transform.Position = new Vector3(5, 0, 7);
        piece.RefreshSerializedFields();
        var whole = piece.OriginalTrackPath;
        // The cut takes a ratio, so 30 m are divided by the length.
        var (length, end, ratio) = (whole.Length, whole.GetPointOnPath(1), 30 / whole.Length);
        piece.SplitPathAtRatio(ratio);
        var rest = Scenes.FindComponents<TrackPieceComponent>().Find(static other => other.SceneObject.Name == "Piece (GENERATED)").OriginalTrackPath;
        Assert.Equal(30, whole.Length, Sampling);
        Assert.Equal(length - 30, rest.Length, Sampling);
        // Local z = 30 plus the shift of 7 gives 37. The place of the cut may be off by one
        // sampling step, but the two halves must meet within a centimetre.
        Near(new Vector3(5, 0, 37), whole.GetPointOnPath(1), Sampling);
        Near(whole.GetPointOnPath(1), rest.GetPointOnPath(0));
        Near(end, rest.GetPointOnPath(1));
        Near(whole.EndAnchor.Transform.Position, rest.StartAnchor.Transform.Position);
        Assert.True(Vector3.Dot(whole.EndAnchor.Transform.Forward, rest.StartAnchor.Transform.Forward) < -0.99f, "both look out of their piece");
    }

    private static void Near(Vector3 expected, Vector3 actual, float within = 0.01f) => Assert.True(Vector3.Distance(expected, actual) < within, $"{actual} instead of {expected}");
}

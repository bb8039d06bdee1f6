using System.Linq;
using Engine.Assets;
using Engine.Motion;
using Engine.Numbers;

namespace Engine.Tests.Motion;

public sealed class ShortTimelineTests : EngineTest
{
    private TimelineAsset Load(string text)
    {
        Write("Opens.asset.json", text);
        return Resources.Load<TimelineAsset>("Opens")!;
    }

    [Fact]
    public void A_thing_says_how_it_moves_row_by_row()
    {
        var timeline = Load("""
            {
              "type": "TimelineAsset", "Duration": 3,
              "Tracks": [{ "type": "CallTrack", "Name": "Sounds" }],
              "Box/Lid": { "turn": [[0, 0], [0.5, 90, "OutBack"], [1, 10, 0, 0]], "size": [[0, 1], [1, 1, 2, 1]], "seen": [0.5, 2] },
              "Frog": { "seen": [[0, 1], [2, 2.5]], "sprays": [1, 1.5], "calls": [0.2, "SetEnabled", true] },
              "Board": { "sets": { "WorldText.LineSpacing": [[0, 1], [1, 2, "Linear"]], "CharacterSize": [0.5, 3] } }
            }
            """);
        Assert.Equal(3, timeline.Duration);
        Assert.Equal(["CallTrack Sounds", "TransformTrack Box/Lid", "ActivationTrack Box/Lid", "ActivationTrack Frog", "ParticleTrack Frog", "CallTrack Frog", "FieldTrack Board", "FieldTrack Board"],
            timeline.Tracks.Select(static track => $"{track.GetType().Name} {track.Name}"));
        var keys = ((TransformTrack)timeline.Tracks[1]).Keys;
        // One number alone turns round the upright axis.
        Assert.Equal([(0, new Vector3(), Ease.InOutSine), (0.5f, new Vector3(0, 90), Ease.OutBack), (1, new Vector3(10, 0), Ease.InOutSine)], keys.Where(static key => key.Turn is not null).Select(static key => (key.At, key.Turn!.Value, key.Ease)));
        Assert.Equal([Vector3.One, new Vector3(1, 2, 1)], keys.Where(static key => key.Size is not null).Select(static key => key.Size!.Value));
        Assert.Equal([(0, 1), (2, 0.5f)], timeline.Tracks[3].AllClips.Select(static clip => (clip.At, clip.Duration)));
        var call = Assert.Single(((CallTrack)timeline.Tracks[5]).Calls);
        Assert.Equal((0.2f, "SetEnabled", true), (call.At, call.Method, call.With));
        Assert.Equal([("WorldText", "LineSpacing", 2), ("", "CharacterSize", 3)], timeline.Tracks.OfType<FieldTrack>().Select(static track => (track.Component, track.Field, track.Keys[^1].Value)));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_hangs_on_a_thing_stands_in_its_braces_and_its_other_side_follows()
    {
        var timeline = Load("""
            { "type": "TimelineAsset", "Bird": { "size": [0, 1], "Body/WingR": { "move": [0, 1, 2, 3], "turn": [0, 10, 20, 30], "mirror": true, "Tip": { "turn": [0, 40] } } } }
            """);
        Assert.Equal(["Bird", "Bird/Body/WingR", "Bird/Body/WingR/Tip", "Bird/Body/WingL", "Bird/Body/WingL/Tip"], timeline.Tracks.Select(static track => track.Name));
        var left = ((TransformTrack)timeline.Tracks[3]).Keys;
        Assert.Equal((new Vector3(-1, 2, 3), new Vector3(10, -20, -30)), (left[0].Move!.Value, left[1].Turn!.Value));
        Assert.Equal(new Vector3(0, -40), ((TransformTrack)timeline.Tracks[4]).Keys[0].Turn!.Value);
        Assert.Empty(Complaints);
    }

    [Theory]
    // The last row of a round is the first of the next; a round that doesn't fit ends in the middle.
    [InlineData("[[0, 1], [1, 2], [2, 1], [\"until\", 5], [9, 3]]", "0 1, 1 2, 2 1, 3 2, 4 1, 5 2, 9 3")]
    [InlineData("[[1, 1], [1.5, 2], [\"again\", 4, 6]]", "1 1, 1.5 2, 4 1, 4.5 2, 6 1, 6.5 2")]
    public void Rows_come_back(string rows, string expected)
    {
        var timeline = Load($$"""{ "type": "TimelineAsset", "Drum": { "size": {{rows}} } }""");
        Assert.Equal(expected, string.Join(", ", ((TransformTrack)timeline.Tracks[0]).Keys.Select(static key => System.FormattableString.Invariant($"{key.At} {key.Size!.Value.X}"))));
    }

    [Theory]
    [InlineData("\"WingL\": { \"turn\": [0, 1], \"mirror\": true }", "ends in R")]
    [InlineData("\"Lid\": { \"turn\": [[\"until\", 3]] }", "there are none")]
    [InlineData("\"Lid\": { \"turn\": [[0, 1], [1, 2], [\"untill\", 3]] }", "rows come back with")]
    [InlineData("\"Duraton\": 3", "did you mean \"Duration\"?")]
    [InlineData("\"Lid\": { \"trun\": [0, 1] }", "did you mean \"turn\"?")]
    [InlineData("\"Lid\": { \"turn\": 5 }", "\"turn\" is a row")]
    [InlineData("\"Lid\": { \"turn\": [[0, 1, 2]] }", "a second with one number or three")]
    [InlineData("\"Lid\": { \"seen\": [1] }", "from and to")]
    public void What_is_no_timeline_is_told(string text, string line)
    {
        Load($$"""{ "type": "TimelineAsset", {{text}} }""");
        Assert.Contains(Complaints, complaint => complaint.Contains(line));
    }
}

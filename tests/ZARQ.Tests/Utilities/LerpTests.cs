/*
 * Checks the lerps that move, turn and scale a transform over time. Load writes a template with
 * the wanted fields and instantiates it, so the lerps are filled the way content fills them. A
 * test then calls Initialize with the ends and the transform, steps with the update methods and
 * compares the transform after each step or at the end.
 */
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Tests.Utilities;

public sealed class LerpTests : GameTest
{
    private readonly Transform _thing;

    public LerpTests() => _thing = new SceneObject("Thing").Transform;

    /// <summary>Holds lerps as content fills them.</summary>
    public sealed class LerpOwner : SceneComponent
    {
        public PathLerp Path;
        public RotationLerp Turn;
        public ScaleLerp Scale;
    }

    /// <summary>
    /// Takes the fields as a piece of JSON. A second call in one test writes over the template and
    /// gets a new owner with the new fields.
    /// </summary>
    private LerpOwner Load(string fields)
    {
        Write("LerpOwner.template.json", $$"""{ "name": "LerpOwner", "components": [ { "type": "LerpOwner", {{fields}} } ] }""");
        return Instantiate(Engine.Assets.Resources.Load<LerpOwner>("LerpOwner"));
    }

    [Fact]
    public void Things_move_to_their_end_and_stay_there()
    {
        var path = Load("""  "Path": { "m_Duration": 2 } """).Path;
        // Before Initialize, and again after Dispose, an update returns the "no point" value
        // instead of a position.
        Assert.True(path.UpdatePosition(1).IsNoPoint);
        path.Initialize(Vector3.Zero, new(10, 0, 0), _thing, null, animateForward: true, isLocal: false);
        Assert.True(_thing.Forward == Vector3.Forward);
        // Half a second of 2 is a quarter of the way, so x grows by 2.5. The second 10 shows that
        // further updates stay at the end.
        foreach (var x in new[] { 2.5f, 5, 7.5f, 10, 10 })
        {
            Assert.False(path.IsDone && x < 10);
            Assert.True(path.UpdatePosition(0.5f) == new Vector3(x, 0, 0));
            Assert.True(_thing.Position == new Vector3(x, 0, 0));
        }
        Assert.True(path.IsDone);
        Assert.True(_thing.Forward == Vector3.Right);
        // The time can be set back after the end: 1 of 2 seconds is the middle, 5.
        Assert.True(path.SetCurrentTime(1) == new Vector3(5, 0, 0));
        path.Dispose();
        Assert.True(path.UpdatePosition(1).IsNoPoint);
    }

    [Theory]
    [InlineData(Ease.OutQuad)]
    [InlineData(Ease.OutBack)]
    public void A_long_last_frame_ends_at_the_end(Ease ease)
    {
        var path = Load($$""" "Path": { "m_Duration": 0.2, "m_EaseType": "{{ease}}" } """).Path;
        path.Initialize(Vector3.Zero, Vector3.Right, _thing, null, false, false);
        // The step of 0.3 overshoots the duration of 0.2. Without a limit the ratio would be 1.5,
        // and OutQuad would give 1 - (1 - 1.5)² = 0.75, short of the end.
        path.UpdatePosition(0.3f);
        Assert.True(path.IsDone);
        Assert.True(_thing.Position == Vector3.Right);
    }

    [Fact]
    public void Arcs_go_aside_and_ends_may_move()
    {
        // The curve peaks at 1 halfway, and equal bounds take the chance out of the multiplier, so
        // the offset there is 2.
        const string Arc = """ "m_OffsetCurve": [[0, 0], [0.5, 1], [1, 0]], "m_OffsetRandomMultiplier": { "Min": 2, "Max": 2 } """;
        var owner = Load($$""" "Path": { {{Arc}} } """);
        owner.Path.Initialize(Vector3.Zero, new(0, 0, 10), _thing, null, false, false);
        Assert.True(owner.Path.UpdatePosition(0.5f) == new Vector3(0, 2, 5));

        var target = new SceneObject("Target").Transform;
        target.Position = new(0, 0, 10);
        owner = Load($$""" "Path": { {{Arc}}, "m_UseLocalOffset": true } """);
        // A target overrides the end position passed in: z is 5, halfway to the target at 10. The
        // local offset goes sideways along x, where the other went up.
        owner.Path.Initialize(Vector3.Zero, Vector3.Zero, _thing, target, false, false);
        Assert.True(owner.Path.UpdatePosition(0.5f) == new Vector3(2, 0, 5));
        // The end is read anew during updates, so the path finishes where the target is by then.
        target.Position = new(0, 0, 20);
        Assert.True(owner.Path.UpdatePosition(0.5f) == new Vector3(0, 0, 20));
        Assert.True(owner.Path.EndPosition == target.Position);
    }

    [Fact]
    public void Things_turn_and_grow()
    {
        var owner = Load(""" "Turn": { }, "Scale": { "m_Duration": 0, "m_YCurve": [[0, 0], [1, 0.5]] } """);
        var parent = new SceneObject("Parent").Transform;
        // The turned parent makes local and world rotation differ, so the local 45 degrees show
        // that isLocal is honoured.
        parent.Rotation = Quaternion.FromEuler(0, 90, 0);
        _thing.SetParent(parent);
        Assert.True(owner.Turn.UpdateRotation(1) == Quaternion.Identity);
        owner.Turn.Initialize(Quaternion.Identity, Quaternion.FromEuler(0, 90, 0), _thing, null, isLocal: true);
        owner.Turn.UpdateRotation(0.5f);
        Assert.True(_thing.LocalRotation == Quaternion.FromEuler(0, 45, 0));

        Assert.True(owner.Scale.UpdateScale(1).IsNoPoint);
        owner.Scale.Initialize(Vector3.Zero, Vector3.One, _thing, null);
        // A duration of 0 is done within Initialize, with no update. The curve ends at 0.5, which
        // turns the end scale of 1 into 1.5 on y alone.
        Assert.True(owner.Scale.IsDone);
        Assert.True(_thing.LocalScale == new Vector3(1, 1.5f, 1));
    }

    /// <summary>
    /// The ratio would divide by the duration; with 0 it reports -1.
    /// </summary>
    [Fact]
    public void A_way_without_time_has_no_ratio() => Assert.Equal(-1, new PathLerp { Duration = 0 }.CurrentRatio);
}

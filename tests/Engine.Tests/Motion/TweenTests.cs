using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Tests.Motion;

public sealed class TweenTests : EngineTest
{
    private readonly List<string> _calls = [];
    private readonly Transform _ball;

    public TweenTests() => _ball = new SceneObject("Ball").Transform;

    private float X => _ball.LocalPosition.X;

    private Tween<Vector3> Move(float to, float seconds) => _ball.TweenLocalPosition(new Vector3(to, 0), seconds).WithEase(Ease.Linear);

    private Action Note(string call) => () => _calls.Add(call);

    // One step of the engine's clock that takes this long, however long.
    private static void Pass(float seconds)
    {
        for (; seconds > Clock.LongestFrame; seconds -= Clock.LongestFrame)
        {
            Frames(1, Clock.LongestFrame);
        }
        Frames(1, seconds);
    }

    public static TheoryData<Ease> AllEases => [.. Enum.GetValues<Ease>()];

    [Theory]
    [MemberData(nameof(AllEases))]
    public void Every_ease_leads_from_nothing_to_all(Ease ease)
    {
        Assert.Equal(0, Eases.Evaluate(ease, 0), 5);
        Assert.Equal(1, Eases.Evaluate(ease, 1));
        Assert.InRange(Eases.Evaluate(ease, 0.5f), -0.2f, 1.2f);
    }

    [Theory]
    [InlineData(Ease.Default, 0.5f, 0.75f)]
    [InlineData(Ease.InQuad, 0.5f, 0.25f)]
    [InlineData(Ease.InOutSine, 0.25f, 0.146447f)]
    [InlineData(Ease.OutCubic, 0.5f, 0.875f)]
    [InlineData(Ease.InBack, 0.5f, -0.087698f)]
    [InlineData(Ease.OutBounce, 0.5f, 0.765625f)]
    [InlineData(Ease.Linear, 1.25f, 1.25f)]
    public void Eases_have_their_shapes(Ease ease, float ratio, float expected)
        => Assert.Equal(expected, Eases.Evaluate(ease, ratio), 5);

    [Fact]
    public void Without_overshoot_a_back_ease_is_a_cubic_one()
        => Assert.Equal(Eases.Evaluate(Ease.OutCubic, 0.3f), Eases.Evaluate(Ease.OutBack, 0.3f, 0), 5);

    [Fact]
    public void It_looks_where_it_begins_when_it_starts_and_not_when_it_is_made()
    {
        Move(10, 1).WithDelay(0.1f).OnStarted(Note("started"));
        _ball.LocalPosition = new Vector3(5, 0);
        Pass(0.05f);
        Assert.Empty(_calls);
        Assert.Equal(5, X);
        Pass(0.05f);
        Pass(0.1f);
        Assert.Equal(["started"], _calls);
        Assert.Equal(5.5f, X, 4);
    }

    [Fact]
    public void Only_the_engines_clock_runs_by_itself()
    {
        Move(1, 1).OnClock(TweenClock.Game);
        var dialog = 0f;
        Tweens.To(() => dialog, value => dialog = value, 1, 0.5f).WithEase(Ease.Linear);
        Pass(0.1f);
        Assert.Equal((0, 0.2f), (X, dialog));
        Tweens.StepGameClock(0.5f);
        Assert.Equal((0.5f, 0.2f), (X, dialog));
    }

    [Theory]
    [InlineData("ball", 0f)]
    [InlineData("in a sequence", 0f)]
    [InlineData("calls", 0f)]
    [InlineData("in real time", 0.5f)]
    [InlineData("display", 0.5f)]
    public void A_pause_holds_what_stands_still_in_it_and_nothing_else(string what, float expected)
    {
        var page = new SceneObject("Page", onCanvas: true).Transform;
        var tween = what switch
        {
            "in a sequence" => Tweens.Sequence().AppendInterval(0).Append(Move(1, 1)),
            "calls" => Tweens.Sequence().AppendInterval(1).WithTarget(_ball),
            "in real time" => Move(1, 1).InRealTime(),
            "display" => page.TweenLocalPosition(new Vector3(1, 0), 1),
            _ => (Tween)Move(1, 1),
        };
        (GamePause.IsPausedScene, GamePause.IsPaused) = (static _ => true, true);
        Pass(0.5f);
        Assert.Equal(expected, tween.Elapsed, 3);
        GamePause.IsPaused = false;
        Pass(0.25f);
        Assert.Equal(expected + 0.25f, tween.Elapsed, 3);
    }

    [Theory]
    [InlineData(TweenLoop.Restart, 2.5f, 0.5f)]
    [InlineData(TweenLoop.Yoyo, 1.25f, 0.75f)]
    [InlineData(TweenLoop.Yoyo, 2.5f, 0.5f)]
    [InlineData(TweenLoop.Incremental, 2.5f, 2.5f)]
    public void Rounds_follow_each_other(TweenLoop loop, float seconds, float expected)
    {
        var tween = Move(1, 1).WithLoops(Tween.Endless, loop).OnClock(TweenClock.Game).OnRoundDone(Note("round"));
        Tweens.StepGameClock(seconds);
        Assert.Equal(expected, X, 4);
        Assert.Equal((int)seconds, _calls.Count);
        Assert.False(tween.IsDone);
    }

    [Theory]
    [InlineData(0f)]
    [InlineData(0.3f)]
    public void Every_length_updates_and_completes_even_none(float seconds)
    {
        Move(3, seconds).OnClock(TweenClock.Game).OnStarted(Note("started")).OnUpdated(Note("updated"))
            .OnRoundDone(Note("round")).OnCompleted(Note("completed")).OnKilled(Note("killed"));
        Assert.Empty(_calls);
        Tweens.StepGameClock(0.5f);
        Tweens.StepGameClock(0.5f);
        Assert.Equal(["started", "updated", "round", "completed"], _calls);
        Assert.Equal(3, X);
    }

    [Theory]
    [InlineData("kill", 0.4f, "killed")]
    [InlineData("complete", 1f, "completed")]
    [InlineData("kill completed", 1f, "completed killed")]
    [InlineData("pause", 0.4f, "")]
    [InlineData("rewind", 0f, "rewound")]
    public void It_can_be_ended_in_several_ways(string how, float expected, string calls)
    {
        var tween = Move(1, 1).WithId("move").OnClock(TweenClock.Game).OnCompleted(Note("completed")).OnKilled(Note("killed")).OnRewound(Note("rewound"));
        Tweens.StepGameClock(0.4f);
        switch (how)
        {
            case "kill": Assert.Equal(1, Tweens.Kill("move")); break;
            case "kill completed": Assert.Equal(1, Tweens.Kill(_ball.SceneObject, complete: true)); break;
            case "complete": tween.Complete(); break;
            case "pause": tween.Pause(); break;
            case "rewind": tween.Rewind(); break;
        }
        Tweens.StepGameClock(0.3f);
        // A second time does nothing.
        Tweens.Kill("nobody");
        Assert.Equal(expected, X, 4);
        Assert.Equal(calls, string.Join(' ', _calls));
        Assert.Equal(how is "pause" or "rewind", Tweens.Exists(_ball));
    }

    [Fact]
    public void It_can_be_played_again_after_its_end_and_backwards()
    {
        var tween = Move(1, 1).OnClock(TweenClock.Game).OnRewound(Note("rewound"));
        tween.OnCompleted(tween.Rewind);
        Tweens.StepGameClock(2);
        Assert.Equal((0, false, false), (X, tween.IsPlaying, tween.IsDone));
        tween.Play();
        Tweens.StepGameClock(0.75f);
        Assert.Equal(0.75f, tween.ElapsedRatio);
        tween.PlayBackwards();
        Tweens.StepGameClock(0.5f);
        Assert.Equal(0.25f, X, 4);
        _calls.Clear();
        Tweens.StepGameClock(0.5f);
        Assert.Equal((0, false), (X, tween.IsPlaying));
        Assert.Equal(["rewound"], _calls);
    }

    [Fact]
    public void It_moves_what_is_switched_off_and_ends_quietly_with_what_is_destroyed()
    {
        _ball.SceneObject.SetActive(false);
        var tween = Move(1, 1).OnCompleted(Note("completed")).OnKilled(Note("killed"));
        Pass(0.05f);
        Assert.Equal(0.05f, X, 4);
        Destroy(_ball.SceneObject);
        Pass(2);
        Assert.True(tween.IsDone);
        Assert.Empty(_calls);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_broken_setter_ends_its_own_tween_only()
    {
        var broken = Tweens.To(() => 0f, _ => throw new InvalidOperationException("Broken"), 1, 1);
        Move(1, 0.1f).OnCompleted(() => throw new InvalidOperationException("Careless")).OnCompleted(Note("completed"));
        Pass(0.05f);
        Pass(0.06f);
        Assert.True(broken.IsDone);
        Assert.Equal(1, X);
        Assert.Equal(2, Complaints.Count);
    }

    [Theory]
    [InlineData(350, 10, false, TurnWay.Shortest, 0)]
    [InlineData(0, 360, true, TurnWay.Shortest, 180)]
    [InlineData(0, 270, false, TurnWay.AsGiven, 135)]
    [InlineData(0, 270, false, TurnWay.Shortest, 315)]
    public void Turns_take_the_shortest_way_unless_they_are_relative(float from, float degrees, bool isRelative, TurnWay way, float halfway)
    {
        _ball.LocalEuler = new Vector3(0, from);
        var turn = _ball.TweenLocalRotation(new Vector3(0, degrees), 1, way).WithEase(Ease.Linear).OnClock(TweenClock.Game);
        if (isRelative)
        {
            turn.Relative();
        }
        Tweens.StepGameClock(0.5f);
        Assert.Equal(0, Maths.DeltaAngle(halfway, _ball.LocalEuler.Y), 2);
        Tweens.StepGameClock(0.5f);
        Assert.Equal(0, Maths.DeltaAngle(isRelative ? from + degrees : degrees, _ball.LocalEuler.Y), 2);
    }

    [Fact]
    public void Speed_counts_instead_of_time_and_a_given_start_instead_of_the_found_one()
    {
        _ball.LocalPosition = new Vector3(8, 0);
        Move(10, 4).SpeedBased().From(new Vector3(2, 0)).OnClock(TweenClock.Game);
        Tweens.StepGameClock(1);
        Assert.Equal(6, X, 4);
        Tweens.StepGameClock(1);
        Assert.False(Tweens.Exists(_ball));
    }

    [Fact]
    public void A_sequence_keeps_to_its_moments()
    {
        var moments = new Dictionary<string, float>();
        var clock = 0f;
        Tween Step(string name, float seconds) => Tweens.To(() => 0f, _ => { }, 1, seconds).OnStarted(() => moments[name] = clock);
        var sequence = Tweens.Sequence()
            .AppendCallback(Note("zero"))
            .Append(Step("first", 0.5f))
            .Join(Step("beside first", 0.2f))
            .AppendInterval(0.3f)
            .Join(Step("with the pause", 0.1f))
            .Append(Step("after the pause", 0.2f))
            .Insert(0.1f, Step("inserted", 0.1f))
            .AppendCallback(() => moments["end"] = clock)
            .OnClock(TweenClock.Game);
        Assert.Empty(_calls);
        for (var i = 0; i <= 20; i++, clock += 0.05f)
        {
            Tweens.StepGameClock(i == 0 ? 0 : 0.05f);
        }
        Assert.Equal(["zero"], _calls);
        Assert.True(sequence.IsDone);
        var expected = new Dictionary<string, float>
        {
            ["first"] = 0, ["beside first"] = 0, ["with the pause"] = 0.5f, ["after the pause"] = 0.8f, ["inserted"] = 0.1f, ["end"] = 1,
        };
        Assert.All(expected, pair => Assert.InRange(moments[pair.Key], pair.Value - 0.01f, pair.Value + 0.051f));
    }

    // Three rings of flowers, each joined where the last one has just opened, with a breath after each.
    [Fact]
    public void What_follows_a_pause_can_be_joined_where_the_pause_began()
    {
        var starts = new List<float>();
        var sequence = Tweens.Sequence().OnClock(TweenClock.Game);
        for (var i = 0; i < 3; i++)
        {
            sequence.Join(Tweens.Sequence().Append(Move(i, 0.15f)).AppendInterval(0.15f).OnStarted(() => starts.Add(sequence.Elapsed)))
                .AppendInterval(0.15f);
        }
        Assert.Equal(1.05f, sequence.Duration, 4);
        for (var i = 0; i < 110; i++)
        {
            Tweens.StepGameClock(0.01f);
        }
        Assert.Equal([0, 0.3f, 0.6f], starts.Select(start => MathF.Floor(start * 10 + 0.001f) / 10));
    }

    [Fact]
    public void Steps_after_each_other_begin_where_the_last_one_ended_in_every_round()
    {
        Tweens.Sequence().Append(Move(2, 1)).Append(Move(1, 1).Relative()).Append(_ball.TweenLocalPositionAxis(1, 4, 1).WithEase(Ease.Linear))
            .WithLoops(2).OnClock(TweenClock.Game);
        foreach (var (x, y) in new[] { (1f, 0f), (2f, 0f), (2.5f, 0f), (3f, 0f), (3f, 2f), (0f, 0f), (1f, 0f), (2f, 0f), (2.5f, 0f), (3f, 0f), (3f, 2f), (3f, 4f) })
        {
            Tweens.StepGameClock(0.5f);
            Assert.Equal(new Vector3(x, y), _ball.LocalPosition);
        }
    }

    [Fact]
    public void One_long_step_passes_everything_in_its_order()
    {
        Tweens.Sequence()
            .Append(Move(1, 1).OnCompleted(Note("one")))
            .AppendCallback(Note("call"))
            .Append(Tweens.Sequence().Append(Move(5, 1).OnCompleted(Note("two"))).AppendCallback(Note("inner")))
            .Append(Move(1, 0).Relative().OnCompleted(Note("three")))
            .OnCompleted(Note("end")).OnClock(TweenClock.Game);
        Tweens.StepGameClock(10);
        Assert.Equal(["one", "call", "two", "inner", "three", "end"], _calls);
        Assert.Equal(6, X);
    }

    [Fact]
    public void A_yoyo_sequence_runs_back_as_it_came()
    {
        Tweens.Sequence().Append(Move(1, 1)).Append(Move(3, 1)).WithEase(Ease.Linear).WithLoops(Tween.Endless, TweenLoop.Yoyo).OnClock(TweenClock.Game);
        Assert.Equal([0.5f, 1, 2, 3, 2, 1, 0.5f, 0, 0.5f], Enumerable.Range(0, 9).Select(_ =>
        {
            Tweens.StepGameClock(0.5f);
            return MathF.Round(X, 3);
        }));
    }

    [Fact]
    public void A_sequence_goes_on_without_what_is_gone()
    {
        var other = new SceneObject("Other");
        Tweens.Sequence().Append(other.Transform.TweenScale(2, 0.5f)).Append(Move(1, 0.5f)).AppendCallback(Note("end")).OnClock(TweenClock.Game);
        Tweens.StepGameClock(0.1f);
        Destroy(other);
        Tweens.StepGameClock(0.5f);
        Assert.Equal(0.2f, X, 4);
        // Stops everything that moves the ball, and leaves it where it is.
        Assert.Equal(1, Tweens.Kill(_ball));
        Tweens.StepGameClock(1);
        Assert.Equal(0.2f, X, 4);
        Assert.Equal(["end"], _calls);
    }

    [Fact]
    public void A_callback_may_end_start_and_step_tweens()
    {
        var sequence = Tweens.Sequence().OnClock(TweenClock.Game);
        sequence.AppendInterval(0.5f).AppendCallback(() =>
        {
            sequence.Kill();
            Move(7, 0).OnClock(TweenClock.Game);
            Tweens.StepGameClock(0.1f);
        }).AppendCallback(Note("never"));
        Tweens.StepGameClock(1);
        Assert.Equal(7, X);
        Assert.Empty(_calls);
    }

    [Fact]
    public void A_callback_that_pauses_its_sequence_holds_what_would_come_next()
    {
        var sequence = Tweens.Sequence().Append(Move(1, 0.5f)).OnClock(TweenClock.Game);
        sequence.AppendCallback(sequence.Pause).AppendCallback(Note("next")).Append(Move(2, 0.5f)).OnCompleted(Note("end"));
        Tweens.StepGameClock(3);
        Tweens.StepGameClock(3);
        Assert.Empty(_calls);
        Assert.Equal(1, X);
        sequence.Play();
        Tweens.StepGameClock(3);
        Assert.Equal(["next", "end"], _calls);
        Assert.Equal(2, X);
    }

    public static TheoryData<string> Swings => ["shake", "punch", "shake turn", "punch size"];

    [Theory]
    [MemberData(nameof(Swings))]
    public void Swings_move_and_leave_everything_as_it_was(string kind)
    {
        _ball.LocalPosition = new Vector3(1, 2, 3);
        var tween = kind switch
        {
            "shake" => _ball.ShakePosition(1, new Vector3(5, 5, 0)),
            "punch" => _ball.PunchPosition(new Vector3(3, 0), 1, 5),
            "shake turn" => _ball.ShakeRotation(1, Vector3.One * 20),
            _ => _ball.PunchScale(Vector3.One, 1),
        };
        tween.OnClock(TweenClock.Game);
        float furthest = 0, early = 0;
        for (var i = 0; i < 62; i++)
        {
            Tweens.StepGameClock(1 / 60f);
            var away = Vector3.Distance(_ball.LocalPosition, new Vector3(1, 2, 3)) + Quaternion.Angle(_ball.LocalRotation, Quaternion.Identity)
                + Vector3.Distance(_ball.LocalScale, Vector3.One);
            furthest = MathF.Max(furthest, away);
            early = i < 30 ? furthest : early;
        }
        Assert.True(tween.IsDone);
        Assert.InRange(early, 0.8f, 40);
        Assert.Equal(early, furthest);
        Assert.Equal(new Vector3(1, 2, 3), _ball.LocalPosition);
        Assert.Equal(3, _ball.LocalPosition.Z);
        Assert.True(_ball.LocalRotation == Quaternion.Identity);
        Assert.Equal(Vector3.One, _ball.LocalScale);
    }

    [Fact]
    public void A_path_passes_its_points_at_an_even_pace()
    {
        Vector3[] points = [new(1, 0), new(4, 0), new(4, 5)];
        _ball.TweenPath(points, 1, facesWay: true).WithEase(Ease.Linear).OnClock(TweenClock.Game);
        var steps = new List<float>();
        var nearest = points.Select(_ => float.MaxValue).ToArray();
        for (var i = 0; i < 100; i++)
        {
            var before = _ball.Position;
            Tweens.StepGameClock(0.01f);
            steps.Add(Vector3.Distance(before, _ball.Position));
            nearest = [.. nearest.Zip(points, (near, point) => MathF.Min(near, Vector3.Distance(point, _ball.Position)))];
        }
        Assert.All(nearest, near => Assert.InRange(near, 0, 0.06f));
        Assert.InRange(steps.Max() / steps.Min(), 1, 1.2f);
        Assert.Equal(points[^1], _ball.Position);
        Assert.InRange(_ball.Forward.Y, 0.9f, 1);
    }

    [Fact]
    public void A_call_can_wait_in_real_time()
    {
        Clock.Scale = 0;
        Tweens.Call(0.1f, Note("game"));
        Tweens.Call(0.1f, Note("real")).InRealTime().WithId("store");
        Assert.True(Tweens.Exists("store"));
        Pass(0.2f);
        Assert.Equal(["real"], _calls);
    }

    [Fact]
    public void Nothing_is_left_behind_while_tweens_run()
    {
        for (var i = 0; i < 50; i++)
        {
            var thing = new SceneObject("Thing").Transform;
            Tweens.Sequence().Append(thing.TweenPosition(Vector3.One, 0.3f)).Join(thing.TweenRotation(new Vector3(0, 90), 0.2f))
                .Append(thing.PunchScale(Vector3.One, 0.4f)).WithLoops(Tween.Endless, TweenLoop.Yoyo).OnClock(TweenClock.Game);
        }
        void Run(int steps)
        {
            for (var i = 0; i < steps; i++)
            {
                Tweens.StepGameClock(1 / 60f);
            }
        }
        Run(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(200);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}

using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.Tests.Utilities;

public sealed class TimelineUtilityTests : GameTest
{
    private readonly TimelinePlayer _director;

    public TimelineUtilityTests()
    {
        _director = Make<TimelinePlayer>("Stage");
        _director.IsManual = true;
    }

    /// <summary>Hears what a timeline calls.</summary>
    public sealed class Bell : SceneComponent
    {
        [NotAuthored]
        public readonly List<string> Rung = [];

        public void Ring(string sound) => Rung.Add(sound);

        public void PlayNext() => GetComponent<TimelinePlayer>().Play(new TimelineAsset { Duration = 5 });
    }

    private void Play(float duration, params TimelineTrack[] tracks)
        => _director.Play(new TimelineAsset { Duration = duration, Tracks = [.. tracks] });

    [Theory]
    [InlineData(1.9, 0.3f, false, false, 2, false, false)]
    [InlineData(1.9, 0.3f, false, true, 2, false, true)]
    [InlineData(1.9, 0.3f, true, false, 0.2, true, true)]
    [InlineData(0.1, -0.3f, true, false, 1.8, true, true)]
    [InlineData(1, 0.5f, false, false, 1.5, true, true)]
    public void Timelines_are_moved_by_hand(double from, float by, bool loop, bool hold, double to, bool goesOn, bool plays)
    {
        Play(2);
        _director.Time = from;
        Assert.Equal(goesOn, TimelineUtility.AdvanceTimeline(_director, by, loop, hold));
        Assert.Equal(to, _director.Time, 4);
        Assert.Equal(plays, _director.IsPlaying);
    }

    [Fact]
    public void Those_that_stand_still_are_left_alone()
    {
        Play(2);
        _director.Pause();
        Assert.False(TimelineUtility.AdvanceTimeline(_director, 1));
        Assert.Equal(0, _director.Time);
        Assert.False(TimelineUtility.AdvanceTimeline(null, 1));
    }

    [Fact]
    public void A_loop_leaves_no_call_out()
    {
        var bell = _director.AddComponent<Bell>();
        Play(1, new CallTrack
        {
            Target = ".",
            Calls = [new() { At = 0, Method = "Ring", With = "ding" }, new() { At = 0.95f, Method = "Ring", With = "dong" }],
        });
        for (var i = 0; i < 7; i++)
        {
            TimelineUtility.AdvanceTimeline(_director, 0.3f, loop: true);
        }
        Assert.Equal(["ding", "dong", "ding", "dong", "ding"], bell.Rung);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_end_of_one_can_start_another(bool loop)
    {
        _director.AddComponent<Bell>();
        Play(1, new CallTrack { Target = ".", Calls = [new() { At = 1, Method = "PlayNext" }] });
        Assert.True(TimelineUtility.AdvanceTimeline(_director, 1.5f, loop));
        Assert.Equal((5, 0, true), (_director.Duration, _director.Time, _director.IsPlaying));
    }

    [Fact]
    public void Tracks_are_bound_by_name()
    {
        TransformTrack first = new() { Name = "Pup", Keys = [new() { Move = Vector3.One }] }, second = new() { Name = "Pup" };
        var shots = new CameraTrack { Name = "Shots", Clips = [new() { Name = "Close", Duration = 1 }] };
        Play(1, first, second, shots);
        var pup = new SceneObject("Pup");
        TimelineUtility.Bind(_director, "Pup", pup);
        TimelineUtility.Bind(_director, "Nobody", pup);
        Assert.Same(pup, _director.GetBinding(first));
        Assert.Null(_director.GetBinding(second));

        var camera = Make<VirtualCamera>("Any");
        TimelineUtility.BindVirtualCamera(_director, "Shots", "Far", null);
        TimelineUtility.BindVirtualCamera(_director, "Shots", "Close", camera);
        TimelineUtility.AdvanceTimeline(_director, 0.5f);
        Assert.True(camera.Priority > 0);

        // Without the town's camera nothing is bound.
        TimelineUtility.BindCameraBrain(_director, clear: true);
        Assert.Null(_director.GetBinding(shots));
        Write("Eye.template.json", """{ "components": ["Camera", "CameraBrain", { "type": "SandboxCameraService", "m_CameraBrain": "." }] }""");
        var eye = Instantiate(Resources.Load<SceneObject>("Eye"));
        var brain = eye.GetComponent<CameraBrain>();
        Locator.Set(eye.GetComponent<SandboxCameraService>());
        TimelineUtility.BindCameraBrain(_director, clear: false);
        Assert.Same(brain, _director.GetBinding(shots));
        TimelineUtility.BindCameraBrain(_director, clear: true);
        Assert.Null(_director.GetBinding(shots));
    }

    [Fact]
    public void Clips_carry_things_for_each_player_by_itself()
    {
        var clip = new PathLerpClip { At = 1, Duration = 2, ToMove = "Hat", EndAnchor = "Peg", StaticEndPosition = false };
        var asset = new TimelineAsset { Duration = 4, Tracks = [new MixedTrack { Clips = [clip] }] };
        var hats = new List<Transform>();
        var stages = new List<TimelinePlayer>();
        foreach (var x in new[] { 10, 20 })
        {
            var stage = Make<TimelinePlayer>("Stage");
            hats.Add(new SceneObject("Hat", stage.Transform).Transform);
            new SceneObject("Peg", stage.Transform).Transform.Position = new(x, 0, 0);
            stage.IsManual = true;
            stage.Play(asset);
            stages.Add(stage);
        }
        void Show(double time, float first, float second)
        {
            foreach (var stage in stages)
            {
                stage.Time = time;
                stage.Evaluate();
            }
            Assert.True(hats[0].Position == new Vector3(first, 0, 0) && hats[1].Position == new Vector3(second, 0, 0), $"{hats[0].Position} {hats[1].Position}");
        }
        Show(0.5, 0, 0);
        Show(2, 5, 10);
        stages[0].Transform.Find("Peg").Position = new(12, 0, 0);
        Show(2.5, 9, 15);
        Show(3.5, 12, 20);
        Show(2, 6, 10);
    }

    [Fact]
    public void Things_follow_a_path_and_stand_along_it()
    {
        Write("Rail.template.json", """
            {
              "components": [
                { "type": "BezierPath", "_points": [[0, 0, 0], [1, 0, 0], [2, 0, 0], [3, 0, 0]] },
                { "type": "TimelineBezierFollow", "m_BezierPath": ".", "m_ObjectToMove": "Cart", "m_PathPositionRatio": 0.5 },
                { "type": "BezierPlacementHelper", "m_BezierCurve": ".", "m_ObjectsToPlace": ["Sleeper", "Signal"], "m_PlacementRatioOffset": 0.75 }
              ],
              "children": [{ "name": "Cart" }, { "name": "Sleeper" }, { "name": "Signal" }]
            }
            """);
        var rail = Instantiate(Engine.Assets.Resources.Load<SceneObject>("Rail"));
        float PlaceOf(string name) => rail.Transform.Find(name).Position.X;
        Frames(1);
        Assert.Equal(1.5f, PlaceOf("Cart"), 0.05f);

        rail.GetComponent<BezierPlacementHelper>().PlaceObjects();
        Assert.Equal(2.25f, PlaceOf("Sleeper"), 0.05f);
        Assert.Equal(0.75f, PlaceOf("Signal"), 0.05f);
        Assert.True(rail.Transform.Find("Signal").Forward == Vector3.Right);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(0.25f, 0.5f)]
    public void Whoever_is_carried_walks_along(float way, float speed)
    {
        Write("Pup.template.json", """
            { "components": ["TimelinePlayer", "Animator", { "type": "TimelineMovementAnimationSync", "m_Timeline": ".", "m_Animator": ".", "m_SpeedBlendKey": "Speed" }] }
            """);
        var pup = Instantiate(Engine.Assets.Resources.Load<SceneObject>("Pup"));
        var animator = pup.GetComponent<Animator>();
        animator.Controller = new AnimatorController { Floats = { ["Speed"] = 0 }, Layers = [new() { Name = "Base", States = [new() { Name = "Walk" }] }] };
        var player = pup.GetComponent<TimelinePlayer>();
        player.IsManual = true;
        player.Play(new TimelineAsset { Duration = 4 });
        Frames(2);
        player.Time = 0.25;
        Frames(1);
        pup.Transform.Position = new(way, 0, 0);
        player.Time = 0.5;
        Frames(1);
        Assert.Equal(speed, animator.GetFloat("Speed"), 3);
        Assert.True(pup.Transform.Forward == Vector3.Right);
    }

    [Fact]
    public void Clips_tell_how_long_they_are()
    {
        var animator = Make<Animator>();
        Assert.Equal(0, AnimationUtility.GetAnimationLength(animator, "Open"));
        animator.Controller = new AnimatorController
        {
            Layers = [new() { Name = "Base", States = [new() { Name = "A", Clip = new AnimationClip { Name = "Open", Length = 1.5f } }] }],
        };
        Assert.Equal(1.5f, AnimationUtility.GetAnimationLength(animator, "Open"));
        Assert.Equal(0, AnimationUtility.GetAnimationLength(animator, "open"));
    }
}

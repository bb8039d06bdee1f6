/*
 * Plays short clips by name through a RodedAnimator and checks what plays, what observers are told
 * and what follows at the end of a clip. MakeCat writes the clips, controller and template, makes
 * the cat and registers the test as its observer. OnNotify turns each notification into a short
 * word in _told, so the tests compare whole sequences. Each test calls MakeCat first, since _cat
 * is null before that.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Roded.Animation;
using Roded.Patterns.Observer;

namespace Roded.Tests.Animation;

/// <summary>Clips by their names: one after the other, round and round, to and fro.</summary>
public sealed class RodedAnimatorTests : RodedTest, IObserver
{
    private const float Length = 0.5f;

    private readonly List<string> _told = [];
    private RodedAnimator _cat;

    void IObserver.OnNotify(ISubject subject, object argument)
    {
        // Args[1] holds the name of the clip. Any key other than start and end is written as "gone
        // ", which the last test expects on destruction.
        var notification = (Notification)argument;
        var word = notification.Key switch { RodedAnimator.OnPlayAnimation => "+", RodedAnimator.OnAnimationEnded => "-", _ => "gone " };
        _told.Add(word + notification.Args[1]);
    }

    // The animator stands beneath, as it does in what comes out of a modelling program.
    private void MakeCat(string settings = "")
    {
        foreach (var clip in (string[])["Sit", "Stretch", "Purr"])
        {
            // Each clip moves the tail from 0 to 1 along X over its length, so the tail's place
            // shows how far the clip has got.
            Write($"Clips/{clip}.clip.json", $$"""{ "length": {{Length}}, "bones": { "Tail": { "move": [[0, 0, 0, 0], [{{Length}}, 1, 0, 0]] } } }""");
        }
        // Two slots are kept for clips added later, and with no fade a change of clip is not
        // blurred over several frames.
        Write("CatMoves.asset.json", """{ "type": "ClipController", "_clips": ["Clips/Sit", "Clips/Stretch", "Clips/Purr"], "_customAnimationCount": 2, "_fade": 0 }""");
        Write("Cat.template.json", $$"""
            {
              "name": "Cat", "components": [{ "type": "RodedAnimator"{{settings}} }],
              "children": [{ "name": "Root", "components": [{ "type": "Animator", "Controller": "CatMoves" }], "children": [{ "name": "Tail" }] }]
            }
            """);
        _cat = Instantiate(Engine.Assets.Resources.Load<RodedAnimator>("Cat"));
        // The observer can only register once the cat exists. What is told during the first frame
        // is cleared, so tests start with an empty list.
        _cat.RegisterObserver(this);
        Frames(1);
        _told.Clear();
    }

    /// <summary>
    /// Rounds to whole frames at 60 a second. A quarter of Length is 7.5 frames and becomes 8.
    /// </summary>
    private static void Seconds(float seconds) => Frames((int)Math.Round(seconds * 60));

    private static Dictionary<AnimationParameters, object> With(params (AnimationParameters Key, object Value)[] parameters)
        => parameters.ToDictionary(static parameter => parameter.Key, static parameter => parameter.Value);

    private bool IsSeen(string clip) => _cat.IsPlaying(clip);

    [Fact]
    public void A_clip_plays_once_is_told_of_and_gives_way_to_the_idle_one()
    {
        MakeCat(""", "_defaultAnimations": ["Clips/Sit"]""");
        Assert.True(IsSeen("Sit"));
        var ended = new List<string>();
        _cat.Play("Stretch", With((AnimationParameters.ClipEndedCallback, (Action<string>)ended.Add)));
        Frames(1);
        Assert.True(IsSeen("Stretch"));
        Assert.Equal(["-Sit", "+Stretch"], _told);
        Seconds(Length);
        // The callback has come by the last frame of the clip; the idle clip is checked one frame
        // later.
        Assert.Equal(["Stretch"], ended);
        Frames(1);
        Assert.True(IsSeen("Sit"));
        Assert.Equal(["-Sit", "+Stretch", "-Stretch", "+Sit"], _told);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_is_queued_waits_for_the_round_to_end()
    {
        MakeCat(""", "_playAutomatically": false""");
        _cat.Play("Purr", With((AnimationParameters.WrapMode, AnimationWrapMode.Loop)));
        Seconds(Length * 2.5f);
        // Two and a half rounds tell of one start and no end: going round is not an end.
        Assert.Equal(["+Purr"], _told);
        _cat.Play("Stretch", With((AnimationParameters.Queue, true)));
        Frames(2);
        Assert.True(IsSeen("Purr"));
        // Purr is 2.5 rounds in, so its round ends within this half second and Stretch takes over.
        // The next half second sees Stretch out, and with no idle clip nothing follows.
        Seconds(Length);
        Assert.True(IsSeen("Stretch"));
        Seconds(Length);
        Assert.Equal(["+Purr", "-Purr", "+Stretch", "-Stretch"], _told);
        Assert.False(_cat.IsPlaying());
        Assert.Equal("", _cat.CurrentAnimation);
    }

    [Fact]
    public void A_clip_that_waited_for_the_end_of_another_is_not_replaced_by_the_idle_one()
    {
        MakeCat(""", "_defaultAnimations": ["Clips/Sit"]""");
        // The callback starts Purr while Stretch is ending. The return to Sit must notice this and
        // not play over it.
        _cat.Play("Stretch", With((AnimationParameters.ClipEndedCallback, (Action<string>)(_ => _cat.Play("Purr")))));
        Seconds(Length + 0.1f);
        Assert.True(IsSeen("Purr"));
    }

    [Fact]
    public void To_and_fro_goes_backwards_and_then_forward_again()
    {
        MakeCat(""", "_playAutomatically": false""");
        var tail = _cat.SceneObject.Transform.Find("Root/Tail");
        _cat.Play("Purr", With((AnimationParameters.WrapMode, AnimationWrapMode.PingPong), (AnimationParameters.Speed, 2f)));
        Frames(1);
        var places = new List<float>();
        for (var i = 0; i < 4; i++)
        {
            Seconds(Length / 4);
            places.Add(MathF.Round(tail.LocalPosition.X, 1));
        }
        // At double speed 8 frames cover about 0.53 of the way. The sums 0.53, 1.07, 1.6 and 2.13
        // fold back to 0.53, 0.93, 0.4 and 0.13, and the next step leads forward to 0.67.
        Assert.Equal([0.5f, 0.9f, 0.4f, 0.1f], places, (a, b) => MathF.Abs(a - b) < 0.21f);
        Seconds(Length / 4);
        Assert.Equal(2, _cat.Speed);
        Assert.InRange(tail.LocalPosition.X, 0.2f, 0.8f);
    }

    [Fact]
    public void Clips_can_be_added_as_long_as_there_is_room()
    {
        MakeCat(""", "_playAutomatically": false""");
        AnimationClip Make(string name) => new() { Name = name, Length = Length };
        _cat.AddAnimationClip(Make("Jump"));
        _cat.AddAnimationClip(Make("Roll"));
        _cat.AddAnimationClip(Make("Yawn"));
        Assert.Contains("slots are full (>= 2)", Assert.Single(Complaints));
        // Without autoAddMissingClips an unknown clip is not played.
        _cat.PlayAnimationClip(Make("Yawn"));
        Assert.False(_cat.IsPlaying());

        // Removing Jump frees its slot, and Spin is put there. Observers hear the name of the
        // slot, Custom000, and not that of the clip.
        _cat.RemoveAnimationClip("Jump");
        _cat.PlayAnimationClip(Make("Spin"), null, autoAddMissingClips: true);
        Seconds(Length + 0.1f);
        Assert.Equal(["+Custom000", "-Custom000"], _told);
        Assert.Throws<KeyNotFoundException>(() => _cat.RemoveAnimationClip("Jump"));
    }

    [Fact]
    public void Switched_off_it_forgets_what_was_to_come()
    {
        MakeCat(""", "_enabledAnimation": "Clips/Stretch", "_defaultAnimations": ["Clips/Sit"]""");
        // The clip for enabling goes before the idle one, both at the start and when the cat is
        // switched on again.
        Assert.True(IsSeen("Stretch"));
        _cat.SceneObject.SetActive(false);
        // Switching off tells of the end at once, without waiting for a frame.
        Assert.Equal(["-Stretch"], _told);
        Assert.False(_cat.IsPlaying());
        _cat.SceneObject.SetActive(true);
        Frames(1);
        Assert.True(IsSeen("Stretch"));
        DestroyNow(_cat.SceneObject);
        Assert.Equal("gone Stretch", _told[^1]);
    }
}

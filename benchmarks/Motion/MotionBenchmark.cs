/*
 * Measures two parts of a frame separately: the step of the tweens on the game clock, and the
 * update of all animators. The setup builds both crowds once in a single scene and runs a second
 * of frames, after which each benchmark calls its own system directly instead of running a whole
 * frame. The animators share one controller, whose clips address bones by the names that MakePup
 * gives them.
 */
using System;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace Benchmarks.Motion;

/// <summary>What a busy town costs each frame: 500 props on their way, and 200 animators with 25 bones each.</summary>
[MemoryDiagnoser]
public class MotionBenchmark : EngineBenchmark
{
    private const int PropCount = 500;
    private const int AnimatorCount = 200;
    private const int BoneCount = 25;

    [GlobalSetup]
    public void Start()
    {
        App.Start(new AppOptions { ContentRoot = Folder, UserFolder = Folder, HasWindow = false });
        Scenes.Active = Scenes.CreateEmpty("Town");
        for (var i = 0; i < PropCount; i++)
        {
            var prop = new SceneObject("Prop").Transform;
            // Endless and back and forth, so no prop ever finishes and the load stays the same. It
            // must be on the game clock, since that is the clock MoveProps steps.
            prop.TweenPosition(new Vector3(i, 0), 0.8f).WithLoops(Tween.Endless, TweenLoop.Yoyo).OnClock(TweenClock.Game);
        }
        var controller = MakeController();
        for (var i = 0; i < AnimatorCount; i++)
        {
            MakePup(i).Controller = controller;
        }
        // A second in, some of them are on their way from one state to the next.
        for (var i = 0; i < 60; i++)
        {
            App.RunFrame(1 / 60f);
        }
    }

    [Benchmark]
    public void MoveProps() => Tweens.StepGameClock(1 / 60f);

    [Benchmark]
    public void MovePups() => Animator.UpdateAll();

    private static Animator MakePup(int number)
    {
        var pup = new SceneObject("Pup").AddComponent<Animator>();
        // Five speeds from 0.8 to 1.2 pull the pups out of step, so they don't all change state in
        // the same frame. Pup 7 gets 0.8 + 2 * 0.1 = 1.0.
        pup.Speed = 0.8f + number % 5 * 0.1f;
        var bone = pup.Transform;
        for (var i = 0; i < BoneCount; i++)
        {
            // Limbs of five bones each.
            bone = new SceneObject($"Bone{i}", i % 5 == 0 ? pup.Transform : bone).Transform;
        }
        return pup;
    }

    private static AnimatorController MakeController()
    {
        var controller = DataAsset.Create<AnimatorController>();
        controller.Layers.Add(new AnimatorLayer
        {
            Name = "Body",
            States =
            [
                new() { Name = "Walk", Clip = MakeClip(0.8f), Transitions = [new() { To = "Sit", After = 0.9f, Fade = 0.2f }] },
                new() { Name = "Sit", Clip = MakeClip(1.5f), Transitions = [new() { To = "Walk", After = 0.9f, Fade = 0.2f }] },
            ],
        });
        return controller;
    }

    private static AnimationClip MakeClip(float length)
    {
        var clip = new AnimationClip { Name = $"Clip{length}", Length = length, IsLooping = true };
        for (var i = 0; i < BoneCount; i++)
        {
            // The name must match a bone from MakePup, which counts up to the same BoneCount.
            var track = new ClipTrack($"Bone{i}");
            // Nine keys at even distances: a clip of 0.8 s has them at 0, 0.1 and so on to 0.8.
            // Key 8 is a full turn of the sine after key 0, so the loop closes without a jump, and
            // adding i shifts the phase from bone to bone.
            for (var key = 0; key <= 8; key++)
            {
                track.Turns.Add((length * key / 8, new Vector3(MathF.Sin(key * MathF.Tau / 8 + i) * 30, i, 0)));
            }
            clip.Tracks.Add(track);
        }
        return clip;
    }
}

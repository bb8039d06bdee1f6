/*
 * Drives an Animator with a Stand and a Run state and checks the behaviours, components and
 * helpers that listen to it or change it. Most tests pass JSON behaviours to MakeAnimator, which
 * hangs them on Run, then set the Go and Rest triggers and let frames pass in steps of 0.1 s. What
 * is heard goes into lists or counters that are compared with the expected order. The last test
 * leaves the states aside and checks how clip replacements are stacked.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Motion;
using Roded.Animation;
using Roded.Animation.Overrides;
using Roded.Animation.States;
using Roded.Events;

namespace Roded.Tests.Animation;

/// <summary>Listens to the state "Run" as content would have it.</summary>
public sealed class RunListener : AnimatorStateEventHandler
{
    /// <summary>
    /// Entries keep the order in which the handlers were called, so a test can compare order as
    /// well as content.
    /// </summary>
    public readonly List<string> Heard = [];

    protected override void OnStateEntered(IAnimatorBehaviour sender, IAnimatorStateEventArgs args) => Heard.Add("+" + args.StateInfo.Name);
    protected override void OnStateExited(IAnimatorBehaviour sender, IAnimatorStateEventArgs args) => Heard.Add("-" + args.StateInfo.Name);
    protected override void OnStateIKPassed(IAnimatorBehaviour sender, IAnimatorStateEventArgs args) => Heard.Add("reach");
    protected override void OnStateMoved(IAnimatorBehaviour sender, IAnimatorStateEventArgs args) => Heard.Add("move");
    protected override void OnStateUpdated(IAnimatorBehaviour sender, IAnimatorStateEventArgs args) => Heard.Add("update");
    protected override void OnStateMachineEntered(IAnimatorBehaviour sender, IAnimatorStateMachineEventArgs args) => Heard.Add("+group");
    protected override void OnStateMachineExited(IAnimatorBehaviour sender, IAnimatorStateMachineEventArgs args) => Heard.Add("-group");
}

public sealed class Bang : ScriptableEvent
{
    /// <summary>
    /// Counts on the asset itself, so a test that loads the same asset by name can read how often
    /// it was invoked.
    /// </summary>
    public int Count;

    public override void Invoke() => Count++;
}

/// <summary>States that report their events, and change the animator's parameters.</summary>
public sealed class AnimatorStateTests : RodedTest
{
    // A state of one second that goes round, and one to leave it for.
    private Animator MakeAnimator(string behaviours)
    {
        // The clip lasts 1 s, so the normalized time in Run equals the seconds spent there: 2.3 s
        // is 2.3 rounds.
        Write("Run.clip.json", """{ "length": 1, "loop": true, "bones": {} }""");
        // The behaviours text lands inside a JSON array, so it may be empty or hold several
        // objects parted by commas.
        Write("Moves.asset.json", $$"""
            {
              "type": "AnimatorController", "Triggers": ["Go", "Rest"], "Floats": { "Speed": 0, "Wind": 0 }, "Ints": { "Kind": 1 },
              "Layers": [{
                "Name": "Body",
                "States": [
                  { "Name": "Stand", "Transitions": [{ "To": "Run", "When": "Go", "Fade": 0.2 }] },
                  { "Name": "Run", "Clip": "Run", "Transitions": [{ "To": "Stand", "When": "Rest", "Fade": 0.2 }], "Behaviours": [{{behaviours}}] }
                ]
              }]
            }
            """);
        var animator = Make<Animator>("Cat");
        animator.Controller = Engine.Assets.Resources.Load<AnimatorController>("Moves");
        Frames(1);
        return animator;
    }

    private static void Run(Animator animator, int tenths, string trigger = "Go")
    {
        animator.SetTrigger(trigger);
        Frames(tenths, 0.1f);
    }

    [Fact]
    public void A_state_tells_of_each_moment_once_a_visit()
    {
        // Looped is not among the flags, yet it is heard below. The id is written "door" and found
        // as "DOOR", so case does not matter.
        var animator = MakeAnimator("""{ "type": "AnimatorStateEventInvoker", "_id": "door", "_flags": "Entered, Exited, TransitionInEnded, TransitionOutStarted" }""");
        var invoker = AnimatorBehaviour.Find<AnimatorStateEventInvoker>(animator, "DOOR");
        var told = new List<string>();
        invoker.StateEntered += (_, _) => told.Add("enter");
        invoker.StateTransitionInEnded += (_, args) => told.Add("arrive " + args.StateInfo.Name);
        invoker.StateTransitionOutStarted += (_, _) => told.Add("leave");
        invoker.StateExited += (_, _) => told.Add("exit");
        invoker.Looped += (sender, _) => told.Add("round " + sender.Iteration);
        // 23 frames are 2.3 s: the fade of 0.2 s ends first, then the clip comes round at 1 s and
        // at 2 s. Leaving takes another 0.2 s, too short for a third round.
        Run(animator, 23);
        Run(animator, 6, "Rest");
        Assert.Equal(["enter", "arrive Run", "round 1", "round 2", "leave", "exit"], told);
        Run(animator, 1);
        // Disposed in the middle of a visit, the invoker must stay silent about the rest of it, so
        // "enter" remains the last word.
        invoker.Dispose();
        Run(animator, 6, "Rest");
        Assert.Equal("enter", told[^1]);
    }

    [Fact]
    public void A_component_hears_what_it_asked_for_while_it_is_on()
    {
        var animator = MakeAnimator("""{ "type": "AnimatorStateEventInvoker", "_id": "Door", "_flags": "Entered, Exited, Updated" }""");
        // The template needs an Animator of its own for "." to point at. The test then moves the
        // listener to the animator that has the Door behaviour.
        Write("Ear.template.json", """{ "components": [{ "type": "Animator" }, { "type": "RunListener", "_animator": ".", "_behaviourID": "door", "_flags": "Entered, Exited" }] }""");
        var listener = Instantiate(Engine.Assets.Resources.Load<RunListener>("Ear"));
        listener.Animator = animator;
        Run(animator, 5);
        Run(animator, 5, "Rest");
        // The invoker also reports updates, but the listener asked only for Entered and Exited, so
        // its own flags must keep "update" out.
        Assert.Equal(["+Run", "-Run"], listener.Heard);
        listener.ComponentEnabled = false;
        Run(animator, 5);
        Assert.Equal(2, listener.Heard.Count);
    }

    [Theory]
    [InlineData("", "0.5 1.5 2.5 3.5")]
    [InlineData(""", "_iterationInterval": 2""", "0.5 2.5")]
    [InlineData(""", "_isOneShot": true""", "0.5")]
    [InlineData(""", "_useParameter": true, "_parameterName": "Wind", "_parameterMinValue": 1, "_parameterMaxValue": 2""", "2.5")]
    public void A_moment_comes_in_each_round_or_less_often(string settings, string moments)
    {
        var animator = MakeAnimator($$"""{ "type": "AnimatorMoment", "_id": "Step", "_normalizedTime": 0.5{{settings}} }""");
        var told = new List<string>();
        AnimatorBehaviour.Find<AnimatorMoment>(animator, "Step").Triggered += (_, args) => told.Add($"{args.StateInfo.NormalizedTime:0.0}");
        animator.SetTrigger("Go");
        for (var i = 0; i < 38; i++)
        {
            // Whole-number division gives Wind -1, 0, 1 and 2 for ten frames each, the last for
            // eight. The moment at 2.5 meets 1 and is told; the one at 3.5 meets 2 and is not, so
            // the minimum counts as inside the range and the maximum as outside.
            animator.SetFloat("Wind", i / 10 - 1);
            Frames(1, 0.1f);
        }
        Assert.Equal(moments, string.Join(' ', told));
    }

    [Fact]
    public void States_count_draw_and_forget()
    {
        Write("A.asset.json", """{ "type": "Bang" }""");
        Write("B.asset.json", """{ "type": "Bang" }""");
        var animator = MakeAnimator("""
            { "type": "IntParameterIncreaser", "_parameter": { "Name": "Kind" }, "_maxValue": 2 },
            { "type": "FloatParameterRandomizer", "_flags": "Entered", "_parameter": { "Name": "Speed" }, "_minValue": 3, "_maxValue": 4 },
            { "type": "ResetTriggerModifier", "_flags": "Entered", "_resetAllTriggers": true },
            { "type": "RandomScriptableEventInvoker", "_flags": "Entered", "_events": ["A", "B"] }
            """);
        var kinds = new List<int>();
        for (var i = 0; i < 4; i++)
        {
            animator.SetTrigger("Go");
            // Rest is set together with Go. Entering Run must clear it, or the animator would be
            // back in Stand when the state is checked 0.8 s later.
            animator.SetTrigger("Rest");
            Frames(8, 0.1f);
            Assert.Equal("Run", animator.GetCurrentState().Name);
            kinds.Add(animator.GetInt("Kind"));
            Run(animator, 8, "Rest");
        }
        // Kind starts at 1 and may reach 2, after which it begins again at 0: 2, 0, 1, 2.
        Assert.Equal([2, 0, 1, 2], kinds);
        Assert.InRange(animator.GetFloat("Speed"), 3, 4);
        // Four visits give two calls to each event. A free draw would only sometimes do so; here
        // both must have had their turn before either comes again.
        Assert.Equal([2, 2], new[] { "A", "B" }.Select(static name => Engine.Assets.Resources.Load<Bang>(name).Count));
    }

    [Fact]
    public void Several_animators_hear_the_same_and_go_back_to_where_they_were()
    {
        Animator one = MakeAnimator(""), gone = Make<Animator>(), other = Make<Animator>();
        other.Controller = one.Controller;
        // The list is made with an animator that is already destroyed, and SetTrigger must pass
        // over it and still reach the one behind it.
        DestroyNow(gone.SceneObject);
        var all = new AnimatorList([one, gone, other]);
        var snapshots = new AnimatorStateSnapshotStack(one);
        // The first record holds Stand and the second holds Run after about 1.3 rounds. They come
        // back in reverse order.
        snapshots.RecordState();
        all.SetTrigger(new AnimatorParameter("Go"));
        Frames(13, 0.1f);
        Assert.Equal(["Run", "Run"], new[] { one, other }.Select(static animator => animator.GetCurrentState().Name));
        snapshots.RecordState();
        Run(one, 5, "Rest");
        Assert.True(snapshots.RestoreState());
        Assert.Equal("Run", one.GetCurrentState().Name);
        // The whole round is restored too: the time lies above 1 and does not start again from 0.
        Assert.InRange(one.GetCurrentState().NormalizedTime, 1, 1.4f);
        Assert.True(snapshots.RestoreState());
        Assert.Equal("Stand", one.GetCurrentState().Name);
        // With both records used up, RestoreState answers false.
        Assert.False(snapshots.RestoreState());
    }

    [Fact]
    public void Clips_are_exchanged_layer_upon_layer()
    {
        foreach (var clip in (string[])["Walk", "Hop", "Limp", "Skip"])
        {
            Write($"{clip}.clip.json", """{ "length": 1, "bones": {} }""");
        }
        // Hurt replaces both clips. Merry is additive and names only Hop, so on top of Hurt it
        // must leave Walk as Limp.
        Write("Two.asset.json", """{ "type": "ClipController", "_clips": ["Walk", "Hop"] }""");
        Write("Hurt.asset.json", """{ "type": "AnimatorClipOverridesAsset", "_controller": "HurtClips" }""");
        Write("HurtClips.asset.json", """{ "type": "AnimatorOverrideController", "Base": "Two", "Replacements": { "Walk": "Limp", "Hop": "Limp" } }""");
        Write("Merry.asset.json", """{ "type": "AnimatorClipOverridesAsset", "_isAdditive": true, "_controller": "MerryClips" }""");
        Write("MerryClips.asset.json", """{ "type": "AnimatorOverrideController", "Base": "Two", "Replacements": { "Hop": "Skip" } }""");
        Write("Cat.template.json", """{ "components": [{ "type": "Animator", "Controller": "Two" }, { "type": "AnimatorClipOverrides", "_animator": "." }] }""");
        var overrides = Instantiate(Engine.Assets.Resources.Load<AnimatorClipOverrides>("Cat"));
        // Reads the name that plays in place of each clip, or the clip's own name where nothing
        // replaces it. The cast requires the controller to be an override controller, also after
        // Clear.
        string Clips() => string.Join(' ', new[] { "Walk", "Hop" }.Select(clip => ((AnimatorOverrideController)overrides.GetComponent<Animator>().Controller).GetOverride(clip)?.Name ?? clip));
        overrides.PushOverrides(new AnimatorClipOverridesAssetReference("Hurt"));
        // Pushed overrides are given a few frames to take effect before they are read.
        Frames(3);
        Assert.Equal("Limp Limp", Clips());
        overrides.PushOverrides(new AnimatorClipOverridesAssetReference("Merry"));
        Frames(3);
        Assert.Equal("Limp Skip", Clips());
        // Taken off before it was there.
        overrides.PushOverrides(new AnimatorClipOverridesAssetReference("Hurt"));
        Assert.Equal("Hurt", overrides.PopOverrides().Key);
        Frames(3);
        // Had the popped Hurt still arrived, it would lie on top and give "Limp Limp".
        Assert.Equal("Limp Skip", Clips());
        overrides.Clear();
        // Clear takes effect at once, with no frame in between, and leaves nothing to pop, so
        // PopOverrides gives null.
        Assert.Equal("Walk Hop", Clips());
        Assert.Null(overrides.PopOverrides());
    }
}

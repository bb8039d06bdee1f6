/*
 * Checks how loading and unloading are spread over frames, with components that are slow, that
 * wait or that break on purpose. The loader makes these components from files the tests write, so
 * they report through static members, which a test has to reset before it relies on them. Most
 * timing tests switch Loading.IsExact off first and then step frames through FramesUntil until a
 * handle is done. The bounds on frame counts rest on the sleeps inside the hooks, so changing a
 * sleep means looking at the bounds again.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine.Assets;
using Engine.Objects;

namespace Engine.Tests.Assets;

/// <summary>Grows three leaves, the last of which needs something from another thread.</summary>
public sealed class Tree : GrowingComponent
{
    /// <summary>
    /// Static because the loader creates the trees and a test has no instance to hand it to. While
    /// it is open, Grow cannot get past its second step.
    /// </summary>
    public static TaskCompletionSource Sap { get; set; } = new();

    /// <summary>How many leaves it had when it was created.</summary>
    public int Leaves { get; private set; }

    protected override IEnumerable<Task?> Grow()
    {
        yield return null;
        new SceneObject("Leaf", Transform).AddComponent<Leaf>();
        new SceneObject("Leaf", Transform).AddComponent<Leaf>();
        // Growth stops here with two leaves made, so a tree seen too early would count two instead
        // of three.
        yield return Sap.Task;
        new SceneObject("Leaf", Transform).AddComponent<Leaf>();
    }

    protected internal override void OnCreated()
    {
        base.OnCreated();
        // Counted in the hook itself: a value of three shows that Grow had finished before
        // OnCreated ran.
        Leaves = Transform.ChildCount;
    }
}

public sealed class Leaf : SceneComponent
{
    /// <summary>
    /// Counts hooks that ran, not leaves that exist; a leaf inside a template or an unfinished
    /// scene leaves it unchanged.
    /// </summary>
    public static int Created { get; set; }

    protected internal override void OnCreated() => Created++;
}

/// <summary>Takes longer to go than a frame may while somebody plays.</summary>
public sealed class Stump : SceneComponent
{
    public static List<string> Gone { get; } = [];

    protected internal override void OnDestroyed()
    {
        Gone.Add(SceneObject.Name);
        // Long enough that three stumps do not fit into one frame's share of the work, which the
        // unloading test relies on.
        System.Threading.Thread.Sleep(2);
    }
}

/// <summary>Takes its time to wake up, and remembers how many others were awake when it had its first frame.</summary>
public sealed class Dormouse : SceneComponent
{
    public static List<string> Story { get; } = [];

    protected internal override void OnCreated()
    {
        Story.Add("created");
        System.Threading.Thread.Sleep(4);
    }

    protected internal override void OnEnabled() => Story.Add("enabled");

    protected internal override void OnFirstFrame() => Story.Add("first frame");

    protected internal override void OnFrame() => Story.Add("frame");
}

/// <summary>Has more to put away than a frame has time for.</summary>
public sealed class Hoard : SceneComponent, IEndsInSteps
{
    public static int Left { get; set; }

    public static int LeftAtEnd { get; set; }

    public bool EndNext()
    {
        System.Threading.Thread.Sleep(4);
        // True asks for another step. With Left at 5 the calls leave 4, 3, 2, 1 and 0, so the
        // fifth one returns false and ends it.
        return --Left > 0;
    }

    /// <summary>
    /// Copies the count at the moment of destruction, so anything other than 0 means the object
    /// went before its steps were through.
    /// </summary>
    protected internal override void OnDestroyed() => LeftAtEnd = Left;
}

/// <summary>Makes each frame as long as it likes.</summary>
public sealed class Sloth : SceneComponent
{
    public int Milliseconds { get; set; }

    protected internal override void OnFrame() => System.Threading.Thread.Sleep(Milliseconds);
}

/// <summary>Breaks before it is even there.</summary>
public sealed class Stillborn : SceneComponent
{
    /// <summary>
    /// Throws in the field initializer, so the constructor fails and no hook of this component can
    /// run.
    /// </summary>
    private readonly int _length = ((string?)null)!.Length;

    public override string ToString() => _length.ToString();
}

public sealed class ArrivalTests : EngineTest
{
    /// <summary>
    /// The test framework makes a new instance for each test, so each starts with an open Sap and a
    /// count of zero.
    /// </summary>
    public ArrivalTests()
    {
        (Tree.Sap, Leaf.Created) = (new TaskCompletionSource(), 0);
        Write("Wood.scene.json", """{ "objects": [{ "name": "Oak", "components": ["Tree"] }] }""");
        Write("Oak.template.json", """{ "components": ["Tree"] }""");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_grows_is_there_before_any_hook_and_nobody_waits_for_it(bool isScene)
    {
        Loading.IsExact = false;
        AssetHandle handle = isScene ? Scenes.LoadAsync("Wood", LoadMode.Additive) : Loading.InstantiateAsync("Oak");
        // What is read in the background takes its time.
        for (var i = 0; i < 200; i++)
        {
            Frames(1);
            System.Threading.Thread.Sleep(1);
        }
        // After 200 frames there has been ample time to read the file, so only the open Sap can be
        // holding the handle back. Two leaves may be made by now, but none has had its hook.
        Assert.False(handle.IsDone);
        Assert.Equal(0, Leaf.Created);

        Tree.Sap.SetResult();
        // Run steps one frame and returns true, so the condition both drives the loader and asks
        // whether it has finished.
        Assert.True(System.Threading.SpinWait.SpinUntil(() => Run() && handle.IsDone, 30_000));
        Assert.Equal(AssetStatus.Succeeded, handle.Status);
        // Three leaf hooks ran, and the tree already had its three children when its own hook ran.
        Assert.Equal((3, 3), (Leaf.Created, Scenes.FindComponents<Tree>().Single().Leaves));

        static bool Run()
        {
            Frames(1);
            return true;
        }
    }

    [Fact]
    public void A_template_has_grown_when_it_is_loaded_and_its_copies_take_that_along()
    {
        var template = Loading.LoadAsync<SceneObject>("Oak");
        Tree.Sap.SetResult();
        Frames(2);
        Assert.Equal(3, template.Result!.Transform.ChildCount);
        // The leaves exist as children of the template, but a template gets no hooks; only copies
        // do.
        Assert.Equal(0, Leaf.Created);
        foreach (var _ in new[] { 1, 2 })
        {
            Assert.Equal(3, Instantiate(template.Result).GetComponent<Tree>()!.Leaves);
        }
        // Two copies with three leaves each. A copy that grew anew would have more than the three
        // children asserted above.
        Assert.Equal(6, Leaf.Created);
    }

    [Fact]
    public void Made_at_once_it_has_grown_when_it_is_created()
    {
        Tree.Sap.SetResult();
        // Sap is completed beforehand, as Make returns the component at once and steps no frame in
        // which the growth could go on.
        Assert.Equal(3, Make<Tree>().Leaves);
    }

    [Fact]
    public void One_component_that_cannot_be_made_takes_nothing_with_it()
    {
        Write("Wood.scene.json", """{ "objects": [{ "name": "A", "components": ["Stillborn", "Leaf"] }, { "name": "B", "components": ["Leaf"] }] }""");
        Assert.NotNull(Scenes.Load("Wood", LoadMode.Additive));
        // One leaf shares its object with the broken component and the other stands in the next
        // object; both must come through.
        Assert.Equal(2, Leaf.Created);
        Assert.Contains("Stillborn", Assert.Single(Complaints), StringComparison.Ordinal);
    }

    [Fact]
    public void While_somebody_plays_a_place_goes_piece_by_piece_without_what_somebody_takes_away()
    {
        Stump.Gone.Clear();
        Write("Clearing.scene.json", """{ "objects": [{ "name": "A", "components": ["Stump"] }, { "name": "B", "components": ["Stump"] }, { "name": "C", "components": ["Stump"] }] }""");
        var clearing = Scenes.Load("Clearing", LoadMode.Additive)!;
        (Loading.IsExact, Loading.IsBesidePlay) = (false, true);
        // Starts at -1 so that an Unloaded event that never came cannot pass for one that came
        // with nothing gone.
        var goneWhenTold = -1;
        Scenes.Unloaded += _ => goneWhenTold = Stump.Gone.Count;
        var unloading = Scenes.UnloadAsync(clearing);
        FramesUntil(() => Stump.Gone.Count > 0);
        // At least one stump is gone but not all three, which shows that the unloading stopped
        // between two objects.
        Assert.InRange(Stump.Gone.Count, 1, 2);
        Assert.False(unloading.IsDone);
        // The last root is the one still standing at this point. Moving it under an object outside
        // the scene must take it off the list of what is to go.
        var saved = clearing.Roots[^1];
        saved.Transform.SetParent(new SceneObject("Pup").Transform);
        FramesUntil(() => unloading.IsDone);
        Assert.Equal(["A", "B"], Stump.Gone);
        // The event comes after the last destruction, not when the unloading begins.
        Assert.Equal(2, goneWhenTold);
        Assert.True(Alive(saved));
    }

    [Fact]
    public void A_large_scene_wakes_up_over_several_frames_and_has_its_first_when_all_are_awake()
    {
        // Starts above the limit so that the loop makes at least one nest.
        var frames = int.MaxValue;
        // A busy machine wakes one in each frame, and their hooks follow in frames of their own. Where it does something else in between,
        // another nest has more luck.
        for (var i = 0; i < 10 && frames > 7; i++)
        {
            var nest = AddNest();
            // Frames before the first dormouse wakes are spent reading the file and are left out
            // of the count.
            frames = FramesUntil(() => nest.IsDone, whileTrue: () => Dormouse.Story.Count > 0);
            Frames(1);
            nest.Release();
        }
        // Fewer than two would mean that all five woke in one frame.
        Assert.InRange(frames, 2, 7);
        // The hooks come in whole groups: no dormouse is enabled before the last is created, and
        // none has a frame before the last had its first.
        Assert.Equal([.. Enumerable.Repeat("created", 5), .. Enumerable.Repeat("enabled", 5), .. Enumerable.Repeat("first frame", 5), .. Enumerable.Repeat("frame", 5)], Dormouse.Story.Take(20));
    }

    [Fact]
    public void A_large_scene_that_nobody_wants_any_more_goes_before_it_is_awake()
    {
        var nest = AddNest();
        FramesUntil(() => Dormouse.Story.Count > 0);
        nest.Release();
        FramesUntil(() => Scenes.Find("Nest") is null);
        // Compares whole entries, so this looks for the ordinary frame hook and would not notice a
        // "first frame".
        Assert.DoesNotContain("frame", Dormouse.Story);
    }

    // Adds a scene with five dormice, which note what happens to them.
    private AssetHandle<Scene> AddNest()
    {
        Dormouse.Story.Clear();
        Write("Nest.scene.json", $$"""{ "objects": [{{string.Join(", ", Enumerable.Repeat("""{ "components": ["Dormouse"] }""", 5))}}] }""");
        Loading.IsExact = false;
        return Scenes.AddLarge("Nest");
    }

    [Fact]
    public void Who_has_much_to_put_away_does_so_over_several_frames()
    {
        Hoard.Left = 5;
        Write("Burrow.scene.json", """{ "objects": [{ "components": ["Hoard"] }] }""");
        var burrow = Scenes.Load("Burrow", LoadMode.Additive)!;
        Loading.IsExact = false;
        var leaving = Scenes.UnloadAsync(burrow);
        // Five steps of 4 ms each; fewer than three frames would mean that they were not spread
        // out.
        Assert.InRange(FramesUntil(() => leaving.IsDone), 3, 100);
        Assert.Equal(0, Hoard.LeftAtEnd);
    }

    // How many frames it took, or those for which something else was true already.
    private static int FramesUntil(Func<bool> isDone, Func<bool>? whileTrue = null)
    {
        // A frame counts unless whileTrue returns false after it; without whileTrue the null
        // result is not false, so each frame counts. The loop gives up after 2000 frames, and the
        // assertion then fails instead of returning a number that means nothing.
        var frames = 0;
        for (var i = 0; i < 2000 && !isDone(); i++)
        {
            Frames(1);
            frames += whileTrue?.Invoke() is false ? 0 : 1;
            System.Threading.Thread.Sleep(1);
        }
        Assert.True(isDone());
        return frames;
    }

    [Fact]
    public void While_somebody_plays_what_loads_leaves_out_a_frame_that_takes_long()
    {
        var sloth = Make<Sloth>();
        (Loading.IsExact, Loading.IsBesidePlay) = (false, true);
        var steps = 0;
        // The old count is compared, and it is not below zero here, so the step reports false each
        // time. The test relies on being called again in later frames all the same.
        Loading.DoInSteps(() => steps++ < 0);
        WaitForSteps();
        // Should one have taken long by chance, it no longer counts as usual.
        Frames(60);
        steps = 0;
        sloth.Milliseconds = 50;
        Frames(1);
        // The sloth's 50 ms used up the frame, so the step must not have been called in it.
        Assert.Equal(0, steps);
        sloth.Milliseconds = 0;
        WaitForSteps();

        void WaitForSteps()
        {
            // Waits up to 200 frames for one call and then sets the count back, so the next wait
            // needs a new call.
            for (var i = 0; i < 200 && steps == 0; i++)
            {
                Frames(1);
            }
            Assert.NotEqual(0, steps);
            steps = 0;
        }
    }
}

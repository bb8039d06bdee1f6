/*
 * Checks when component hooks run, and in what order, as scene objects are made, switched, copied
 * and destroyed, and when the app ends. Teller components append their object's name and the hook
 * to the shared list s_calls, then run an optional action that can interfere from inside the hook.
 * A test moves the engine on with Frames and compares the list, often through Take, which also
 * empties it for the next comparison. Two tests use weak references instead, to see that destroyed
 * things can be collected.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Threading;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Tests.Objects;

public sealed class LifecycleTests : EngineTest
{
    /// <summary>
    /// Static, because the nested Teller holds no reference to the running test. xUnit makes a new
    /// test object per case, so the constructor empties it each time.
    /// </summary>
    private static readonly List<string> s_calls = [];

    public LifecycleTests() => s_calls.Clear();

    private class Teller : SceneComponent
    {
        public Action<string>? On;
        public Teller? Friend;

        protected internal override void OnCreated() => Tell("created");
        protected internal override void OnEnabled() => Tell("enabled");
        protected internal override void OnFirstFrame() => Tell("first");
        protected internal override void OnFrame() => Tell("frame");
        protected internal override void OnLateFrame() => Tell("late");
        protected internal override void OnDisabled() => Tell("disabled");
        protected internal override void OnDestroyed() => Tell("destroyed");

        private void Tell(string what)
        {
            // The line is written before the action runs, so a hook that throws still shows up and
            // whatever the action sets off is listed after it.
            s_calls.Add($"{SceneObject.Name} {what}");
            On?.Invoke(what);
        }
    }

    private static string[] Take()
    {
        var calls = s_calls.ToArray();
        s_calls.Clear();
        return calls;
    }

    [Fact]
    public void A_tree_hears_all_creations_before_anyone_is_enabled_and_starts_in_a_frame()
    {
        var root = new SceneObject("A", active: false);
        root.AddComponent<Teller>();
        new SceneObject("B", root.Transform).AddComponent<Teller>();
        new SceneObject("C", root.Transform, active: false).AddComponent<Teller>();
        Assert.Empty(Take());

        // Switching A on reaches B, but C is off in its own right and stays silent until it is
        // switched on itself. The whole active part is created before enabling starts, so
        // OnEnabled can rely on its neighbours.
        root.SetActive(true);
        Assert.Equal(["A created", "B created", "A enabled", "B enabled"], Take());
        Frames(1);
        Assert.Equal(["A first", "B first", "A frame", "B frame", "A late", "B late"], Take());
        root.Transform.Find("C")!.SceneObject.SetActive(true);
        Assert.Equal(["C created", "C enabled"], Take());
    }

    [Fact]
    public void Destroyed_things_are_missing_at_once_and_end_with_the_frame_disabled_first()
    {
        var parent = new SceneObject("P");
        var child = Make<Teller>("A", parent.Transform);
        var saved = Make<Teller>("S", parent.Transform);
        Frames(1);
        Take();

        Destroy(parent);
        Destroy(parent);
        Assert.False(Alive(parent));
        Assert.False(Alive(child));
        // Moving S out from under P saves it, because the destruction itself waits for the end of
        // the frame. A gets no more frame or late hooks, since it counts as missing from the call
        // of Destroy on.
        saved.Transform.SetParent(null);
        Assert.True(Alive(saved));
        Assert.Empty(Take());
        Frames(1);
        Assert.Equal(["S frame", "S late", "A disabled", "A destroyed"], Take());
        Frames(1);
        Assert.Equal(["S frame", "S late"], Take());
    }

    [Fact]
    public void Whoever_keeps_a_destroyed_object_keeps_nothing_else_of_its_tree()
    {
        var (kept, others) = MakeAndDestroyTree();
        GC.Collect();
        Assert.All(others, static other => Assert.False(other.TryGetTarget(out _)));
        Assert.Equal(3, kept.Transform.Position.X);
    }

    // Apart, so that no local holds the tree.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (SceneObject, WeakReference<SceneComponent>[]) MakeAndDestroyTree()
    {
        var root = new SceneObject("Root");
        root.Transform.Position = new Vector3(3, 0, 0);
        var kept = new SceneObject("Kept", root.Transform);
        var drawn = kept.AddComponent<MeshRenderer>();
        drawn.Mesh = new Mesh();
        _ = drawn.Bounds;
        // One component below the kept object, one beside it and one on it: holding the object
        // must hold none of them.
        WeakReference<SceneComponent>[] others = [new(Make<Teller>("Below", kept.Transform)), new(Make<Teller>("Beside", root.Transform)), new(drawn)];
        Destroy(root);
        Frames(1);
        return (kept, others);
    }

    [Fact]
    public void The_engine_remembers_no_component_that_is_gone()
    {
        var types = typeof(SceneComponent).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(SceneComponent)) && !type.IsAbstract && !type.IsAssignableTo(typeof(Transform))).ToArray();
        var gone = Array.ConvertAll(types, MakeAndDestroy);
        // New objects take the memory in which the last ones may still lie.
        _ = Array.ConvertAll(types, MakeAndDestroy);
        string[] left = [];
        // Work in the background may hold one a moment longer.
        SpinWait.SpinUntil(() =>
        {
            // The second collection takes what finalizers let go of after the first. If something
            // stays held, the wait gives up after 30 seconds and left names the types, found by
            // the index they share with gone.
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GC.Collect();
            left = [.. types.Where((_, i) => gone[i].IsAlive).Select(static type => type.Name)];
            return left.Length == 0;
        }, 30_000);
        Assert.Empty(left);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference MakeAndDestroy(Type type)
    {
        var thing = new SceneObject("Thing", onCanvas: true);
        var component = thing.AddComponent(type);
        // Two frames take the component past its first one, and going off and on enables it a
        // second time. An entry added twice but taken back once would keep it reachable.
        Frames(2);
        thing.SetActive(false);
        thing.SetActive(true);
        Destroy(thing);
        Frames(2);
        return new WeakReference(component);
    }

    [Fact]
    public void Last_hooks_may_make_objects_and_destroy_others()
    {
        var other = Make<Teller>("O");
        // The action is set after Make returns, so it misses created and enabled. O is destroyed
        // from within A's last hook yet must end in the same frame, so the engine has to take in
        // what is added while it clears up.
        Make<Teller>("A").On = what =>
        {
            if (what == "destroyed")
            {
                Make<Teller>("N");
                Destroy(other.SceneObject);
            }
        };
        Destroy(Scenes.FindObject("A"));
        Frames(1);
        Assert.Contains("N enabled", s_calls);
        Assert.Equal("O destroyed", s_calls[^1]);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Last_hooks_may_destroy_their_own_object_and_save_what_is_below_it()
    {
        Teller first = Make<Teller>("A"), saved = Make<Teller>("B", first.Transform), second = Make<Teller>("C");
        first.On = what =>
        {
            if (what == "disabled")
            {
                // A is already on its way out here. Ending it again from within must still give a
                // single destroyed line and leave C its turn, and B survives although it is moved
                // away only afterwards.
                DestroyNow(first.SceneObject);
                saved.Transform.SetParent(null);
            }
        };
        Destroy(first.SceneObject);
        Destroy(second.SceneObject);
        Take();
        Frames(1);
        Assert.Equal(["A disabled", "A destroyed", "C disabled", "C destroyed"], Take());
        Frames(1);
        // B was still below a destroyed object when the last frame ran, so its first frame is this
        // one. It was never switched off, hence no enabled line.
        Assert.Equal(["B first", "B frame", "B late"], Take());
    }

    [Fact]
    public void An_exception_in_a_hook_is_logged_and_the_others_go_on()
    {
        Make<Teller>("A").On = _ => throw new InvalidOperationException("broken");
        Make<Teller>("B");
        Frames(1);
        Assert.Contains("B late", s_calls);
        // Three complaints, from first, frame and late; created and enabled had run before the
        // action was set.
        Assert.Equal(3, Complaints.Count(line => line == "InvalidOperationException: broken [A (Teller)]"));
    }

    [Fact]
    public void What_is_switched_on_again_while_it_is_being_switched_off_goes_on_whole()
    {
        var thing = new SceneObject("A");
        // On disabled this switches the object on again; on other hooks it sets the state the
        // object already has. The outer SetActive(false) must then not leave the second Teller
        // off. Both write "A frame", hence the count of 2 below.
        thing.AddComponent<Teller>().On = what => thing.SetActive(what == "disabled" || thing.ActiveSelf);
        var second = thing.AddComponent<Teller>();
        Frames(1);
        thing.SetActive(false);
        Assert.True(second.IsActiveAndEnabled);
        Take();
        Frames(1);
        Assert.Equal(2, Take().Count(call => call == "A frame"));
    }

    private sealed class Namesake : SceneComponent
    {
        public int Frames;

        protected internal override void OnFrame() => Frames++;

        /// <summary>
        /// Neither this overload nor the method below overrides a hook. If the engine picked hooks
        /// by name alone, a call to either would throw and end up in Complaints.
        /// </summary>
        private void OnFrame(string other) => throw new InvalidOperationException(other);

        private void OnTriggerEntered(SceneObject other) => OnFrame(other.Name);
    }

    [Fact]
    public void A_method_that_is_only_called_like_a_hook_is_none()
    {
        var component = Make<Namesake>();
        Frames(1);
        Assert.Equal(1, component.Frames);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_component_may_go_or_switch_others_off_while_the_frame_is_walked()
    {
        var last = default(Teller)!;
        Make<Teller>("A").On = what =>
        {
            if (what == "frame")
            {
                last.SceneObject.SetActive(false);
                Make<Teller>("N");
            }
        };
        last = Make<Teller>("L");
        Frames(1);
        // A comes before L in the walk, so L has to be skipped although it was active when the
        // frame began. N is enabled at once but its first frame has to wait.
        Assert.DoesNotContain("L frame", s_calls);
        Assert.DoesNotContain("N first", s_calls);
        Assert.Contains("N enabled", s_calls);
    }

    [Fact]
    public void Copies_are_deep_and_lead_to_themselves()
    {
        var root = Make<Teller>("Root");
        var child = Make<Teller>("Child", root.Transform);
        var outside = Make<Teller>("Outside");
        root.Friend = child;
        child.Friend = outside;
        child.Transform.LocalPosition = new(1, 2, 3);

        // The copy goes under its own original, so copying must not take in the copy itself.
        // Root's friend lies inside the tree and is replaced by the new Child; Outside lies beyond
        // it and stays shared.
        var copy = Instantiate(root, root.Transform);
        Assert.Equal("Root(Clone)", copy.SceneObject.Name);
        var copiedChild = copy.Transform.GetChild(0).GetComponent<Teller>();
        Assert.Equal("Child", copiedChild!.SceneObject.Name);
        Assert.Same(copiedChild, copy.Friend);
        Assert.Same(outside, copiedChild.Friend);
        Assert.Equal(new(1, 2, 3), copiedChild.Transform.LocalPosition);
        Assert.Contains("Root(Clone) created", s_calls);
    }

    [Fact]
    public void Quitting_says_so_before_anything_goes_and_writes_last()
    {
        var quitting = false;
        // IsQuitting has to be set before anything is destroyed, so that a last hook can tell the
        // app's end from an ordinary destruction. What WriteLast was given runs after those hooks.
        Make<Teller>("A").On = what => quitting |= what == "destroyed" && App.IsQuitting;
        App.WriteLast(() => s_calls.Add("written"));
        App.End();
        Assert.True(quitting);
        Assert.Equal(["A disabled", "A destroyed", "written"], s_calls.TakeLast(3));
    }
}

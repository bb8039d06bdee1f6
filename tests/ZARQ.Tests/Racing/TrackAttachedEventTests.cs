/*
 * Puts events on two paths and checks which of them a vehicle meets, how an alternator hands
 * activity from one to the next, and how an event follows its path. MakeEvent gives an event its
 * path and ratio, and the shared TrackAttachedEventController then finds it without being told by
 * the test. The last test leaves the events aside and lets a held key give an anchor its path.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Engine.Numbers;
using Roded.Gameplay.Tracks;
using Roded.Gameplay.Tracks.Track.AttachedEvents;

namespace ZARQ.Tests.Racing;

/// <summary>What happens to a vehicle that comes by on a track.</summary>
public sealed class TrackAttachedEventTests : GameTest
{
    private readonly TrackPath _first = Make<TrackPath>("First");
    private readonly TrackPath _second = Make<TrackPath>("Second");

    private static T MakeEvent<T>(TrackPath path, float ratio, params TrackAttachedEvent[] alternates) where T : TrackAttachedEvent
    {
        // The name is made of path and ratio, as in "First0.2", and the expected texts below are
        // written in these names.
        var made = Make<T>($"{path.SceneObject.Name}{ratio}");
        (made.TrackPath, made.RatioOnPath) = (path, ratio);
        if (alternates.Length > 0)
        {
            // The field is private and found by its name, so renaming it breaks this at run time
            // and not in the build. GetField does not see private fields of a base class, so T has
            // to be the class that declares it.
            typeof(T).GetField("_trackAttachedEvents", System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic)!.SetValue(made, new List<TrackAttachedEvent>(alternates));
        }
        return made;
    }

    /// <summary>
    /// Within a path, an event at the starting ratio is met and one at the final ratio is not: 0.2
    /// counts from 0.2 to 0.6, but not from 0.6 to 0.2. Across two paths the one at the end, 0.95,
    /// is met as well. First is listed before Second even on the way back.
    /// </summary>
    [Theory]
    [InlineData("First", 0.2f, "First", 0.6f, "First0.2 First0.5")]
    [InlineData("First", 0.6f, "First", 0.2f, "First0.5")]
    [InlineData("First", 0.9f, "Second", 0.1f, "First0.95 Second0")]
    [InlineData("Second", 0.05f, "First", 0.95f, "First0.95 Second0")]
    [InlineData("First", 0.3f, "First", 0.4f, "")]
    public void A_vehicle_meets_what_lies_on_its_way(string from, float start, string to, float end, string expected)
    {
        foreach (var ratio in new[] { 0.2f, 0.5f, 0.95f })
        {
            MakeEvent<TrackAttachedEvent>(_first, ratio);
        }
        MakeEvent<TrackAttachedEvent>(_second, 0);
        MakeEvent<TrackAttachedEvent>(_second, 0.5f);
        var met = TrackAttachedEventController.Instance.GetAllTrackAttachedEventBetweenRatios(Path(from), start, Path(to), end);
        Assert.Equal(expected, string.Join(' ', met.Select(static one => one.SceneObject.Name)));

        // Attributes take only constants, so the cases name the paths and this finds them.
        TrackPath Path(string name) => name == "First" ? _first : _second;
    }

    [Theory]
    [InlineData(TrackAlternatorMode.Loop, "0 1 2 0 1")]
    [InlineData(TrackAlternatorMode.RepeatLast, "0 1 2 2 2")]
    [InlineData(TrackAlternatorMode.None, "0 1 2 - -")]
    public void Of_several_one_is_active_and_with_each_vehicle_the_next(TrackAlternatorMode mode, string expected)
    {
        var events = Enumerable.Range(0, 3).Select(i => MakeEvent<TrackAttachedEvent>(_first, i * 0.1f)).ToArray();
        var alternator = MakeEvent<TrackAttachedEventAlternator>(_first, 0.5f, events);
        typeof(TrackAttachedEventAlternator).GetField("_alternatorMode", System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic)!.SetValue(alternator, mode);
        (events[1].IsEventActive, events[2].IsEventActive) = (false, false);
        var active = new List<string>();
        for (var i = 0; i < 5; i++)
        {
            // Noted before the trigger, so each entry shows what the next vehicle will find; "-"
            // means that no event is active any more.
            active.Add(events.Count(static one => one.IsEventActive) == 0 ? "-" : $"{System.Array.FindIndex(events, static one => one.IsEventActive)}");
            alternator.Trigger(null, true);
        }
        Assert.Equal(expected, string.Join(' ', active));
    }

    [Fact]
    public void What_stands_on_a_path_goes_along_when_the_path_moves_and_is_forgotten_when_it_goes()
    {
        var anchor = MakeEvent<TrackAttachedEvent>(_first, 0.5f);
        // The four points form one curve, whose middle is (0 + 3 * 3 + 3 * 7 + 10) / 8 = 5; the
        // anchor at ratio 0.5 has to move there.
        _first.Points = [Vector3.Zero, new Vector3(0, 0, 3), new Vector3(0, 0, 7), new Vector3(0, 0, 10)];
        _first.OnPathUpdated();
        _first.OnBezierFinishedUpdatedInEditor();
        Assert.True(Vector3.Distance(new Vector3(0, 0, 5), anchor.Transform.Position) < 0.1f);
        Assert.True(anchor.Transform.Forward.Z > 0.99f);
        Destroy(anchor.SceneObject);
        // The controller is asked a frame later, when the destruction has taken effect.
        Frames(1);
        Assert.Equal(0, TrackAttachedEventController.Instance.Count);
    }

    [Fact]
    public void A_key_brings_anchors_to_a_place_as_long_as_it_is_held()
    {
        var (anchor, place) = (Make<TrackAttachedAnchor>("Anchor"), new TrackAttachedAnchorPosition { TrackPath = _first });
        var helper = new TrackAttachedAnchorHelper((int)Key.P, _ => place, static (anchor, at, isHeld) => anchor.TrackPath = isHeld ? at.TrackPath : null);
        helper.ProcessHelperFunction(new KeyStroke(Key.Q, IsDown: true));
        Assert.False(helper.IsBeingUsed);
        helper.ProcessHelperFunction(new KeyStroke(Key.P, IsDown: true));
        // Letting go of another key must not end the hold on P.
        helper.CheckFunctionRelease(new KeyStroke(Key.Q, IsDown: false));
        helper.ApplyFunction(anchor);
        Assert.Equal(_first, anchor.TrackPath);
        helper.CheckFunctionRelease(new KeyStroke(Key.P, IsDown: false));
        // Applying after the release passes isHeld as false, which is what takes the path away
        // again.
        helper.ApplyFunction(anchor);
        Assert.Null(anchor.TrackPath);
    }
}

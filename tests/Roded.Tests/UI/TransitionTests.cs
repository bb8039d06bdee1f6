using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.UI;
using Roded.UI.Transitions;

namespace Roded.Tests.UI;

public class TransitionTests : KitTest
{
    [Fact]
    public void A_move_goes_on_from_where_the_thing_stands()
    {
        var (move, place) = Start<MoveTransitionAsset>(new Vector3(0, 100, 0), 0.5f, relative: true);
        Assert.Equal("started", Heard);
        Frames(20);
        Assert.InRange(place.AnchoredPosition.Y, 11, 109);
        Frames(20);
        Assert.Equal((new Vector2(10, 110), "completed"), (place.AnchoredPosition, Heard));

        move.StartTransition();
        Frames(10);
        move.StopTransition();
        var halfway = place.AnchoredPosition;
        Frames(40);
        Assert.Equal((halfway, "started stopped"), (place.AnchoredPosition, Heard));

        // A transition that is skipped is at its target at once, and reports that once.
        move.StartTransition();
        move.CompleteTransition();
        Assert.Equal((halfway + new Vector2(0, 100), "started completed"), (place.AnchoredPosition, Heard));
    }

    [Fact]
    public void A_pulse_beats_as_often_as_it_should_and_ends_as_it_began()
    {
        var (pulse, place) = Start<PulseTransitionAsset>(Vector3.One * 2, 0.2f);
        Frames(106);
        Assert.Equal("started", Heard);
        Frames(4);
        Assert.Equal((Vector3.One, "completed"), (place.LocalScale, Heard));

        pulse.StartTransition();
        Frames(8);
        Assert.NotEqual(Vector3.One, place.LocalScale);
        pulse.StopTransition();
        Assert.Equal((Vector3.One, "started completed stopped"), (place.LocalScale, Heard));

        // A second start in the middle of a beat.
        pulse.StartTransition();
        Frames(8);
        pulse.StartTransition();
        Frames(110);
        Assert.Equal((Vector3.One, "started started completed"), (place.LocalScale, Heard));
    }

    [Fact]
    public void A_stopped_scale_stays_as_it_is()
    {
        var (scale, place) = Start<ScaleTransitionAsset>(Vector3.One * 2, 0.5f);
        Frames(10);
        scale.StopTransition();
        Frames(40);
        Assert.InRange(place.LocalScale.X, 1.01f, 1.99f);
        Assert.Equal("started stopped", Heard);

        // A second start must leave nothing running.
        var size = place.LocalScale;
        scale.StartTransition();
        scale.StartTransition();
        scale.StopTransition();
        Frames(40);
        Assert.Equal((size, "started started stopped"), (place.LocalScale, Heard));
    }

    [Fact]
    public void An_element_that_is_shown_while_it_hides_only_tells_that_it_is_shown()
    {
        var hide = DataAsset.Create<ScaleTransitionAsset>();
        var show = DataAsset.Create<ScaleTransitionAsset>();
        Fill(show, "_target", Vector3.One);
        hide.Duration = show.Duration = 0.2f;
        var thing = new SceneObject("Element", Canvas.Transform, active: false);
        var element = thing.AddComponent<UIElementBehaviour>();
        Fill(element, "_hideTransition", hide);
        Fill(element, "_showTransition", show);
        element.Hidden += _ => HeardOnes.Add("hidden");
        element.Shown += _ => HeardOnes.Add("shown");

        // Asked for before it was there.
        element.Show();
        element.Hide();
        thing.SetActive(true);
        Frames(20);
        Assert.Equal("shown", Heard);

        element.Hide();
        Frames(5);
        element.Show();
        Frames(20);
        Assert.Equal("shown", Heard);
        element.Hide();
        Frames(20);
        Assert.Equal((Vector3.Zero, "hidden"), (thing.Transform.LocalScale, Heard));
        Assert.False(Alive(hide.Subject));
    }

    private (T, RectTransform) Start<T>(Vector3 target, float seconds, bool relative = false) where T : TransitionAsset, new()
    {
        var transition = DataAsset.Create<T>();
        Fill(transition, "_target", target);
        Fill(transition, "_easeType", Ease.Linear);
        if (relative)
        {
            Fill(transition, "_isRelative", true);
        }
        if (transition is PulseTransitionAsset)
        {
            Fill(transition, "_pulseCount", 2);
            Fill(transition, "_pulseInterval", 0.5f);
        }
        transition.Duration = seconds;
        var place = Put<ZUIImage>("Subject", Canvas.Transform, 50, 50, 10, 10).RectTransform;
        transition.Subject = place;
        transition.Started += _ => HeardOnes.Add("started");
        transition.Completed += _ => HeardOnes.Add("completed");
        transition.Stopped += _ => HeardOnes.Add("stopped");
        transition.StartTransition();
        return (transition, place);
    }
}

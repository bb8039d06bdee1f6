using System.Linq;
using System.Reflection;
using Engine.Objects;
using Roded.Touches;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What all things share, such as touches and hints, is lent: it comes back, and only when nobody needs it any more.</summary>
public sealed class BorrowingTests : WorldObjectTest
{
    private const string NoTouches = """
        [{ "type": "WorldObjectTriggerBehaviour", "TriggerOnActivate": true, "TriggerOnce": false, "BehaviorsToTrigger": [{ "type": "TouchManagerBehaviour", "SetHandlingTouches": true }] },
         { "type": "WorldObjectTriggerBehaviour", "TriggerOnDeactivate": true, "TriggerOnce": false, "BehaviorsToTrigger": [{ "type": "TouchManagerBehaviour", "SetHandlingTouches": true, "IsHandlingTouches": true }] }]
        """;

    private const string NoHints = """{ "type": "ActivityHintStatusBehaviour", "TriggerOnActivate": true, "OnActivateHintStatus": false, "TriggerOnDeactivate": true, "OnDeactivateHintStatus": true }""";

    private readonly HintService _hints = Make<HintService>("Hints");

    public BorrowingTests()
    {
        Locator.Set(_hints);
        TouchManager.PrewarmInstance();
    }

    private static bool AreTouchesOn => TouchManager.Instance.IsHandlingTouches;

    [Fact]
    public void Touches_stay_off_until_the_last_film_is_over()
    {
        var film = $$"""{ "states": [{ "name": "Rests" }, { "name": "Film", "then": "Rests", "do": {{NoTouches}} }] }""";
        var (lesson, other) = (Place(film), Place(film));
        lesson.Context.SetState("Film");
        other.Context.SetState("Film");
        other.ForceEndCurrentState();
        Assert.False(AreTouchesOn);
        lesson.ForceEndCurrentState();
        Assert.True(AreTouchesOn);
    }

    [Fact]
    public void Of_two_films_in_a_row_the_second_keeps_touches_off_too()
    {
        var thing = Place($$"""{ "states": [{ "name": "Rests" }, { "name": "One", "do": {{NoTouches}} }, { "name": "Two", "then": "Rests", "do": {{NoTouches}} }] }""");
        thing.Context.SetState("One");
        thing.ForceEndCurrentState();
        Assert.False(AreTouchesOn);
        thing.ForceEndCurrentState();
        Assert.True(AreTouchesOn);
    }

    [Fact]
    public void What_a_later_state_would_have_given_back_comes_back_when_the_player_gives_up()
    {
        var thing = Place("""
            { "states": [
              { "name": "Waits" },
              { "name": "Begins", "do": [{ "type": "WorldObjectTriggerBehaviour", "TriggerOnActivate": true, "BehaviorsToTrigger": [{ "type": "TouchManagerBehaviour", "SetHandlingTouches": true }] }] },
              { "name": "Goes on" } ] }
            """);
        thing.Context.SetState("Begins");
        thing.ForceEndCurrentState();
        Assert.False(AreTouchesOn);
        thing.ForceRestartContext();
        Assert.True(AreTouchesOn);
    }

    [Fact]
    public void Hints_are_on_again_when_the_state_ends_in_its_own_beginning()
    {
        var thing = Place($$"""
            { "states": [
              { "name": "Waits" },
              { "name": "Plays", "do": [{ "type": "WorldObjectTriggerBehaviour", "TriggerOnActivate": true, "EndStateOnTrigger": true }, {{NoHints}}] },
              { "name": "Over" } ] }
            """);
        thing.Context.SetState("Plays");
        Assert.Equal("Over", thing.Context.CurrentState.StateId);
        Assert.False(_hints.AreaHintsOff.IsHeld);
    }

    [Fact]
    public void Hints_are_on_again_when_the_thing_goes_in_the_middle()
    {
        var thing = Place($$"""{ "states": [{ "name": "Plays", "do": [{{NoHints}}] }] }""");
        Assert.True(_hints.AreaHintsOff.IsHeld);
        Destroy(thing.SceneObject);
        Frames(2);
        Assert.False(_hints.AreaHintsOff.IsHeld);
    }

    [Fact]
    public void A_finished_job_doesnt_free_a_player_whom_a_gift_holds()
    {
        var navigation = Make<TouchNavigationService>("Navigation");
        foreach (var mark in typeof(TouchNavigationService).GetFields(BindingFlags.NonPublic | BindingFlags.Instance).Where(static field => field.Name.EndsWith("Visual")))
        {
            mark.SetValue(navigation, new SceneObject(mark.Name).Transform);
        }
        Locator.Set(navigation);
        var job = Place("""{ "components": [{ "type": "WorldObjectInteractionController", "CanReplayInteraction": true }], "states": [{ "name": "Waits" }] }""")
            .GetController<WorldObjectInteractionController>();
        var hold = new PlayerHold();
        job.StartInteraction();
        hold.Begin();
        job.OnInteractionDone();
        Assert.False(navigation.IsNavigationEnabled);
        hold.End();
        Assert.True(navigation.IsNavigationEnabled);
    }
}

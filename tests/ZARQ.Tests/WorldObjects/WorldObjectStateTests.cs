using System.Collections.Generic;
using Engine.Device;
using Engine.Numbers;
using Roded.Touches;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>A fountain that rests and then splashes, and a state that nothing leads to.</summary>
public sealed class WorldObjectStateTests : WorldObjectTest
{
    private const string Fountain = """
        {
          "states": [
            { "name": "Rest", "do": [{ "type": "Teller", "Name": "a" }, { "type": "Teller", "Name": "b" }] },
            { "name": "Splash", "then": "Splash", "do": [{ "type": "Teller", "Name": "c" }] },
            { "name": "Dry", "do": [{ "type": "Teller", "Name": "d", "Ends": true }, { "type": "Teller", "Name": "e" }] }
          ]
        }
        """;

    [Fact]
    public void What_ends_by_itself_goes_off_after_the_next_is_on_and_what_is_broken_off_before()
    {
        var fountain = Place(Fountain);
        fountain.Context.OnNewStateBegin += context => Told.Add($"now {context.CurrentWorldObjectState.StateId}");

        fountain.ForceEndCurrentState();
        ExpectTold("c on", "now Splash", "a off", "b off");

        fountain.ForceRestartContext();
        ExpectTold("c off", "c broken off", "a on", "b on", "now Rest");

        fountain.ForceRestartContext();
        ExpectTold();
    }

    [Fact]
    public void A_state_that_ends_while_it_begins_still_switches_all_its_behaviours_on_and_off_again()
    {
        var fountain = Place(Fountain);
        fountain.Context.SetState("Dry");
        ExpectTold("a off", "b off", "a broken off", "b broken off", "d on", "d off", "e on", "e off");
        Assert.Null(fountain.GetActiveBehaviours());
    }

    [Fact]
    public void What_begins_with_a_state_ends_with_it_and_what_begins_with_the_object_lasts_as_long_as_that()
    {
        var thing = Place("""{ "states": [{ "name": "One", "do": [{ "type": "Beginner", "as": "both" }] }, { "name": "Two", "do": ["both"] }, { "name": "Three" }] }""");
        thing.ForceEndCurrentState();
        ExpectTold("second over", "first over", "off");
        thing.ForceRestartContext();
        ExpectTold("second over", "first over", "off");
        thing.Dispose();
        ExpectTold("second over", "first over", "off", "object gone");
    }

    [Fact]
    public void What_a_behaviour_begins_after_it_has_ended_its_own_state_ends_at_once()
    {
        var thing = Place("""{ "states": [{ "name": "One" }, { "name": "Two", "do": [{ "type": "Beginner", "EndsFirst": true }] }, { "name": "Three" }] }""");
        thing.ForceEndCurrentState();
        ExpectTold("off", "second over", "first over");
    }

    [Fact]
    public void A_countdown_goes_on_by_itself_and_stops_with_its_state()
    {
        var thing = Place("""{ "states": [{ "name": "One", "do": ["Beginner"] }, { "name": "Two", "then": "One" }] }""");
        thing.GetBehaviour<Beginner>().TriggerBehavior();
        Turn(0.6f);
        ExpectTold();
        Turn(0.6f);
        ExpectTold("rings");

        thing.GetBehaviour<Beginner>().TriggerBehavior();
        Turn(0.6f);
        thing.ForceEndCurrentState();
        thing.ForceEndCurrentState();
        Told.Clear();
        Turn(0.6f);
        ExpectTold();
    }

    [Theory]
    [InlineData(0.5f, "One")]
    [InlineData(1.1f, "Two")]
    [InlineData(2.2f, "Three")]
    public void A_behaviour_that_two_states_in_a_row_share_works_in_both(float seconds, string expected)
    {
        var thing = Place("""
            { "states": [{ "name": "One", "do": [{ "type": "TimerBehaviour", "as": "clock", "TimerDuration": 1 }] }, { "name": "Two", "do": ["clock"] }, { "name": "Three" }] }
            """);
        for (var passed = 0f; passed < seconds; passed += 0.1f)
        {
            Turn();
        }
        Assert.Equal(expected, thing.Context.CurrentState.StateId);
    }

    [Fact]
    public void Where_a_state_goes_on_to_while_it_is_broken_off_doesnt_begin()
    {
        var thing = Place("""
            { "states": [
              { "name": "Plays", "do": [{ "type": "WorldObjectTriggerBehaviour", "TriggerOnDeactivate": true, "EndStateOnTrigger": true }] },
              { "name": "Pays", "do": [{ "type": "Teller", "Name": "pays" }] },
              { "name": "Given up", "do": [{ "type": "Teller", "Name": "given up" }] } ] }
            """);
        thing.Context.SetState("Given up");
        ExpectTold("given up on");
    }

    [Theory]
    [InlineData("", "Longs")]
    [InlineData(", \"InteractionType\": \"TREE_SLIDE\"", "Jumps")]
    public void While_only_a_few_kinds_of_things_may_be_done_a_tap_begins_nothing_else(string kind, string expected)
    {
        var rules = new InteractionService();
        Locator.Set(rules);
        rules.SetToFtuxMode();
        var thing = Place($$"""
            { "components": ["WorldObjectTouchReceiver", "BoxCollider"],
              "states": [{ "name": "Longs", "do": [{ "type": "WorldObjectInteractionBehaviour", "ForceEndOfStateOnTap": true{{kind}} }] }, { "name": "Jumps" }] }
            """);
        Assert.Equal(kind != "", thing.WorldObjectTouchReceiver.OnTouchBegan(default));
        thing.Context.OnTouchTapped();
        Assert.Equal(expected, thing.Context.CurrentState.StateId);
    }

    [Theory]
    [InlineData("1 down, 1 up", 1)]
    [InlineData("1 down, 1 slides, 1 up", 0)]
    [InlineData("1 down, 2 down, 1 up, 2 up", 1)]
    [InlineData("1 down, 2 down, 2 up, 1 up", 1)]
    [InlineData("1 down, 2 down, 1 trembles, 2 up, 2 down, 1 trembles, 2 up", 2)]
    [InlineData("1 down, 2 down, 2 slides, 1 up, 2 up", 1)]
    public void A_finger_taps_whatever_others_do_beside_it(string fingers, int taps)
    {
        var touches = Place("""{ "components": ["WorldObjectTouchReceiver", "BoxCollider"], "states": [{ "name": "Stands" }] }""").WorldObjectTouchReceiver;
        var heard = 0;
        touches.OnTappedCallback += () => heard++;
        foreach (var step in fingers.Split(", "))
        {
            var touch = new TouchEvent { FingerId = step[0] - '0', Position = new Vector2(60 * (step[0] - '0'), 90), Phase = TouchPhase.Ended };
            switch (step[2..])
            {
                case "down":
                    touches.OnTouchBegan(touch);
                    break;
                case "up":
                    touches.OnTouchEnded(touch);
                    break;
                default:
                    touches.OnTouchMoved(touch with { Position = touch.Position + new Vector2(step.EndsWith("slides") ? 200 : 1, 0) });
                    break;
            }
        }
        Assert.Equal(taps, heard);
    }

    [Fact]
    public void What_answers_a_finger_and_hears_no_more_keeps_it_from_all_behind()
    {
        var friend = Place("""
            { "components": ["WorldObjectTouchReceiver", "BoxCollider"],
              "states": [
                { "name": "Peeks", "do": [{ "type": "WorldObjectTouchableBehavior", "BehaviourToTriggerOnTouchBegan": { "type": "WorldObjectTriggerBehaviour", "EndStateOnTrigger": true } }] },
                { "name": "Is found", "do": [{ "type": "ToggleTouchReceiverBehaviour", "triggerOnActivate": true, "setIsHandlingTouch": true }, { "type": "WorldObjectInteractionBehaviour", "ForceEndOfStateOnTap": true }] },
                { "name": "Is touched again" }] }
            """);
        var touches = friend.WorldObjectTouchReceiver;
        Assert.True(touches.OnTouchBegan(default));
        touches.OnTouchEnded(new TouchEvent { Phase = TouchPhase.Ended });
        Assert.Equal("Is found", friend.Context.CurrentState.StateId);
    }

    [Fact]
    public void A_state_that_leads_to_itself_ends_but_stays()
    {
        var fountain = Place(Fountain);
        fountain.Context.SetState("Splash");
        Told.Clear();
        fountain.ForceEndCurrentState();
        ExpectTold("c off");
        Assert.Equal("Splash", fountain.Context.CurrentState.StateId);
        // It isn't running any more, so nothing is broken off.
        fountain.ForceRestartContext();
        ExpectTold("a on", "b on");
    }

    [Fact]
    public void A_state_that_pays_out_ends_with_the_last_of_it_and_not_before()
    {
        var fountain = Place("""
            { "states": [{ "name": "Rest" }, { "type": "WorldObjectPayoffState", "name": "Pays", "do": ["Purse", "Purse"] }, { "name": "Done" }] }
            """);
        fountain.ForceEndCurrentState();
        var purses = fountain.Context.GetBehaviours<Purse>();
        purses[0].Empty();
        fountain.ForceEndCurrentState();
        Assert.Equal("Pays", fountain.Context.CurrentState.StateId);
        purses[1].Empty();
        Assert.Equal("Done", fountain.Context.CurrentState.StateId);
    }

    [Fact]
    public void A_behaviour_that_fails_keeps_no_other_from_its_turn()
    {
        var fountain = Place(Fountain.Replace("\"Name\": \"a\"", "\"Name\": \"a\", \"Fails\": true"));
        fountain.ForceEndCurrentState();
        ExpectTold("c on", "a off", "b off");
    }

    [Fact]
    public void It_is_set_up_once_and_taken_apart_once()
    {
        var destroyed = new List<WorldObject>();
        void Remember(WorldObjectDestructionGameEvent gone) => destroyed.Add(gone.WorldObject);
        GameEventDispatcher.AddEventHandler<WorldObjectDestructionGameEvent>(Remember);
        var fountain = Place(Fountain);
        Assert.Contains(fountain, Service.WorldObjects);

        Destroy(fountain.SceneObject);
        Frames(1);
        ExpectTold("a off", "b off", "a gone", "b gone", "c gone", "d gone", "e gone");
        Assert.Equal([fountain], destroyed);
        Assert.Empty(Service.WorldObjects);

        fountain.Dispose();
        fountain.Initialize();
        ExpectTold();
        Assert.Single(destroyed);
        GameEventDispatcher.RemoveEventHandler<WorldObjectDestructionGameEvent>(Remember);
    }
}

public sealed class Purse : WorldObjectPayoffBehaviour
{
    public void Empty() => OnPayoffDone();
}

/// <summary>Begins things with its object, with its state and when it is triggered, and tells when they end.</summary>
public sealed class Beginner : WorldObjectBehavior
{
    public bool EndsFirst;

    private readonly ManualUpdateTimer _countdown = new(1);

    public Beginner() => Run(_countdown, () => Teller.Told.Add("rings"));

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        AtEnd(OnObjectGone);
    }

    public override void ActivateBehavior()
    {
        if (EndsFirst)
        {
            CurrentWorldObject.ForceEndCurrentState();
        }
        AtEnd(() => Teller.Told.Add("first over"));
        AtEnd(() => Teller.Told.Add("second over"));
    }

    public override void DeactivateBehavior() => Teller.Told.Add("off");

    public override void TriggerBehavior() => _countdown.Start();

    // Two states that share the behaviour set it up twice.
    private static void OnObjectGone() => Teller.Told.Add("object gone");
}

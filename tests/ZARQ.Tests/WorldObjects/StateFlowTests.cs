/*
 * Places small things of a few states and checks which state they are in after a behaviour, a
 * timer or a forced end has acted. Many tests share one written way of three states and put the
 * behaviour to be tested into its first. The others write their own things, where several states,
 * children or controllers work together. The last ones check what a state does to the whole thing:
 * hiding it, destroying it, and telling of a scene that is cut short.
 */
using System.Collections.Generic;
using System.Linq;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What leads a thing from one of its states to another, and what a state does to the thing as a whole.</summary>
public sealed class StateFlowTests : WorldObjectTest
{
    /// <summary>
    /// DO stands for the behaviour under test. First has no "then" and so leads to Second, which
    /// means that arriving in Third shows that the behaviour chose the goal itself. Second leads
    /// back to itself, so one end too many leaves the thing there.
    /// </summary>
    private const string Way = """{ "states": [{ "name": "First", "do": [DO] }, { "name": "Second", "then": "Second" }, { "name": "Third" }] }""";

    /// <summary>
    /// Gives null for a thing that is in no state.
    /// </summary>
    private static string StateOf(WorldObject thing) => thing.Context.CurrentWorldObjectState?.StateId;

    /// <summary>
    /// The random cases leave one possible outcome, so the result is certain: a weight of 0 is not
    /// drawn, a list of one has no choice, and with odds switched on the odds decide and not
    /// PossibleStates.
    /// </summary>
    [Theory]
    [InlineData("""{ "type": "GoToWeightedRandomStateBehaviour", "WeightedRandomStates": [{ "Weight": 0, "State": "Second" }, { "Weight": 2, "State": "Third" }] }""", 0, "Third")]
    [InlineData("""{ "type": "GoToRandomStateBehaviour", "RandomStates": ["Third"] }""", 0, "Third")]
    [InlineData("""{ "type": "RandomOutcomeBehavior", "TriggerOnActivate": true, "RandomWithOdds": true, "StateOdds": [{ "ProbabilityClass": "Third", "Probability": 1 }], "PossibleStates": ["Second"] }""", 0, "Third")]
    [InlineData("""{ "type": "TimerBehaviour", "TimerDuration": 1 }""", 1, "Second")]
    [InlineData("""{ "type": "TriggerRandomTimeBehaviour", "MinTime": 1, "MaxTime": 1, "BehavioursToTrigger": ["EndStateBehaviour"] }""", 1, "Second")]
    [InlineData("""{ "type": "OtherWorldObjectStateBehaviour", "OtherWorldObject": ".", "NextStateIDOverride": "Third" }""", 0, "Third")]
    [InlineData("""{ "type": "WorldObjectTriggerBehaviour", "TriggerOnActivate": true, "EndStateOnTrigger": true, "NextStateOverride": "Third" }""", 0, "Third")]
    // Nobody is in its zone.
    [InlineData("""{ "type": "WorldObjectTriggerBehaviour", "TriggerOnActivate": true, "triggerIfInZone": true, "EndStateOnTrigger": true, "NextStateOverride": "Third" }""", 0, "First")]
    public void It_goes_on_when_its_time_has_come(string does, float after, string expected)
    {
        var thing = Place(Way.Replace("DO", does));
        // For a wait of 1 the thing is looked at after 0.9 and after 1.1 seconds, so coming too
        // early fails as well as coming too late. Cases with 0 must have moved on by the time the
        // thing is placed.
        if (after > 0)
        {
            Turn(after - 0.1f);
            Assert.Equal("First", StateOf(thing));
            Turn(0.2f);
        }
        Assert.Equal(expected, StateOf(thing));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_timer_that_repeats_is_over_with_the_state_that_it_has_ended_itself()
    {
        var thing = Place("""
            {
              "states": [
                { "name": "First", "then": "Second", "do": [{ "type": "TimerBehaviour", "TriggerOnActivate": false, "TimerDuration": 1, "RepeatTimer": true, "ForceEndCurrentState": false, "BehavioursToTriggerOnTimerDone": ["EndStateBehaviour"] }] },
                { "name": "Second", "then": "First", "do": [{ "type": "TimerBehaviour", "TimerDuration": 0.5 }] }
              ]
            }
            """);
        // Both states have a timer, so this one is taken from the current state. It does not start
        // by itself, neither now nor when First is entered again.
        thing.Context.CurrentWorldObjectState.AllBehaviours.OfType<TimerBehaviour>().Single().TriggerBehavior();
        // The timer ends First at 1 second, and Second lasts until 1.5. The last look is at 2.75:
        // a repeat that had survived its state would have come at 2 and ended First again.
        foreach (var (seconds, state) in new[] { (1.25f, "Second"), (0.5f, "First"), (1, "First") })
        {
            Live(seconds);
            Assert.Equal(state, StateOf(thing));
        }
    }

    [Fact]
    public void Whoever_waits_for_the_tank_goes_on_when_it_is_full_unless_it_has_left()
    {
        var thing = Place("""
            {
              "components": [{ "type": "WorldObjectInteractionController", "CanReplayInteraction": true }],
              "states": [{ "name": "Waits", "do": [{ "type": "WaterCanonTriggerNextStateBehavior", "WaterTankController": "." }] }, { "name": "Drinks" }, { "name": "Sleeps" }, { "name": "Wakes" }]
            }
            """);
        var tank = thing.GetController<WorldObjectInteractionController>();
        // Sleeps is followed by Wakes, so if the full tank still moved a thing that had left
        // Waits, it would show as Wakes.
        thing.Context.SetState("Sleeps");
        tank.OnInteractionDone();
        Assert.Equal("Sleeps", StateOf(thing));
        thing.Context.SetState("Waits");
        tank.OnInteractionDone();
        Assert.Equal("Drinks", StateOf(thing));
    }

    [Fact]
    public void Something_happens_only_after_enough_triggers_and_something_else_until_then()
    {
        var thing = Place(Way.Replace("DO", """{ "type": "TriggerCounterBehaviour", "NoOfTriggers": 3, "RestartCounter": true, "BehaviourToTrigger": { "type": "Teller", "Name": "enough" }, "TriggerOnCounterFail": { "type": "Teller", "Name": "more" } }"""));
        // The third trigger is enough and sets the counter back, so the fourth counts as the first
        // of a new round.
        for (var i = 0; i < 4; i++)
        {
            thing.GetBehaviour<TriggerCounterBehaviour>().TriggerBehavior();
        }
        ExpectTold("more triggered", "more triggered", "enough triggered", "more triggered");
    }

    [Fact]
    public void Other_things_count_only_when_all_are_where_they_should_be()
    {
        var place = Place("""
            {
              "states": [{ "name": "Watches", "do": [{ "type": "TriggerCompareStatesBehaviour", "TriggerOnActivate": false, "BehavioursToTrigger": [{ "type": "Teller", "Name": "all" }],
                "WOStateComparation": [{ "WorldObject": "Left", "WorldObjectState": "Left#LeftOn" }, { "WorldObject": "Right", "WorldObjectState": "Right#RightOn" }] }] }],
              "children": [
                { "name": "Left", "states": [{ "name": "LeftOff" }, { "name": "LeftOn" }] },
                { "name": "Right", "states": [{ "name": "RightOff" }, { "name": "RightOn" }] }
              ]
            }
            """);
        var watcher = place.GetBehaviour<TriggerCompareStatesBehaviour>();
        // The search also finds the watching thing itself, as the first, and Skip leaves it out.
        // In the first pass no lamp is on and in the second only the left one, and neither may be
        // enough.
        foreach (var lamp in place.GetComponentsInChildren<WorldObject>().Skip(1))
        {
            watcher.TriggerBehavior();
            ExpectTold();
            lamp.ForceEndCurrentState();
        }
        watcher.TriggerBehavior();
        ExpectTold("all triggered");
    }

    [Fact]
    public void What_comes_after_a_state_can_be_changed_from_elsewhere()
    {
        var thing = Place(Way.Replace("DO", """{ "type": "ChangeOtherStateEndStateBehaviour", "WorldObjectState": "First", "WorldObjectNextEndState": "Third" }"""));
        // The trigger only changes where First will lead. The thing stays in First until that
        // state ends.
        thing.GetBehaviour<ChangeOtherStateEndStateBehaviour>().TriggerBehavior();
        Assert.Equal("First", StateOf(thing));
        thing.ForceEndCurrentState();
        Assert.Equal("Third", StateOf(thing));
    }

    [Theory]
    [InlineData("""{ "type": "InactiveBehaviour", "ActivateOnEnd": true }""", true)]
    [InlineData("\"InactiveBehaviour\"", false)]
    [InlineData("\"DisabledBehaviour\"", false)]
    public void A_thing_can_be_away_while_a_state_lasts(string does, bool comesBack)
    {
        var thing = Place(Way.Replace("DO", does));
        Assert.False(thing.SceneObject.ActiveSelf);
        // The state can be ended while the thing is inactive. Only ActivateOnEnd brings it back;
        // otherwise the next state begins with the thing still away.
        thing.ForceEndCurrentState();
        Assert.Equal((comesBack, "Second"), (thing.SceneObject.ActiveSelf, StateOf(thing)));
    }

    /// <summary>
    /// The wall is a child of the thing, so it goes whenever the thing does. With ToDestroy only
    /// the wall goes, unless DesroyWOAlso takes the thing too.
    /// </summary>
    [Theory]
    [InlineData("""{ "type": "DestroyBehaviour", "TriggerOnActivate": false }""", true, true)]
    [InlineData("""{ "type": "DestroyBehaviour", "TriggerOnActivate": false, "ToDestroy": "Wall" }""", false, true)]
    [InlineData("""{ "type": "DestroyBehaviour", "TriggerOnActivate": false, "ToDestroy": "Wall", "DesroyWOAlso": true }""", true, true)]
    [InlineData("\"SelfDestructBehaviour\"", true, true)]
    public void It_goes_for_good_with_what_belongs_to_it(string does, bool goes, bool wallGoes)
    {
        // Way has no children, so the wall is written in before its states.
        var thing = Place(Way.Replace("DO", does).Replace("{ \"states\"", "{ \"children\": [{ \"name\": \"Wall\" }], \"states\""));
        var wall = thing.Transform.Find("Wall")?.SceneObject;
        // The case that destroys itself needs no trigger, and the question mark lets a thing
        // without a DestroyBehaviour pass.
        thing.GetBehaviour<DestroyBehaviour>()?.TriggerBehavior();
        Frames(1);
        Assert.Equal((!goes, !wallGoes), (Alive(thing), Alive(wall)));
        // The service must forget a thing that has gone. It is the only one placed here, so the
        // count tells whether it is still listed.
        Assert.Equal(!goes, Service.WorldObjects.Count > 0);
    }

    [Fact]
    public void A_scene_to_watch_is_over_when_its_thing_goes_in_the_middle()
    {
        var told = new List<(CutsceneGameEvent.eCutsceneState, string)>();
        // The name is noted along with the state, since the thing must still be able to give it
        // while it is being destroyed.
        void Note(CutsceneGameEvent scene) => told.Add((scene.Data.State, scene.Data.TelemetryName));
        GameEventDispatcher.AddEventHandler<CutsceneGameEvent>(Note);
        var kite = Place("""
            {
              "components": [{ "type": "WorldObjectData", "TelemetryName": "kite" }],
              "states": [{ "name": "Flies", "do": [
                "SandboxCutsceneEventBehaviour", { "type": "SandboxCutsceneEventBehaviour", "TriggerOnActivate": false, "TriggerOnDeactivate": true, "EventType": "END" }] }]
            }
            """);
        DestroyNow(kite.SceneObject);
        // Taken off before the checks, so that a failing one does not leave the handler behind for
        // other tests.
        GameEventDispatcher.RemoveEventHandler<CutsceneGameEvent>(Note);
        Assert.Equal([(CutsceneGameEvent.eCutsceneState.BEGIN, "kite"), (CutsceneGameEvent.eCutsceneState.END, "kite")], told);
        Assert.Empty(Complaints);
    }
}

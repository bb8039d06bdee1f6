using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.Characters;

/// <summary>Things take pups over and give them back, whoever is played.</summary>
public sealed class CarriedCharacterTests : MeadowTest
{
    [Fact]
    public void A_pup_that_two_rides_took_drives_on_as_it_came_when_the_last_lets_it_go()
    {
        Begin();
        Run(30);
        Current.TryManualMoveTo(new Vector3(30, 0, 2), isNewTouch: true, isTap: true);
        Run(60);
        var (parent, speed) = (Current.Transform.Parent, Current.GetCharacterController<NavigationController>().Velocity.Length);
        Assert.True(speed > 4);
        var (slide, ramp) = (new SceneObject("Slide"), new SceneObject("Ramp"));
        Current.Carried.Take(slide, slide.Transform);
        Current.Carried.Take(ramp, ramp.Transform);
        Current.Carried.GiveBack(slide);
        Run(30);
        Assert.Equal((eCharacterStateID.MOVE_BY_OTHER, ramp.Transform), (State, Current.Transform.Parent));

        var place = Current.Transform.Position;
        Current.Carried.GiveBack(ramp, eCharacterStateID.MOVING);
        Run(3);
        Assert.Equal((eCharacterStateID.MOVING, parent), (State, Current.Transform.Parent));
        Assert.True(Vector3.Distance(place, Current.Transform.Position) > speed * 2 / 60);
    }

    /// <summary>It would be flung about with the seat by the next one who sits there.</summary>
    [Fact]
    public void Who_goes_from_one_seat_to_another_is_left_on_neither()
    {
        Begin();
        var parent = Current.Transform.Parent;
        var (fountain, slide) = (new SceneObject("Fountain"), new SceneObject("Slide"));
        Current.Transform.SetParent(fountain.Transform);
        Current.Carried.Take(slide, slide.Transform);
        Current.Carried.PutDown(fountain.Transform);
        Assert.Equal(slide.Transform, Current.Transform.Parent);
        Current.Carried.GiveBack(slide);
        Assert.Equal(parent, Current.Transform.Parent);
    }

    [Fact]
    public void An_opponent_is_given_back_to_what_it_did_also_when_the_contest_is_gone()
    {
        Begin();
        var opponent = AddOther();
        opponent.CharacterContext.SetState(eCharacterStateID.NOT_MOVABLE);
        var contest = new SceneObject("Contest");
        opponent.Carried.Take(contest, null);
        Run(2);
        Assert.Equal(eCharacterStateID.MOVE_BY_OTHER, opponent.CurrentStateID);
        Assert.Equal(eCharacterStateID.IDLE, State);
        Destroy(contest);
        Run(2);
        opponent.CharacterContext.UpdateContext(0.1f);
        Assert.Equal(eCharacterStateID.NOT_MOVABLE, opponent.CurrentStateID);
        Assert.True(opponent.GetCharacterController<NavigationController>().Agent.ComponentEnabled);
    }

    [Fact]
    public void A_thing_deals_with_the_pup_that_came_until_it_is_ready_for_the_next()
    {
        Begin();
        var other = AddOther();
        Write("Swing.template.json", """
            { "states": [
              { "name": "Waits", "do": [{ "type": "WorldObjectTriggerBehaviour", "TriggerOnlyForCurrentCharacter": false, "TriggerOnce": false, "EndStateOnTrigger": true }] },
              { "name": "Stops", "do": ["Taker"] }, { "name": "Swings", "then": "Waits", "do": ["Taker"] }] }
            """);
        var swing = Instantiate(Engine.Assets.Resources.Load<SceneObject>("Swing")).GetComponent<WorldObject>();
        swing.Initialize();
        swing.Context.OnCollisionReceived([new WorldObjectCollisionHandler.sCollisionData { Character = other }]);
        swing.ForceEndCurrentState();
        Assert.Equal((eCharacterStateID.IDLE, eCharacterStateID.MOVE_BY_OTHER), (State, other.CurrentStateID));
        swing.ForceEndCurrentState();
        Assert.Equal(eCharacterStateID.IDLE, other.CurrentStateID);

        swing.Context.OnCollisionReceived([new WorldObjectCollisionHandler.sCollisionData { Character = Current }]);
        Assert.Equal((eCharacterStateID.MOVE_BY_OTHER, eCharacterStateID.IDLE), (State, other.CurrentStateID));
        Destroy(swing.SceneObject);
        Run(2);
        Assert.Equal(eCharacterStateID.IDLE, State);
    }

    [Fact]
    public void A_pad_shoots_forward_who_drives_over_it()
    {
        Begin();
        Run(30);
        var other = AddOther();
        var pad = Make<BoostPadBehaviour>("Pad");
        pad.Transform.Position = other.Transform.Position;
        pad.Transform.Rotation = other.Transform.Rotation;
        Run(2);
        pad.OnCollisionReceived([new WorldObjectCollisionHandler.sCollisionData { Character = other }]);
        Assert.Equal((eCharacterStateID.IDLE, eCharacterStateID.BOOST), (State, other.CurrentStateID));
    }

    [Fact]
    public void The_ground_takes_no_taps_from_who_races_until_the_race_is_over_for_that_one()
    {
        Begin();
        var navigation = Make<TouchNavigationService>("Navigation");
        foreach (var mark in new[] { "m_TapMoveVisual", "m_HoldMoveVisual", "m_InteractionVisual" })
        {
            Engine.Content.AuthoredType.Of(typeof(TouchNavigationService)).Find(mark)!.Set(navigation, new SceneObject(mark).Transform);
        }
        Locator.Set(navigation);
        Run(30);
        var (player, opponent) = (AddRaceState(Current), AddRaceState(AddOther()));
        player.OnBegin();
        opponent.OnBegin();
        opponent.OnCancel();
        Assert.False(navigation.IsNavigationEnabled);
        player.OnCancel();
        Assert.True(navigation.IsNavigationEnabled);
    }

    private Character AddOther()
    {
        var other = Instantiate(Engine.Assets.Resources.Load<SceneObject>("LirraInVehicle")).GetComponent<Character>();
        other.Transform.Position = new Vector3(30, 0, 30);
        other.Initialize(isActive: true, forceSetState: false);
        Service.RegisterCustomCharacter(other);
        return other;
    }

    private static CharacterRaceState AddRaceState(Character character)
    {
        var state = character.SceneObject.AddComponent<CharacterRaceState>();
        state.Initialize(character.CharacterContext);
        return state;
    }
}

/// <summary>Takes the pup along while its state lasts.</summary>
public sealed class Taker : WorldObjectBehavior
{
    public override void ActivateBehavior() => Hold(Pup.Carried, Transform);
}

using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using ZARQ.Characters;
using ZARQ.Utilities;

namespace ZARQ.Tests.Characters;

public sealed class CharacterServiceTests : MeadowTest
{
    private sealed class Listener : ICharacterNotification
    {
        public List<CharacterID> Told { get; } = [];

        public void OnCurrentCharacterChanged(Character newCurrentCharacter) => Told.Add(newCurrentCharacter.CharacterID);
    }

    private Character Bring(CharacterName name)
    {
        CharacterLoader loaded = null;
        Service.LoadOtherCharacter(name, loader => loaded = loader, false);
        Run(3);
        return loaded.CharacterInVehicle;
    }

    [Fact]
    public void The_first_pup_stands_where_it_was_left_and_its_other_form_waits_out_of_sight()
    {
        Begin();
        Assert.True(Service.IsReady());
        Assert.Equal(CharacterID.DorvoInVehicle, Current.CharacterID);
        AssertNear(new Vector3(1, 0, 2), Current.Transform.Position);
        Assert.Equal(90, Current.Transform.Euler.Y, 0.01);
        Assert.Equal(eCharacterStateID.IDLE, State);
        var onFoot = Service.GetCurrentCharacterOtherForm();
        Assert.True(onFoot.IsOnFoot && onFoot.IsDeactivated && !onFoot.SceneObject.ActiveSelf);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_tapped_pup_is_played_after_half_a_second_and_the_old_one_can_be_tapped_in_turn()
    {
        Begin();
        var lirra = Bring(CharacterName.LIRRA);
        Assert.Equal(eCharacterStateID.INACTIVE, lirra.CurrentStateID);
        var dorvo = Current;
        var listener = new Listener();
        Service.RegisterNotificationReceiver(listener);

        dorvo.Transform.Euler = new Vector3(0, 20, 0);
        lirra.TouchHandler.FakeTap();
        Run(20);
        Assert.Same(lirra, Service.IncomingCharacter);
        Assert.Same(dorvo, Current);
        Run(15);
        Assert.Same(lirra, Current);
        Assert.Equal([CharacterID.LirraInVehicle], listener.Told);
        Assert.Equal((eCharacterStateID.IDLE, eCharacterStateID.INACTIVE), (State, dorvo.CurrentStateID));
        AssertNear(new Vector3(10, 0, 0), Current.Transform.Position);
        Run(40);
        Assert.True(dorvo.Transform.Forward.Z < 0, "Who waits shows its face.");

        Assert.False(Service.TrySwapCharacter(new CharacterSwapData { CharacterName = CharacterName.LIRRA }));
        lirra.CharacterContext.SetState(eCharacterStateID.NOT_MOVABLE);
        Assert.False(Service.TrySwapCharacter(new CharacterSwapData { CharacterName = CharacterName.DORVO }));
        Assert.True(Service.TrySwapCharacter(new CharacterSwapData { CharacterName = CharacterName.DORVO, WorldTeleport = true, SnapTransition = true }));
        Assert.Same(dorvo, Current);
    }

    [Fact]
    public void A_pup_that_is_far_away_or_not_there_yet_comes_to_the_player()
    {
        Begin();
        Assert.True(Service.TrySwapCharacter(new CharacterSwapData { CharacterName = CharacterName.LIRRA }));
        Run(40);
        Assert.Equal(CharacterName.LIRRA, Current.CharacterName);
        Assert.InRange(Vector3.Distance(new Vector3(1, 0, 2), Current.Transform.Position), 2.5f, 5);

        Service.GetCharacter(CharacterID.DorvoInVehicle).Transform.Position = new Vector3(-45, 0, 0);
        Assert.True(Service.TrySwapCharacter(new CharacterSwapData { CharacterName = CharacterName.DORVO, SnapTransition = true }));
        Assert.InRange(Vector3.Distance(Service.GetCharacter(CharacterID.LirraInVehicle).Transform.Position, Current.Transform.Position), 2.5f, 5);
    }

    [Fact]
    public void When_a_pup_can_not_be_loaded_the_player_keeps_the_old_one()
    {
        Begin();
        for (var attempt = 0; attempt < 2; attempt++)
        {
            Assert.True(Service.TrySwapCharacter(new CharacterSwapData { CharacterName = CharacterName.GRUMO }));
            Run(60);
            Assert.Equal((CharacterName.DORVO, eCharacterStateID.IDLE), (Current.CharacterName, State));
            Assert.True(Service.IsReady());
        }
    }

    [Fact]
    public void A_pup_changes_form_where_it_stands_and_takes_along_where_it_was_going()
    {
        Begin();
        Current.TryManualMoveTo(new Vector3(20, 0, 2), true, true);
        Run(30);
        var place = Current.Transform.Position;
        Assert.True(Service.TrySwapCharacterForm(true, false));
        Assert.Equal(CharacterID.DorvoOnFoot, Current.CharacterID);
        AssertNear(place, Current.Transform.Position);
        Assert.False(Service.TrySwapCharacterForm(true, false));
        Assert.False(Service.GetCharacter(CharacterID.DorvoInVehicle).SceneObject.ActiveSelf);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_changes_form_without_a_wish_of_its_own_goes_on_or_stays(bool isSent)
    {
        Begin();
        if (isSent)
        {
            Current.TryManualMoveTo(new Vector3(20, 0, 2), true, true);
            Run(30);
        }
        var place = Current.Transform.Position;
        Current.ManualMoveDestination = Vector3.NoPoint;
        Assert.True(Service.TrySwapCharacterForm(true, false, goesOn: true));
        AssertNear(isSent ? new Vector3(20, 0, 2) : place, Current.ManualMoveDestination);
        Run(30);
        Assert.Equal(isSent, Vector3.Distance(place, Current.Transform.Position) > 0.5f);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_treat_s_boost_that_ran_out_on_foot_is_over_in_the_vehicle_too()
    {
        Begin();
        var vehicle = Current.GetCharacterController<CharacterSpeedController>();
        vehicle.TriggerTreatBoost(false, 2);
        Service.TrySwapCharacterForm(true, false);
        Assert.True(Current.GetCharacterController<CharacterSpeedController>().IsTreatBoostActive);
        Run(130);
        Assert.False(Current.GetCharacterController<CharacterSpeedController>().IsTreatBoostActive);
        Service.TrySwapCharacterForm(false, false);
        Assert.Equal((false, 8f), (vehicle.IsTreatBoostActive, vehicle.CurrentSpeed));
    }

    [Fact]
    public void A_pup_that_comes_back_into_the_way_while_it_still_appears_fades_again()
    {
        Write("Shaders/Plain.shader", "color _Color #ffffff\nsurface:\nvoid surface(inout Surface s) { s.color = _Color.rgb; }");
        Write("Paint.material.json", """{ "shader": "Plain" }""");
        Write("DorvoInVehicle.template.json", """
            {
              "use": "Pup", "set": { "#Character.m_CharacterDefinition": "DorvoInVehicleDefinition", "#Character.m_AssetVisual": "Looks" },
              "children": [{ "name": "Looks", "components": ["AssetVisual"], "children": [{ "name": "Hull", "components": [{ "type": "MeshRenderer", "SharedMaterials": ["Paint"] }] }] }]
            }
            """);
        Begin();
        var hull = Current.AssetVisual.GetFirstAssetOfBaseType<MeshRenderer>().Material;
        Current.TryHideCharacter(0.3f, snap: false);
        Run(20);
        Current.TryShowCharacter(1, snap: false);
        Run(5);
        Current.TryHideCharacter(0.3f, snap: false);
        Run(20);
        Assert.Equal((true, 0.3f), (hull.IsTransparent(), hull.GetColor("_Color").A));
        Current.TryShowCharacter(1, snap: false);
        Run(20);
        Assert.Equal((false, 1f), (hull.IsTransparent(), hull.GetColor("_Color").A));
    }

    [Fact]
    public void Who_got_off_at_a_thing_on_the_road_is_found_there_once_and_on_foot()
    {
        Begin();
        Bring(CharacterName.LIRRA);
        Service.TrySwapCharacterForm(true, false);
        var dorvo = Current;
        Service.TrySwapCharacter(new CharacterSwapData { CharacterName = CharacterName.LIRRA, SnapTransition = true });
        Service.TrySwapCharacter(new CharacterSwapData { CharacterName = CharacterName.DORVO, SnapTransition = true });
        Assert.Same(dorvo, Current);
        Assert.True(Service.GetCharacter(CharacterID.DorvoInVehicle).IsDeactivated);

        // Called to the player, it brings its vehicle.
        Service.TrySwapCharacter(new CharacterSwapData { CharacterName = CharacterName.LIRRA, SnapTransition = true });
        Service.TrySwapCharacter(new CharacterSwapData { CharacterName = CharacterName.DORVO, SnapTransition = true, ForceSpawnNear = true });
        Assert.Equal(CharacterID.DorvoInVehicle, Current.CharacterID);
        Assert.True(dorvo.IsDeactivated);
    }

    [Fact]
    public void After_a_restart_everyone_stands_where_they_were_left()
    {
        Begin();
        Bring(CharacterName.LIRRA);
        Current.TryManualMoveTo(new Vector3(9, 0, 8), true, true);
        RunUntil(() => State == eCharacterStateID.IDLE);
        var place = Current.Transform.Position;
        Service.TrySwapCharacter(new CharacterSwapData { CharacterName = CharacterName.LIRRA, SnapTransition = true });
        Service.Dispose();
        DestroyNow(Service.SceneObject);

        Begin();
        Assert.Equal(CharacterName.LIRRA, Current.CharacterName);
        AssertNear(place, Bring(CharacterName.DORVO).Transform.Position);
    }

    [Fact]
    public void Pups_that_stand_in_each_other_part()
    {
        Begin();
        // Where she was left.
        Current.Transform.Position = new Vector3(10, 0, 1);
        var lirra = Bring(CharacterName.LIRRA);
        AssertApart();
        lirra.Transform.Position = Current.Transform.Position;
        Service.FixCharacterOverlap(lirra);
        AssertApart();

        void AssertApart() => Assert.True(Vector3.Distance(lirra.Transform.Position, Current.Transform.Position) >= 3);
    }
}

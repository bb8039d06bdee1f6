using System.Globalization;

namespace Play;

/// <summary>People of the town who need help: they call, tell what is missing, and throw treats when it is back.</summary>
public class ResidentTests
{
    private const string Dorvo = "DorvoInVehicle";
    private const string Icon = "MissionSlots/Panel/First/Carrier/Panel";
    private const string MissionState = "NPCMissionContext.CurrentMachineState.StateId";

    /// <summary>One after the other, in two games.</summary>
    [Theory]
    [InlineData("StreetXelto", "lost-by-toaster", "Peckora", "lost-by-skittles", "LostSquash")]
    [InlineData("SalonMirel", "lost-by-mayor", "Satchel", "lost-by-hippo", "Shampoo")]
    [InlineData("TownMayor", "lost-by-gramophone", "Purrla", "lost-by-gong", "Cake")]
    [InlineData("CafeQuillan", "lost-by-octopus", "Barrel", "lost-by-race", "Carrots")]
    [InlineData("BeachKelpin", "lost-by-giraffe", "Spyglass", "lost-by-well", "Helmet")]
    [InlineData("SnowTolbo", "lost-by-snowglobe", "Monster", "lost-by-elephant", "Snowboard")]
    public void A_line_of_dots_leads_to_what_is_lost_and_the_next_time_it_is_something_else(string who, string firstPlace, string first, string nextPlace, string next)
    {
        using var game = Player.Start("--at", who);
        Assert.Equal(firstPlace, HearTrouble(game, who));
        // The dots begin at the pup.
        game.WaitForObject("RadarWaypoint(Clone)/Visual");
        BringHome(game, who, first);
        Assert.True(game.Read<int>("Town/Rewards", "CharacterProgressionService.TreatsUnderWay") > 0);
        game.WaitForField("Missions", MissionState, "IDLE");

        game.Restart();
        game.Tell("start", "--at", who);
        Assert.Equal(nextPlace, HearTrouble(game, who));
        BringHome(game, who, next);
        game.Quit();
    }

    [Fact]
    public void Who_touches_the_face_at_the_edge_is_led_there_and_who_says_no_is_left_in_peace()
    {
        using var game = Player.Start("--at", "StreetXelto");
        WaitForCall(game, "StreetXelto");
        game.Tell("place", Dorvo, "40,-9");
        game.WaitToSee($"{Icon}/Button");
        game.Run(0.5f);
        game.Tap($"{Icon}/Button");
        game.WaitForField("Missions", MissionState, "TRACKING");
        game.WaitForObject("RadarWaypoint(Clone)/Visual");
        // Not sure, and on after all.
        game.Tap($"{Icon}/Button");
        game.WaitToSee($"{Icon}/GoOn");
        game.Run(0.5f);
        game.Tap($"{Icon}/GoOn");
        game.WaitForField("Missions", MissionState, "TRACKING");
        // He has seen it coming, and tells what is wrong without a touch.
        game.Tell("place", Dorvo, "68,-10");
        game.WaitForField("Missions", MissionState, "IN_PROGRESS", seconds: 20);
        game.WaitToSee($"{Icon}/Button");
        game.Run(0.5f);
        game.Tap($"{Icon}/Button");
        game.WaitToSee($"{Icon}/GiveUp");
        game.Run(0.5f);
        game.Tap($"{Icon}/GiveUp");
        game.WaitForField("Missions", MissionState, "IDLE");
        game.WaitWithout("RadarWaypoint(Clone)/Visual");
        for (var minute = 0; minute < 4; minute++)
        {
            game.Run(60);
            Assert.False(game.Read<bool>("Missions", "NPCMissionService.HasMission"), "Nobody asks so soon after a no");
        }
        game.WaitForField("Missions", "NPCMissionService.HasMission", true, seconds: 120);
        game.Quit();
    }

    [Fact]
    public void What_was_begun_when_the_game_closed_is_asked_for_again_and_who_has_helped_is_greeted_by_name()
    {
        using var game = Player.Start("--at", "StreetXelto");
        Assert.Equal("lost-by-toaster", HearTrouble(game, "StreetXelto"));
        game.Restart();
        game.Tell("start", "--at", "StreetXelto");
        Assert.False(game.Read<bool>("Missions", "NPCMissionService.HasMission"));
        Assert.Equal("lost-by-toaster", HearTrouble(game, "StreetXelto"));
        BringHome(game, "StreetXelto", "Peckora");
        game.WaitForField("Missions", MissionState, "IDLE");
        game.Restart();
        game.Tell("start", "--at", "StreetXelto");
        game.WaitForState("StreetXelto", "Waves");
        game.WaitForField("VoiceoverManager", "VoiceoverManager.IsPlaying", true);
        Assert.Equal("XELTO_FRIEND_HELLO_DORVO", game.Read<string>("VoiceoverManager", "VoiceoverManager._activeVoiceovers[0].AudioSource.Clip.Name"));
        game.Quit();
    }

    [Fact]
    public void Who_calls_hops_on_the_globe_and_is_met_by_whoever_touches_him_there()
    {
        using var game = Player.Start("--at", "StreetXelto");
        WaitForCall(game, "StreetXelto");
        game.Tell("place", Dorvo, "3,-10");
        game.Run(2);
        game.Tap("Hud/Map/Panel/Button");
        game.WaitForScreen("WorldMap");
        game.WaitWithout("BoneSwipeLoadingScreen(Clone)/Visual");
        game.WaitForObject("Donut/Caller/Lean/At/Shows");
        Assert.Equal("no", game.Tell("is", "active", "Cafe/Caller/Lean/At/Shows")[0]);
        game.Run(1);
        game.Tap("Donut/Lean/Place");
        game.WaitForField("Missions", MissionState, "IN_PROGRESS", seconds: 30);
        game.Quit();
    }

    private static void WaitForCall(Player game, string who)
    {
        game.Run(45);
        game.Run(40);
        game.WaitForState(who, "Calls", seconds: 60);
    }

    /// <summary>Waits until somebody calls, goes there and listens. Gives back where that is what he misses.</summary>
    private static string HearTrouble(Player game, string who)
    {
        WaitForCall(game, who);
        game.Tap(who);
        game.WaitForState(who, "Tells");
        game.WaitForField("Missions", MissionState, "IN_PROGRESS", seconds: 15);
        return game.Read<string>("Missions", "NPCMissionService.CurrentMissionGoalEntityData.Id");
    }

    private static void BringHome(Player game, string who, string what)
    {
        var place = game.PlaceOf("Missions", "NPCMissionService.CurrentMissionGoalEntityData.WorldPosition");
        game.Tell("place", game.Read<string>("Town/Characters", "CharacterService.CurrentCharacter.SceneObject.Name"), string.Create(CultureInfo.InvariantCulture, $"{place.X - 1:0.#},{place.Z - 7:0.#}"));
        game.WaitForState($"{what}(Clone)", "Waits");
        game.Run(3);
        game.Tap($"{what}(Clone)");
        game.WaitForState(who, "Thanks", seconds: 25);
        game.WaitForField("Missions", "NPCMissionService.IsMissionPayoff", false, seconds: 15);
    }
}

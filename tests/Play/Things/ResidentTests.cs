namespace Play;

/// <summary>People of the town who need help: they call, tell what is missing, and throw treats when it is back.</summary>
public class ResidentTests
{
    private const string Dorvo = "DorvoInVehicle";

    [Fact]
    public void Xeltos_hen_is_found_by_a_line_of_dots_and_next_time_he_misses_his_squash()
    {
        using var game = Player.Start("--at", "StreetXelto");
        var first = HearTrouble(game, "StreetXelto");
        Assert.Equal("lost-by-toaster", first);
        // The dots begin at the pup.
        game.WaitForObject("RadarWaypoint(Clone)/Visual");
        BringHome(game, "StreetXelto", "Peckora(Clone)", "100,-62", "102,-56");
        Assert.True(game.Read<int>("Town/Rewards", "CharacterProgressionService.TreatsUnderWay") > 0);
        game.WaitForField("Missions", MissionState, "IDLE");

        game.Restart();
        game.Tell("start", "--at", "StreetXelto");
        Assert.Equal("lost-by-skittles", HearTrouble(game, "StreetXelto"));
        game.Quit();
    }

    private const string MissionState = "NPCMissionContext.CurrentMachineState.StateId";

    /// <summary>Waits until somebody calls, goes there and listens. Gives back where that is what he misses.</summary>
    private static string HearTrouble(Player game, string who)
    {
        game.Run(45);
        game.Run(40);
        game.WaitForState(who, "Calls", seconds: 30);
        game.Tap(who);
        game.WaitForState(who, "Tells");
        game.WaitForField("Missions", MissionState, "IN_PROGRESS", seconds: 15);
        return game.Read<string>("Missions", "NPCMissionService.CurrentMissionGoalEntityData.Id");
    }

    private static void BringHome(Player game, string who, string what, string from, string beside)
    {
        game.Tell("place", Dorvo, from);
        game.WaitForState(what, "Waits");
        game.Run(3);
        game.Tap("@" + beside);
        game.WaitForState(who, "Thanks", seconds: 20);
        game.WaitForField("Missions", "NPCMissionService.IsMissionPayoff", false, seconds: 15);
    }
}

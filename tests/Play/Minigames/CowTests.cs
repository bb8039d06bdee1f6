using System;
using System.Collections.Generic;
using System.Linq;

namespace Play;

/// <summary>Cows play hide-and-seek, and a helicopter finds them.</summary>
public class CowTests
{
    private const string Goal = "QELTGameplayContext.MaxCow";

    [Fact]
    public void A_cow_that_counts_leads_to_the_others_which_are_found_by_touch()
    {
        using var game = Player.Start("--scene", "Town");
        game.WaitForObject("DorvoInVehicle", seconds: 20);
        game.Run(2);
        game.Tell("place", "DorvoInVehicle", "68,-26");
        game.Run(4);
        game.Tap("CountingCow");
        game.WaitForState("CountingCow", "Asks");
        game.Tap("CountingCow");
        game.Begin("CowRide", "CowsCard");

        // The cow that hid behind the lamp in the film can be found there at once.
        game.Tap("Street/Lamp");
        game.WaitForField("CowRide/Ride/Lirra", "CowSpottingController.CowsSpotted", 1);
        // If nothing is touched any more, Lirra finds the other cows.
        Assert.InRange(game.Win("CowRide", 200, static () => { }), 40, 180);

        // High up as she is, her whole helicopter is in the picture while Kestan thanks her: its middle lies well below the upper edge.
        game.WaitForObject("Town", seconds: 40);
        game.WaitForField("KestanCalls", MinigamePlaying.CallState, "MISSION_PAYOFF", seconds: 20);
        game.Run(2);
        var helicopter = game.See().Single(static line => line.Contains("LirraInVehicle at ", StringComparison.Ordinal));
        Assert.InRange(int.Parse(helicopter.Split(',')[1]), 300, 560);
        game.EatAtHome();
        Assert.Equal("LIRRA", game.Read<string>("Town/Characters", "CharacterService.CurrentCharacter.CharacterName"));
        game.Quit();
    }

    [Fact]
    public void Whoever_is_quick_gets_more_cows_and_whoever_does_nothing_gets_help()
    {
        using var game = Player.Start("--scene", "CowRide");
        game.Begin("CowRide", "CowsCard");
        var cows = game.Read<int>("CowRide/Pace", Goal);
        game.Win("CowRide", 200, () => TapCow(game));
        Assert.True(game.Read<int>("CowRide/Pace", Goal) > cows);

        game.PlayScene("CowRide");
        game.Begin("CowRide", "CowsCard");
        cows = game.Read<int>("CowRide/Pace", Goal);
        var seen = new List<int>();
        Assert.InRange(game.Win("CowRide", 200, () => seen.Add(game.See().Count(static line => line.Contains("Cow(Clone) at", StringComparison.Ordinal)))), 60, 150);
        Assert.DoesNotContain(0, seen);
        // The last ones all come out of hiding.
        Assert.True(seen.TakeLast(10).Min() > seen.Take(30).Max(), string.Join(' ', seen));
        Assert.Equal(cows, game.Read<int>("CowRide/Pace", Goal));
        game.Quit();
    }

    [Fact]
    public void Who_makes_the_triumph_sees_it_at_once_and_again_and_again()
    {
        using var game = Player.Start("--development", "--scene", "CowRide");
        game.Begin("CowRide", "CowsCard");
        // The page of the developers has its button at the left edge.
        game.Tap("50,575");
        game.WaitForField("CowRide/Game", "MinigameContext.CurrentMachineState.StateId", "OUTRO");
        game.WaitWithout("CowRide/Street");
        game.Quit();
    }

    // Taps a cow that can be seen.
    private static void TapCow(Player game)
    {
        foreach (var line in game.Tell("see"))
        {
            if (line.Split(" at ") is [var name, var place] && name.EndsWith("Cow(Clone)", StringComparison.Ordinal) && place.Contains(','))
            {
                game.Tap(place);
                return;
            }
        }
    }
}

using System.Numerics;

namespace Play;

/// <summary>The pots in the meadow, and the animals under them.</summary>
public class PotsTests
{
    private const string Stars = "HighscoreCounterUIHandler.StarsReached";

    [Fact]
    public void A_mouse_is_found_three_times_and_whoever_drives_off_has_had_enough()
    {
        using var game = Player.Start("--scene", "Town");
        // From afar the game begins only when the pup is there.
        Come(game, "47.5,-36");
        game.Tap("MeadowPots");
        Find(game, 1);
        game.WaitForState("PotRow(Clone)", "Runs");
        game.WaitForState("PotRow(Clone)", "IsSearched");
        game.Tell("place", "DorvoInVehicle", "66,-20");
        game.WaitForState("MeadowPots", "Waits");
        Assert.False(game.Sees("StarMeter(Clone)"));

        Come(game);
        game.Tap("MeadowPots");
        for (var found = 1; found <= 3; found++)
        {
            Find(game, found);
        }
        game.WaitForState("MeadowPots", "IsWon");
        game.WaitToSee("StarPayoff(Clone)/Panel/Stars", seconds: 1);
        // No pup can stand where the pots are, so the treats come to it.
        game.Run(1);
        Assert.InRange(Vector3.Distance(game.PlaceOf("TreatWO(Clone)"), game.PlaceOfPup()), 0, 4);
        game.WaitForState("MeadowPots", "Waits");
        Assert.False(game.Sees("StarPayoff(Clone)/Panel/Stars"));
        game.Restart();
        Come(game);
        Assert.Equal("Waits", game.StateOf("MeadowPots"));
        game.Quit();
    }

    private static void Find(Player game, int found)
    {
        // Each time a new row.
        game.WaitForState("PotRow(Clone)", "Runs");
        game.WaitForState("PotRow(Clone)", "IsSearched");
        game.Run(0.2f);
        Assert.Equal(found - 1, game.Read<int>("StarMeter(Clone)", Stars));
        foreach (var pot in new[] { "Place1/Pot", "Place2/Pot", "Place3/Pot" })
        {
            if (game.Read<int>("StarMeter(Clone)", Stars) < found)
            {
                game.Tap(pot);
                game.Run(2.4f);
            }
        }
        game.WaitForField("StarMeter(Clone)", Stars, found, seconds: 2);
    }

    private static void Come(Player game, string place = "47.5,-26")
    {
        game.Run(2);
        game.Tell("place", "DorvoInVehicle", place);
        game.Run(5);
    }
}

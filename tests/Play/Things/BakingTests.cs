namespace Play;

/// <summary>The mixing bowl of the cafe, in which one swims.</summary>
public class BakingTests
{
    [Fact]
    public void Whoever_swims_in_the_bowl_becomes_a_biscuit_that_waits_for_the_pup_and_swims_again()
    {
        using var game = Player.Start("--scene", "Town");
        Come(game);
        game.Tap("CafeBowl/Bowl");
        game.WaitForState("CafeBowl", "HasNobody");
        // Each by itself, or all at once.
        game.Tap("CafeBowl/Left");
        game.WaitForState("CafeBowl", "HasOne");
        Assert.False(game.IsActive("SwimmingEgg(Clone)"));
        // A player who leaves now finds the bowl empty.
        game.Restart();
        Come(game);
        Assert.Equal("Waits", game.StateOf("CafeBowl"));

        Bake(game);
        var dough = game.PlaceOf("CafeBowl/Dough").Y;
        Assert.True(dough > 1.5f, "it has grown out of the bowl");
        for (var i = 0; i < 4; i++)
        {
            Assert.Equal("Quivers", game.StateOf("CafeBowl"));
            game.Tap("CafeBowl/Dough");
            game.Run(0.3f);
        }
        game.WaitForState("CafeBowl", "Serves");
        game.Restart();
        Come(game);
        Assert.Equal("Serves", game.StateOf("CafeBowl"));

        game.Tap("CafeBowl/Biscuit");
        game.WaitForScreen("TreatReward");
        game.WaitForField("TreatReward/Eating", "TRContext.CurrentMachineState.StateId", "EATING");
        Assert.True(game.Sees("Topping"));
        for (var i = 0; i < 4; i++)
        {
            game.Tap("640,360");
            game.Run(1.6f);
        }
        game.WaitWithout("TreatReward");
        game.WaitForState("CafeBowl", "Waits");
        Bake(game);
        // Left alone, it bursts by itself.
        game.WaitForState("CafeBowl", "Serves", seconds: 14);
        Assert.True(game.Sees("CafeBowl/Biscuit/Topping"));
        game.Quit();
    }

    private static void Come(Player game)
    {
        game.Run(2);
        game.Tell("place", "DorvoInVehicle", "136.8,-62.3");
        game.Run(5);
    }

    private static void Bake(Player game)
    {
        game.Tap("CafeBowl/Bowl");
        game.WaitForState("CafeBowl", "HasNobody");
        foreach (var swimmer in new[] { "Right", "Left", "Front" })
        {
            game.Tap("CafeBowl/" + swimmer);
            game.Run(0.1f);
        }
        game.WaitForState("CafeBowl", "Quivers");
    }
}

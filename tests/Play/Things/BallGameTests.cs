namespace Play;

/// <summary>Games with balls: one points, the pup kicks, and whatever happens the ball comes back.</summary>
public class BallGameTests
{
    [Fact]
    public void Three_goals_past_the_sponge_and_everybody_stands_in_foam()
    {
        using var game = Player.Start("--at", "SpongeKeeper");
        game.Run(3);
        KickUntil(game, "SpongeKeeper", "WringsOut");
        game.Run(3);
        Assert.True(game.Sees("SpongeKeeper/Foam"));
        game.WaitForState("SpongeKeeper", "Plays");
        Assert.Equal(0, game.Read<int>("SpongeKeeper", "SoccerGameBehavior.Score"));

        // One can leave, and play on where one was.
        game.Tell("place", "DorvoInVehicle", "4,-62");
        game.Run(1);
        Assert.Equal("no", game.Tell("is", "active", "SpongeKeeper/Walls/Towels")[0]);
        Assert.True(game.DrivesOn());
        game.Quit();
    }

    private static void KickUntil(Player game, string thing, string state, string ball = "Ball")
    {
        for (var kicks = 0; game.StateOf(thing) != state; kicks++)
        {
            Assert.True(kicks < 60, "a game comes to its end");
            game.Tap($"{thing}/{ball}");
            game.Run(2);
        }
    }
}

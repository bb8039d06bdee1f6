using System;

namespace Play;

/// <summary>Down the river by boat.</summary>
public class RiverTests
{
    [Fact]
    public void A_beaver_on_the_square_leads_down_the_river_and_Pelko_comes_home_to_a_treat()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(4);
        game.Tap("BeaverBoat");
        game.WaitForState("BeaverBoat", "Asks");
        game.Tap("BeaverBoat");
        game.Begin("RiverRide", "RiverCard");

        // A tap on the water, anywhere left of the boat, once one looks after it.
        game.Run(1.5f);
        game.Tap("300,250");
        game.WaitForField("RiverRide/Game", "LaneManager.CurrentLane", 1);
        // Whoever lets many treats pass finds more of them, and comes to the end as well, with beavers aboard.
        game.WaitForField("RiverRide/Game", "PityTreatsManager.IsCountingMissedTreats", false, seconds: 80);
        var lazy = game.Win("RiverRide", 200, static () => { });
        Assert.InRange(lazy, 20, 180);

        game.EatAtHome();
        Assert.Equal("PELKO", game.Read<string>("Town/Characters", "CharacterService.CurrentCharacter.CharacterName"));
        game.Quit();
    }

    [Fact]
    public void The_river_can_be_left_and_begun_again_at_any_moment()
    {
        using var game = Player.Start("--scene", "RiverRide");
        game.Begin("RiverRide", "RiverCard");
        for (var round = 0; round < 2; round++)
        {
            game.Run(3);
            game.Tap("RiverRide/Hud/Pause/Panel/Button");
            game.WaitForScreen("MinigamePause");
            game.Run(1);
            game.Tap("MinigamePause/Panel/Restart");
            game.WaitWithout("MinigamePause");
            game.Run(2);
            game.Begin("RiverRide", "RiverCard");
            Assert.Equal(0, game.Read<int>("RiverRide/Game", "DUVKGameplayState.CurrentScore"));
        }
        game.Press("Escape");
        game.WaitForScreen("MinigamePause");
        game.Run(1);
        game.Tap("MinigamePause/Panel/Home");
        game.WaitForObject("Town", seconds: 30);
        game.WaitToSee("Hud/Pause/Panel/Button", seconds: 20);
        game.Quit();
    }

    [Fact]
    public void Whoever_comes_again_comes_in_the_evening_with_a_duck_at_the_wheel()
    {
        using var game = Player.Start("--scene", "RiverRide");
        game.Begin("RiverRide", "RiverCard");
        Assert.Equal("no", game.Tell("is", "active", "Boat/Steers")[0]);
        game.Win("RiverRide", 200, static () => { });
        game.Tell("start", "--scene", "RiverRide");
        game.Begin("RiverRide", "RiverCard");
        game.Run(2);
        Assert.Equal("yes", game.Tell("is", "active", "Boat/Steers")[0]);
        Assert.Contains(game.Tell("see"), static line => line.Contains("FloatingLantern", StringComparison.Ordinal));
        game.Quit();
    }
}

namespace Play;

/// <summary>Whether the game can be steered at all: everything else here relies on it.</summary>
public class DriverTests
{
    [Fact]
    public void A_tap_is_felt_and_remembered_after_a_restart()
    {
        using var game = Player.Start("--scene", "Orchard");
        game.Tap("AppleTree");
        game.Tap("AppleTree");
        game.WaitForField("Basket", "ToyBasket.Count", 2);
        game.Restart();
        Assert.Equal(2, game.Read<int>("Basket", "ToyBasket.Count"));
        game.WaitForText("2");
        game.Quit();
    }

    [Fact]
    public void A_game_that_was_left_stands_still_until_the_player_is_back()
    {
        using var game = Player.Start("--scene", "Orchard");
        game.Leave();
        Assert.Throws<PlayException>(() => game.Run(1));
        game.Return();
        game.Run(1);
        game.Quit();
    }

    [Fact]
    public void A_wait_in_vain_tells_what_was_in_the_picture()
    {
        using var game = Player.Start("--scene", "Orchard");
        var failure = Assert.Throws<PlayException>(() => game.WaitForField("Basket", "ToyBasket.Count", 3, seconds: 2));
        Assert.Contains("not so within 2 s", failure.Message);
        Assert.Matches("World/Basket/Tub/Number at \\d+,\\d+ \"0\"", failure.Message);
    }

    [Fact]
    public void The_same_commands_give_the_same_game()
    {
        using Player game = Player.Start("--scene", "Town"), another = Player.Start("--scene", "Town");
        foreach (var each in new[] { game, another })
        {
            each.Tap("200,150");
            each.Run(6);
        }
        // What wanders about, and what the waiting pups do, is drawn by lot.
        Assert.Equal(game.See(), another.See());
    }
}

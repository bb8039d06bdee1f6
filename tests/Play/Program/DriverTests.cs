using System.Collections.Generic;
using System.IO;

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
        Assert.Contains("not so within 2 s: it is 0", failure.Message);
        Assert.Matches("World/Basket/Tub/Number at \\d+,\\d+ \"0\"", failure.Message);
    }

    [Fact]
    public void A_sheet_grows_by_a_picture_every_few_seconds()
    {
        using var game = Player.Start("--scene", "Orchard", "--offscreen");
        var sheet = new FileInfo(Path.Combine(game.Saves, "Sheet.jpg"));
        game.Tell("sheet", sheet.FullName, "0.5");
        game.Run(0.4f);
        Assert.False(sheet.Exists);
        game.Run(0.2f);
        sheet.Refresh();
        var one = sheet.Length;
        game.Run(1);
        sheet.Refresh();
        Assert.True(sheet.Length > 2 * one, $"Three pictures have {sheet.Length} bytes, and one had {one}.");
        game.Quit();
    }

    /// <summary>Also where others have played before, which is how most tests run.</summary>
    [Fact]
    public void The_same_commands_give_the_same_game()
    {
        using Player game = Player.Start("--scene", "Town"), another = Player.Start("--scene", "Town");
        var first = Play(game);
        Assert.Equal(first, Play(another));
        game.Tell("start", "--scene", "Town", "--user", Path.Combine(game.Saves, "Second"));
        Assert.Equal(first, Play(game));

        static IReadOnlyList<string> Play(Player game)
        {
            game.Tap("200,150");
            game.Run(6);
            // Animals and waiting pups move at random.
            return game.See();
        }
    }

    [Fact]
    public void A_game_begins_anew_in_the_same_program_with_what_was_saved()
    {
        using var game = Player.Start("--scene", "Orchard");
        game.Tap("AppleTree");
        game.WaitForField("Basket", "ToyBasket.Count", 1);
        Assert.Throws<PlayException>(() => game.Tell("start", "--colour"));
        Assert.Equal(1, game.Read<int>("Basket", "ToyBasket.Count"));
        Assert.Empty(game.Tell("end"));
        Assert.Throws<PlayException>(() => game.Run(1));
        game.Tell("start", "--scene", "Orchard");
        Assert.Equal(1, game.Read<int>("Basket", "ToyBasket.Count"));
        game.Quit();
    }
}

namespace Play;

/// <summary>Whether the game can be steered at all: everything else here relies on it.</summary>
public class DriverTests
{
    [Fact]
    public void A_tap_is_felt_and_remembered_after_a_restart()
    {
        using var game = Player.Start("--tryout");
        game.Tap("Bell");
        game.Tap("Rung 1 times");
        game.WaitForText("Rung 2");
        game.Restart();
        Assert.Equal(2, game.Read<int>("Canvas/Bell", "Bell.Rings"));
    }

    [Fact]
    public void A_killed_game_has_what_it_saved_when_it_was_last_left()
    {
        using var game = Player.Start("--tryout");
        game.Tap("Bell");
        game.Leave();
        Assert.Throws<PlayException>(() => game.Run(1));
        game.Return();
        game.Tap("Bell");
        game.Kill();
        game.Restart();
        Assert.True(game.Reads("Rung 1 times"));
    }

    [Fact]
    public void A_game_can_end_itself()
    {
        using var game = Player.Start("--tryout");
        game.Tap("Door");
        Assert.True(game.HasEnded);
        game.Quit();
    }

    [Fact]
    public void A_wait_in_vain_tells_what_was_in_the_picture()
    {
        using var game = Player.Start("--tryout");
        var failure = Assert.Throws<PlayException>(() => game.WaitForField("Bell", "Bell.Rings", 3, seconds: 2));
        Assert.Contains("not so within 2 s", failure.Message);
        Assert.Contains("Canvas/Bell at 640,360 \"Rung 0 times\"", failure.Message);
    }
}

namespace Play;

/// <summary>Hints for a child who can't read and doesn't know what to do.</summary>
public class WaitingTests
{
    [Fact]
    public void A_title_page_that_nobody_touches_says_what_to_do_then_shows_it_and_then_is_quiet()
    {
        using var game = Player.Start();
        game.WaitForScreen("LandingPage");
        Assert.Equal((0, false), Help());
        game.Run(12);
        Assert.Equal((1, false), Help());
        game.Run(30);
        Assert.Equal((3, true), Help());
        game.Tap("5,5");
        game.Run(1);
        Assert.Equal((0, false), Help());
        // Who goes on touching what leads nowhere needn't wait for it.
        for (var touches = 0; touches < 3; touches++)
        {
            game.Tap("5,5");
            game.Run(1);
        }
        game.WaitForField("Help", "WaitingHelp.IsShowing", true, seconds: 3);
        game.Quit();

        (int, bool) Help() => (game.Read<int>("Help", "WaitingHelp.Helped"), game.Read<bool>("Help", "WaitingHelp.IsShowing"));
    }

    [Fact]
    public void While_grown_ups_read_nobody_asks_for_the_button_that_lies_behind()
    {
        using var game = Player.Start();
        game.WaitForScreen("LandingPage");
        game.Tap("LandingPage/Screen/Settings");
        game.WaitForScreen("AgeGate");
        game.Run(20);
        Assert.Equal(0, game.Read<int>("LandingPage/Screen/Help", "WaitingHelp.Helped"));
        game.Press("Escape");
        game.WaitToLeave("AgeGate");
        game.WaitForField("LandingPage/Screen/Help", "WaitingHelp.Helped", 1, seconds: 12);
        game.Quit();
    }

    [Fact]
    public void Help_is_heard_though_the_game_behind_the_question_is_paused()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(3);
        game.Press("Escape");
        game.WaitForScreen("QuitPrompt");
        game.Run(1);
        Assert.False(IsSpeaking());
        game.WaitForField("QuitPrompt/Screen/Panel/Help", "WaitingHelp.Helped", 1, seconds: 12);
        game.Run(0.3f);
        Assert.True(IsSpeaking());
        game.Quit();

        bool IsSpeaking() => game.Read<bool>("VoiceoverManager", "VoiceoverManager.IsPlaying");
    }
}

namespace Play;

/// <summary>Who can't read and doesn't know what to do.</summary>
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
        game.Quit();

        (int, bool) Help() => (game.Read<int>("Help", "WaitingHelp.Helped"), game.Read<bool>("Help", "WaitingHelp.IsShowing"));
    }
}

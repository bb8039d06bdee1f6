namespace Play;

/// <summary>Films that tell of other places, and the one with which new players begin.</summary>
public class NewsFilmTests
{
    private const string Go = "NewsFilm/Middle/Front/Buttons/Go";
    private const string Cross = "NewsFilm/Middle/Front/Buttons/Skip";

    [Fact]
    public void The_globes_purple_button_shows_a_film_of_a_place_and_leads_there()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(2);
        game.OpenGlobe();
        game.Tap("WorldMap/Screen/News/Panel/Button");
        WaitForFilm(game);

        // Closed again, the globe answers.
        game.WaitToSee(Cross, 4);
        game.Run(1);
        game.Tap(Cross);
        game.WaitWithout("NewsFilm");
        game.Run(0.5f);
        Assert.True(game.Read<int>("AudioManager", "AudioManager.LoopingSFXs.Count") > 0, "no birds, no wind");

        game.Tap("WorldMap/Screen/News/Panel/Button");
        WaitForFilm(game);
        game.Tap(Go);
        game.WaitWithout("NewsFilm", 20);
        game.WaitWithout("WorldMap", 20);
        game.WaitWithout("BoneSwipeLoadingScreen(Clone)/Visual", 20);
        game.Run(1);
        Assert.InRange(game.PlaceOfPup().X, 1900, 2100);
        game.Quit();
    }

    [Fact]
    public void Who_has_played_for_a_while_sees_it_once_without_asking()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(4);
        game.Restart("--scene", "Town", "--lessons");
        game.Run(2);
        game.OpenGlobe();
        Assert.False(game.IsActive("NewsFilm"), "not so early");
        CloseGlobe(game);

        // Much later.
        game.Tell("set", "ContentReleaseViewComponent", "ContentReleaseViewComponent._playTime._timeLeft", "85000");
        game.OpenGlobe();
        WaitForFilm(game);
        game.Press("Escape");
        game.WaitWithout("NewsFilm");
        game.Run(0.5f);
        CloseGlobe(game);
        game.Tell("set", "ContentReleaseViewComponent", "ContentReleaseViewComponent._playTime._timeLeft", "85000");
        game.OpenGlobe();
        game.Run(1);
        Assert.False(game.IsActive("NewsFilm"), "once is enough");
        game.Quit();
    }

    [Fact]
    public void Only_new_players_see_how_the_squad_sets_off()
    {
        using var game = Player.Start("--lessons");
        game.WaitForObject("IntroPage", 8);
        game.WaitForField("VideoPlayer/Film", "VideoPlayer.IsPlaying", true);
        game.Run(7);
        Assert.True(game.IsActive("IntroPage"));
        game.WaitForObject("LandingPage", 5);
        game.WaitWithout("IntroPage", 2);
        game.Run(1);

        game.Restart("--lessons");
        game.WaitForObject("LandingPage", 8);
        Assert.False(game.IsActive("IntroPage"));
        game.Quit();
    }

    private static void CloseGlobe(Player game)
    {
        game.Tap("WorldMap/Screen/Close/Panel/Button");
        game.WaitWithout("WorldMap");
        game.WaitToSee("Hud/Pause/Panel/Button");
        game.Run(1);
    }

    private static void WaitForFilm(Player game)
    {
        game.WaitForObject("NewsFilm");
        game.WaitForField("NewsFilm/Middle/Film", "VideoPlayer.IsPlaying", true);
        game.Run(1);
    }
}

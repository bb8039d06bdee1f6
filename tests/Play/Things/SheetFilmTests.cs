namespace Play;

public class SheetFilmTests
{
    [Fact]
    public void A_film_in_the_town_ends_with_somebody_who_comes_out_of_it_and_sooner_for_whoever_touches_twice()
    {
        using var game = Player.StartAt("SheetFilm");
        game.Tap("SheetFilm");
        game.WaitForState("SheetFilm", "Shows", seconds: 15);
        game.WaitForField("SheetFilm/Sheet/Picture", "SquareRenderer.ComponentEnabled", true);
        // The mice have a screen of their own.
        Assert.True(game.Read<bool>("SheetFilm/Hanky/Picture", "SquareRenderer.ComponentEnabled"));
        game.WaitForState("SheetFilm", "ComesOut", seconds: 20);
        game.WaitToSee("SheetFilm/Walrus");
        game.WaitForState("SheetFilm", "Waits");
        Assert.False(game.Read<bool>("SheetFilm/Sheet/Picture", "SquareRenderer.ComponentEnabled"));

        game.Tap("SheetFilm");
        game.WaitForState("SheetFilm", "Shows", seconds: 15);
        game.Run(1);
        // Wherever the finger is: the first touch only brings the button.
        game.Tap("300,300");
        game.Run(0.5f);
        Assert.Equal("Shows", game.StateOf("SheetFilm"));
        game.Tap("Skip/Panel/Face");
        Assert.Equal("ComesOut", game.StateOf("SheetFilm"));
        game.WaitForState("SheetFilm", "Waits");
        Assert.True(game.DrivesOn());
        game.Quit();
    }

    [Fact]
    public void In_Brumbo_the_screen_drives_off_itself_when_the_film_is_over_and_comes_home_from_the_other_side()
    {
        using var game = Player.StartAt("RollingCinema");
        var home = game.PlaceOf("RollingCinema/Cinema").X;
        game.Tap("RollingCinema");
        game.WaitForState("RollingCinema", "Shows", seconds: 15);
        game.WaitForField("RollingCinema/Cinema/Picture", "SpriteRenderer.ComponentEnabled", true);
        game.WaitForState("RollingCinema", "RacesOff", seconds: 30);
        Assert.False(game.Read<bool>("RollingCinema/Cinema/Picture", "SpriteRenderer.ComponentEnabled"));
        game.Run(1.7f);
        Assert.True(game.PlaceOf("RollingCinema/Cinema").X > home + 6);
        game.Run(2);
        Assert.True(game.PlaceOf("RollingCinema/Cinema").X < home - 6);
        game.WaitForState("RollingCinema", "Waits");
        Assert.True(game.DrivesOn());
        game.Quit();
    }
}

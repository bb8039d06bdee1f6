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
}

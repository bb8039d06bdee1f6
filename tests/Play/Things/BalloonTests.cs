namespace Play;

/// <summary>One looks through the balloons before the shops, and takes one.</summary>
public class BalloonTests
{
    private const string Stand = "StreetBalloons";

    [Fact]
    public void Arrows_lead_round_the_balloons_and_the_one_that_is_taken_flies_off()
    {
        using var game = Player.ComeTo("41,-3");
        Choose(game);
        Assert.True(game.Sees("Choices/Heart"));
        game.Tap("Hud/Arrows/Panel/Right");
        game.Run(0.5f);
        Assert.True(game.Sees("Choices/Star"));
        Assert.False(game.Sees("Choices/Heart"));

        // Given up, all is as it was; the next time begins with the same balloon.
        game.Press("Escape");
        game.WaitForState(Stand, "Waits");
        game.WaitToSee("Hud/Pause/Panel/Button");
        game.WaitWithout("Choices/Star");
        game.WaitWithout("Stage/Picture");
        game.Run(1);
        Choose(game);
        game.Tap("Hud/Arrows/Panel/Left");
        game.Tap("Hud/Arrows/Panel/Left");
        game.Run(0.5f);
        Assert.True(game.Sees("Choices/Fish"));
        game.Tap("Hud/Checkmark");
        game.WaitForState(Stand, "Flies");
        game.Run(2.5f);
        Assert.InRange(game.PlaceOf("Choices/Fish").Y, 4, 14);
        game.Run(2);
        Assert.True(game.PlaceOfPup().Y > 7, "one sees the roofs from above");
        game.WaitForState(Stand, "Waits", seconds: 12);
        game.WaitToSee("Hud/Pause/Panel/Button");
        Assert.False(game.Sees("Hud/Arrows/Panel/Right"));
        game.Quit();
    }

    [Fact]
    public void Whoever_gives_up_above_the_roofs_is_back_on_the_ground()
    {
        using var game = Player.ComeTo("41,-3");
        Choose(game);
        game.Tap("Hud/Checkmark");
        game.WaitForState(Stand, "Flies");
        game.Run(4.5f);
        Assert.True(game.PlaceOfPup().Y > 7);
        game.Tap("Hud/Cancel");
        game.WaitForState(Stand, "Waits");
        game.Run(0.5f);
        Assert.InRange(game.PlaceOfPup().Y, -1, 1);
        // The balloons to choose from aren't carried off by the last flight.
        Choose(game);
        game.Run(2);
        Assert.True(game.Sees("Choices/Heart"));
        game.Quit();
    }

    [Fact]
    public void The_balloon_itself_can_be_taken_and_nothing_behind_the_soft_picture_answers()
    {
        using var game = Player.ComeTo("41,-3");
        Choose(game);
        game.Tap("StreetTotem");
        game.Run(1);
        Assert.Equal("Stands", game.StateOf("StreetTotem"));
        Assert.Equal("Chooses", game.StateOf(Stand));

        game.Press("Escape");
        game.WaitForState(Stand, "Waits");
        game.WaitToSee("Hud/Pause/Panel/Button");
        game.Tap("StreetTotem");
        game.WaitForState("StreetTotem", "Spins", seconds: 12);
        game.WaitForState("StreetTotem", "Stands", seconds: 20);

        Choose(game);
        var size = game.PlaceOf("Choices", "Transform.LocalScale").Y;
        game.Tap("596,347");
        game.Run(0.05f);
        Assert.True(game.PlaceOf("Choices", "Transform.LocalScale").Y < size * 0.95f);
        game.WaitForState(Stand, "Flies", seconds: 1);
        game.WaitForState(Stand, "Waits", seconds: 20);
        game.Quit();
    }

    private static void Choose(Player game)
    {
        game.Tap(Stand);
        game.WaitForState(Stand, "Chooses", seconds: 12);
        game.Run(1);
    }
}

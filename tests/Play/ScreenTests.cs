namespace Play;

/// <summary>The page with every control, on screens of all shapes.</summary>
public class ScreenTests
{
    [Theory]
    [InlineData("1024x768")]
    [InlineData("1366x768")]
    [InlineData("2560x1080")]
    public void Every_control_is_in_reach_and_answers(string size)
    {
        using var game = Player.Start("--scene", "ControlPage", "--size", size);
        game.Run(0.1f);
        foreach (var corner in new[] { "Home", "Pause", "Go", "Name" })
        {
            Assert.True(game.Sees(corner), corner);
        }
        game.Tap("Pup");
        game.Tap("Lirra");
        Assert.Equal("Lirra", game.Read<string>("Choice", "TextGraphic.Text"));

        game.Tap("Sounds");
        Assert.False(game.Read<bool>("Sounds", "Toggle.IsOn"));

        game.Tap("Lamp");
        Assert.True(game.Read<bool>("Lamp", "Toggle.IsOn"));
        game.Tap("Rain");
        Assert.False(game.Read<bool>("Sun", "Toggle.IsOn"));

        game.Tap("Name");
        game.Type("Pelko");
        Assert.Equal("Pelko", game.Read<string>("Written", "TextGraphic.Text"));

        // The last jobs are below the edge of their list until it is pulled up.
        Assert.False(game.Sees("Party"));
        game.Drag("Jobs", "Pup", 0.2f);
        game.WaitToSee("Party");
        game.Drag("Jobs", "Pup", 0.2f);
        game.WaitToSee("More");
        game.Run(1);
        game.Tap("More");
        game.Run(0.5f);
        game.Drag("Jobs", "Pup", 0.2f);
        game.WaitToSee("Song");
        game.Quit();
    }
}

using System.IO;

namespace Play;

/// <summary>The loading screens between places.</summary>
public class LoadingScreenTests
{
    [Fact]
    public void Every_loading_screen_comes_and_goes_and_some_keep_the_last_picture()
    {
        using var game = Player.Start("--scene", "LoadingPage", "--offscreen", "--size", "320x180");
        foreach (var name in new[] { "WhiteLoadingScreen", "WaveSwipeLoadingScreen", "ScreenShotLoadingScreen", "SleepScreen1", "SleepScreen2", "SleepScreen3" })
        {
            game.WaitToSee($"{name}(Clone)/Visual");
            game.WaitWithout($"{name}(Clone)");
        }
        foreach (var name in new[] { "ScreenBufferLoadingScreen(Clone)", "StandStill(Clone)" })
        {
            game.WaitForObject(name);
            game.Run(0.1f);
            var kept = Still(game);
            game.Run(1);
            Assert.Equal(kept, Still(game));
            game.WaitWithout(name);
            Assert.NotEqual(kept, Still(game));
        }
        game.Quit();
    }

    private static byte[] Still(Player game)
    {
        var file = Path.Combine(game.Saves, "Still.png");
        game.TakeStill(file);
        return File.ReadAllBytes(file);
    }
}

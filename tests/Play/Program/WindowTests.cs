using System;
using System.IO;
using System.Linq;
using System.Threading;
using SkiaSharp;

namespace Play;

/// <summary>The real window, with the events a real desktop sends.</summary>
public class WindowTests
{
    [ScreenFact]
    public void A_click_that_begins_and_ends_between_two_frames_is_felt()
    {
        using var screen = new VirtualScreen();
        using var game = Player.StartOn(screen, "--scene", "Orchard");
        game.Run(0.1f);
        screen.Do("mousemove", "590", "200", "click", "1", "click", "1");
        game.WaitForField("Basket", "ToyBasket.Count", 2, seconds: 2);
    }

    [ScreenFact]
    public void The_window_shows_the_newest_picture_whatever_its_size()
    {
        using var screen = new VirtualScreen();
        using var game = Player.StartOn(screen, "--scene", "Town");
        game.Run(0.1f);
        var window = screen.Do("search", "--sync", "--onlyvisible", "--name", "Hound Squad").Split('\n')[0];
        screen.Do("windowmove", window, "0", "0");
        foreach (var (width, height) in new[] { (1280, 720), (900, 600), (1200, 700) })
        {
            screen.Do("windowsize", window, $"{width}", $"{height}");
            game.Run(0.3f);
            var file = Path.Combine(game.Saves, "window.png");
            game.TakeStill(file);
            using var still = SKBitmap.Decode(file);
            Assert.Equal((width, height), (still.Width, still.Height));
            // The picture reaches the window a moment after it was drawn, and the mouse covers a few pixels of it.
            var isSame = SpinWait.SpinUntil(() => Enumerable.Range(0, 400).Count(i => IsSame(i * 37 % width, i * 53 % height)) > 390, TimeSpan.FromSeconds(5));
            Assert.True(isSame, $"{width} x {height}");

            bool IsSame(int x, int y)
            {
                var (made, shown) = (still.GetPixel(x, y), screen.ColorAt(x, y));
                return (made.Red, made.Green, made.Blue) == (shown.R, shown.G, shown.B);
            }
        }
        game.Quit();
    }

    [ScreenFact]
    public void What_shines_lights_up_what_is_round_it_in_the_window_too()
    {
        using var screen = new VirtualScreen();
        using var game = Player.StartOn(screen, "--scene", "Town");
        game.Run(2);
        using var lit = TakeStill("lit.png");
        game.Tell("set", "Camera", "BloomPostProcess.ComponentEnabled", "false");
        game.Run(0.02f);
        using var plain = TakeStill("plain.png");
        // Things move a little from one picture to the next, which makes as many places brighter as darker.
        int brighter = CountDarker(plain, lit), darker = CountDarker(lit, plain);
        Assert.True(brighter > 1000 && brighter > darker * 2, $"{brighter} brighter, {darker} darker");

        SKBitmap TakeStill(string name)
        {
            var file = Path.Combine(game.Saves, name);
            game.TakeStill(file);
            return SKBitmap.Decode(file);
        }

        static int CountDarker(SKBitmap one, SKBitmap other)
            => one.Pixels.Zip(other.Pixels, static (a, b) => a.Red + a.Green + a.Blue + 6 < b.Red + b.Green + b.Blue).Count(static isDarker => isDarker);
    }
}

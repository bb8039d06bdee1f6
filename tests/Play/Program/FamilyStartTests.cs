using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Threading;
using Engine.Numbers;

namespace Play;

/// <summary>The game as a family starts it: by itself, in its own window.</summary>
public sealed class FamilyStartTests : IDisposable
{
    private static readonly TimeSpan s_patience = TimeSpan.FromMinutes(2);

    private readonly string _user = Directory.CreateTempSubdirectory("hound-squad-").FullName;

    [ScreenFact]
    public void The_window_fills_the_screen_until_F11_is_pressed_and_later_is_where_it_was_and_a_second_start_shows_the_first()
    {
        using var screen = new VirtualScreen(1600, 900);
        using (var first = Start(screen.Name))
        {
            // Only a window manager would also make it as large as the screen.
            var window = FindAt(screen, "0,0,1360,765");
            screen.Do("windowfocus", window, "key", "F11");

            // The first game has taken the key when it answers.
            using var second = Start(screen.Name);
            Assert.True(second.WaitForExit(s_patience));
            Assert.Equal(0, second.ExitCode);
            Assert.False(first.HasExited);

            // Moved and closed during one long frame.
            Signal(first, "STOP");
            screen.Do("windowsize", window, "900", "600");
            screen.Do("windowmove", window, "200", "100");
            Signal(first, "TERM");
            Signal(first, "CONT");
            AssertEnds(first);
        }
        using var next = Start(screen.Name);
        FindAt(screen, "200,100,900,600");
        Signal(next, "TERM");
        AssertEnds(next);
    }

    [ScreenFact]
    public void Two_starts_at_once_give_one_game_and_the_next_waits_until_that_has_gone()
    {
        using var screen = new VirtualScreen();
        var starts = new[] { Start(screen.Name), Start(screen.Name) };
        Assert.True(SpinWait.SpinUntil(() => starts.Any(static start => start.HasExited), s_patience));
        using var second = starts.First(static start => start.HasExited);
        Assert.Equal(0, second.ExitCode);
        using var first = starts.Single(start => start != second);
        FindWindow(screen);

        // It hangs, and is gone before it can answer.
        Signal(first, "STOP");
        using var next = Start(screen.Name);
        Thread.Sleep(3000);
        Signal(first, "KILL");
        Assert.True(SpinWait.SpinUntil(() => IsEmpty(screen), s_patience));
        Assert.True(SpinWait.SpinUntil(() => next.HasExited || !IsEmpty(screen), s_patience));
        Signal(next, "TERM");
        AssertEnds(next);
    }

    [ScreenFact]
    public void Headphones_that_come_after_the_start_are_heard()
    {
        using var screen = new VirtualScreen();
        // A sound device that is a file: it can't be opened as long as its folder is missing.
        var heard = Path.Combine(_user, "Headphones", "heard");
        using var game = Start(screen.Name, ("SDL_AUDIO_DRIVER", "disk"), ("SDL_AUDIO_DISK_OUTPUT_FILE", heard));
        FindWindow(screen);
        Directory.CreateDirectory(Path.GetDirectoryName(heard)!);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(heard), s_patience), "The device isn't opened.");
        // An apple falls.
        screen.Do("mousemove", "501", "170", "click", "1");
        Assert.True(SpinWait.SpinUntil(() => File.ReadAllBytes(heard).AsSpan().ContainsAnyExcept((byte)0), s_patience), "Nothing is heard.");
        Signal(game, "TERM");
        AssertEnds(game);
    }

    [Fact]
    public void A_start_that_fails_says_why_and_leaves_it_beside_the_saves()
    {
        using var game = Start("", ("SDL_VIDEO_DRIVER", "nowhere"));
        Assert.True(game.WaitForExit(s_patience));
        Assert.Equal(1, game.ExitCode);
        Assert.Contains("There is no screen", game.StandardError.ReadToEnd());
        Assert.Contains("There is no screen", File.ReadAllText(Path.Combine(_user, "log.txt")));
    }

    public void Dispose() => Directory.Delete(_user, recursive: true);

    // An operating system that shuts down ends games by "TERM".
    private static void Signal(Process game, string signal) => Process.Start("kill", [$"-{signal}", $"{game.Id}"]).WaitForExit();

    private static void AssertEnds(Process game)
    {
        Assert.True(game.WaitForExit(s_patience));
        Assert.Equal(0, game.ExitCode);
    }

    private static bool IsEmpty(VirtualScreen screen) => screen.ColorAt(640, 360) == new Color32(0, 0, 0, 255);

    private static string FindWindow(VirtualScreen screen) => screen.Do("search", "--sync", "--onlyvisible", "--name", "Hound Squad").Split('\n')[0];

    private static string FindAt(VirtualScreen screen, string place)
    {
        var window = FindWindow(screen);
        // The window is there a moment before it is moved to its place, and stays there.
        SpinWait.SpinUntil(() => Place() == place, s_patience);
        Thread.Sleep(1000);
        Assert.Equal(place, Place());
        return window;

        string Place()
        {
            var facts = screen.Do("getwindowgeometry", "--shell", window).Split('\n').Select(static line => line.Split('=')).ToDictionary(static pair => pair[0], static pair => pair[1]);
            return $"{facts["X"]},{facts["Y"]},{facts["WIDTH"]},{facts["HEIGHT"]}";
        }
    }

    private Process Start(string display, params (string Name, string Value)[] environment)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "HoundSquad.dll"), "--user", _user, "--content", ProjectContent.Folder, "--scene", "Orchard"]) { RedirectStandardError = true };
        start.Environment["DISPLAY"] = display;
        start.Environment["SDL_VIDEO_DRIVER"] = "x11";
        foreach (var (name, value) in environment)
        {
            start.Environment[name] = value;
        }
        return Process.Start(start)!;
    }
}

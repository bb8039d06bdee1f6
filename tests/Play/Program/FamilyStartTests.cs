using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Threading;

namespace Play;

/// <summary>The game as a family starts it: by itself, in its own window.</summary>
public sealed class FamilyStartTests : IDisposable
{
    private static readonly TimeSpan s_patience = TimeSpan.FromMinutes(2);

    private readonly string _user = Directory.CreateTempSubdirectory("hound-squad-").FullName;

    [ScreenFact]
    public void The_window_opens_large_and_later_where_it_was_and_a_second_start_shows_the_first()
    {
        using var screen = new VirtualScreen(1600, 900);
        using (var first = Start(screen.Name))
        {
            var (window, place) = Find(screen);
            Assert.Equal("120,67,1360,765", place);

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
        Assert.Equal("200,100,900,600", Find(screen).Place);
        Signal(next, "TERM");
        AssertEnds(next);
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

    private static (string Window, string Place) Find(VirtualScreen screen)
    {
        var window = screen.Do("search", "--sync", "--onlyvisible", "--name", "Hound Squad").Split('\n')[0];
        // The window is moved as soon as it is there.
        Thread.Sleep(1000);
        var facts = screen.Do("getwindowgeometry", "--shell", window).Split('\n').Select(static line => line.Split('=')).ToDictionary(static pair => pair[0], static pair => pair[1]);
        return (window, $"{facts["X"]},{facts["Y"]},{facts["WIDTH"]},{facts["HEIGHT"]}");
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

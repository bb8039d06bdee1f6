using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;

namespace Play;

/// <summary>The crash reports that a family finds after each kind of crash.</summary>
public class CrashTests
{
    [Theory]
    [InlineData("Worker", "A trial beside the game")]
    [InlineData("Hang", "The game stood still for")]
    [InlineData("", "ended from outside")]
    public void However_it_ends_badly_there_is_one_report_that_names_nobody(string way, string told)
    {
        using var game = Player.StartAlone("--development");
        game.WaitForObject("LandingPage");
        var crashes = Path.Combine(game.Saves, "Crashes");
        var trail = Path.Combine(crashes, "Trail.txt");
        var last = Task.CompletedTask;
        if (way.Length > 0)
        {
            game.Tell("set", "CrashTrial", "CrashTrial.Next", way);
            last = Task.Run(() => game.Run(1));
            // A game that could still write its report puts the trail away behind it.
            Assert.True(SpinWait.SpinUntil(() => Array.Exists(Directory.GetFiles(crashes), file =>
                (file == trail || !File.Exists(trail)) && ReadAll(file).Contains(told, StringComparison.Ordinal)), TimeSpan.FromMinutes(2)));
        }
        else
        {
            Assert.True(SpinWait.SpinUntil(() => File.Exists(trail), TimeSpan.FromMinutes(1)));
        }
        game.Kill();
        // The last command fails when the game is gone. It must be over before the next game begins.
        Record.Exception(last.Wait);

        game.Restart();
        game.WaitForObject("LandingPage");
        var report = File.ReadAllText(Assert.Single(Directory.GetFiles(crashes, "2*.txt")));
        Assert.Contains(told, report);
        Assert.Contains("roded.hardware.kernel_version = ", report);
        Assert.DoesNotContain(game.Saves, report);
        Assert.DoesNotContain(Environment.MachineName, report);
        game.Quit();
        Assert.False(File.Exists(trail));
    }

    // The game may be writing it.
    private static string ReadAll(string path)
    {
        try
        {
            return File.ReadAllText(path);
        }
        catch (IOException)
        {
            return "";
        }
    }
}

using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Threading.Tasks;

namespace Play;

/// <summary>The pictures of the start, before there is anything to touch.</summary>
public class StartTests
{
    [Fact]
    public void The_games_sign_covers_the_start_and_goes()
    {
        using var game = Player.Start();
        game.WaitToSee("Sign", seconds: 1);
        game.WaitWithout("Sign");
        game.Quit();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_makers_film_leads_to_the_title_and_a_touch_goes_there_at_once(bool isTouched)
    {
        using var game = Player.Start();
        game.WaitForField("VideoPlayer/Film", "VideoPlayer.IsPlaying", true);
        if (isTouched)
        {
            game.WaitToTouch();
            game.Tap("640,360");
        }
        else
        {
            game.Run(4);
            Assert.True(game.IsActive("VideoPlayer"));
        }
        game.WaitForObject("LandingPage", 2);
        game.WaitWithout("VideoPlayer", 2);
        game.Quit();
    }

    [Fact]
    public void The_title_page_has_its_tune()
    {
        using var game = Player.Start();
        game.WaitForObject("LandingPage");
        game.Run(2);
        Assert.Contains("ZARQ_Music_Title", new[] { 1, 2 }.Select(source => game.Read<string>("AudioManager", $"AudioManager.MusicAudioSource{source}.Clip.Name")));
        game.Quit();
    }

    [Fact]
    public async Task It_plays_without_saves_where_the_home_folder_can_not_be_written()
    {
        var start = new ProcessStartInfo("dotnet") { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true };
        Array.ForEach([Path.Combine(AppContext.BaseDirectory, "HoundSquad.dll"), "--driver"], start.ArgumentList.Add);
        // No folder can be made below a file, even by an administrator.
        start.Environment["HOME"] = typeof(StartTests).Assembly.Location;
        start.Environment.Remove("XDG_DATA_HOME");
        using var game = Process.Start(start)!;
        var log = game.StandardError.ReadToEndAsync();
        game.StandardInput.Write("wait active LandingPage within 20\nrun 10\nquit\n");
        game.StandardInput.Close();
        Assert.Equal(["ok", "ok", "ended"], (await game.StandardOutput.ReadToEndAsync()).Split('\n', StringSplitOptions.RemoveEmptyEntries));
        await game.WaitForExitAsync();
        Assert.Equal(0, game.ExitCode);
        var lines = (await log).Split('\n');
        Assert.Single(lines, static line => line.Contains("Nothing will be saved", StringComparison.Ordinal));
        Assert.DoesNotContain(lines, static line => line.Contains("could not be written", StringComparison.Ordinal) || line.Contains("SaveFileWriteException", StringComparison.Ordinal));
    }
}

using System;
using System.Linq;

namespace Play;

/// <summary>What is heard on the way through the town.</summary>
public class TownSoundTests
{
    [Fact]
    public void The_tune_follows_the_pup_into_the_next_street()
    {
        using var game = Player.Start("--scene", "Town");
        string[] Tunes() => [.. new[] { 1, 2 }.Select(source => game.Read<string>("AudioManager", $"AudioManager.MusicAudioSource{source}.Clip.Name"))];
        game.Run(3);
        Assert.Contains("ZARQ_Music_Sandbox", Tunes());

        for (var touches = 0; touches < 25 && !Tunes().Contains("ZARQ_Music_SandboxStreet"); touches++)
        {
            game.Tap("1180,300");
            game.Run(1.5f);
        }
        // Both sound only while one fades into the other.
        game.Run(3);
        Assert.Equal(["ZARQ_Music_SandboxStreet", "none"], Tunes().Order(StringComparer.Ordinal));
        game.Quit();
    }
}

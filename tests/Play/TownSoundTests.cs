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

        // Both sound only while one fades into the other.
        string[] street = ["ZARQ_Music_SandboxStreet", "none"];
        for (var touches = 0; touches < 25 && !Tunes().Order(StringComparer.Ordinal).SequenceEqual(street); touches++)
        {
            game.Tap("1180,200");
            game.Run(1.5f);
        }
        Assert.Equal(street, Tunes().Order(StringComparer.Ordinal));
        game.Quit();
    }
}

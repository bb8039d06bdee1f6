using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.InteropServices;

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
        string[] street = ["ZARQ_Music_MainStreet", "none"];
        game.Tell("place", "DorvoInVehicle", "50,-5");
        game.Run(8);
        Assert.Equal(street, Tunes().Order(StringComparer.Ordinal));
        game.Quit();
    }

    [Fact]
    public void A_minute_of_play_is_never_silent_nor_too_loud()
        => Assert.All(Minute().Chunk(Second * 2), static second => Assert.InRange(second.Max(Math.Abs), 0.01f, 0.95f));

    [Fact]
    public void Every_word_stands_out_on_a_small_loudspeaker_whatever_happens_around_it()
    {
        using var game = Player.Start("--scene", "Town");
        var samples = new List<float>();
        foreach (var (thing, before) in new[] { ("GardenSnail", "-4.2,-3"), ("PromenadeGramophone", "95,-1"), ("SalonSoap", "-13,-61") })
        {
            game.BringPup(before);
            game.Tap(thing);
            samples.AddRange(Listen(game, 14, "apart"));
        }
        game.Quit();
        SmallSpeaker.AssertUnderstood([.. samples]);
    }

    private const int Second = 48000;

    private static float[] Minute()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(1);
        var samples = new List<float>();
        // Whoever is chosen says something.
        for (var i = 0; i < 12; i++)
        {
            game.Call($"{new[] { "Tamblo", "Lirra", "Grumo", "Brindo", "Nivka", "Dorvo" }[i % 6]}InVehicle");
            samples.AddRange(Listen(game, 5));
        }
        game.Quit();
        return [.. samples];
    }

    private static float[] Listen(Player game, float seconds, string? part = null)
    {
        var file = Path.Combine(game.Saves, "Heard.wav");
        game.Listen(file, seconds, part);
        return [.. MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(file).AsSpan(44)).ToArray().Select(static sample => sample / 32768f)];
    }
}

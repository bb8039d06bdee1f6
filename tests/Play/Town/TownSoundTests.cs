using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.InteropServices;

namespace Play;

/// <summary>The sounds on the way through the town.</summary>
public class TownSoundTests
{
    [Fact]
    public void The_tune_follows_the_pup_into_the_next_street()
    {
        using var game = Player.Start("--scene", "Town");
        string[] Tunes() => [.. new[] { 1, 2 }.Select(source => game.Read<string>("AudioManager", $"AudioManager.MusicAudioSource{source}.Clip.Name"))];
        game.Run(3);
        Assert.Contains("ZARQ_Music_Sandbox", Tunes());

        // Two tunes sound only while one fades into the other.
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
    public void The_paws_of_a_pup_on_foot_are_heard()
    {
        using var game = Player.Start("--scene", "Town");
        game.BringPup("11,0");
        // In the garden it hops out and runs on.
        game.Tap("@16.4,3.4");
        game.WaitForField("DorvoOnFoot", "Character.CurrentStateID", "MOVING");
        game.Run(0.5f);
        Assert.Contains(game.LastSounds(), static sound => sound?.StartsWith("StepSoft", StringComparison.Ordinal) == true);
        game.Quit();
    }

    /// <summary>More than three minutes in each of three areas.</summary>
    [Theory]
    [InlineData("0,-4", "GardenSnail SquareParrot LighthouseBell SquareParrot GardenHen SquarePump GardenSnail SquareParrot LighthouseBell GardenSnail GardenHen SquarePump SquareParrot GardenSnail")]
    [InlineData("60,0", "StreetBaker StreetSnowGlobe HatStand StreetSign StreetBaker StreetSnowGlobe HatStand StreetBaker StreetSnowGlobe HatStand StreetBaker StreetSnowGlobe HatStand StreetBaker")]
    [InlineData("0,-123", "SnoreHouse ShyHouse SixShutters TwoDoors PostHen SnoreHouse ShyHouse SixShutters PostHen SnoreHouse ShyHouse SixShutters TwoDoors PostHen")]
    public void Every_word_stands_out_on_a_small_loudspeaker_whatever_happens_around_it(string area, string things)
    {
        using var game = Player.Start("--scene", "Town");
        game.BringPup(area);
        var samples = new List<float>();
        foreach (var thing in things.Split(' '))
        {
            var place = game.PlaceOf(thing);
            if (!game.Read<bool>("Town/Characters", "CharacterService.CurrentCharacter.IsCharacterBusy"))
            {
                game.Tell("place", "DorvoInVehicle", FormattableString.Invariant($"{place.X + 1},{place.Z - 6}"));
                samples.AddRange(Listen(game, 1, "apart"));
                if (game.Sees(thing))
                {
                    game.Tap(thing);
                }
            }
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
        // A chosen pup says something.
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

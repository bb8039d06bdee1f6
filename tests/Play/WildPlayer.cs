using System;
using System.IO;
using System.Linq;
using System.Numerics;

namespace Play;

/// <summary>
/// Plays as a small child does: taps everywhere, often at once again, sometimes holds a finger down or pulls it along.
/// The same seed plays the same game. What it finds comes with a file of all it did, to play that again by ./play --driver.
/// </summary>
internal sealed class WildPlayer(Player game, int seed)
{
    private readonly Random _random = new(seed);

    /// <summary>How far up it touches, of 720; above 570 are the buttons.</summary>
    public int Top { get; init; } = 570;

    public int Steps { get; private set; }

    /// <summary>A number from the environment, for runs longer than the usual ones.</summary>
    public static int Setting(string name, int usual) => int.Parse(Environment.GetEnvironmentVariable(name) ?? $"{usual}");

    /// <summary>Looks after every fifty steps; without a look of one's own, whether a pup can still be driven.</summary>
    public void Play(int steps, Action? look = null)
    {
        for (var i = 1; i <= steps; i++)
        {
            try
            {
                Step();
                if (i % 50 == 0 || i == steps)
                {
                    (look ?? CheckThatItStillDrives)();
                }
            }
            catch (Exception fault)
            {
                var file = Path.Combine(Path.GetTempPath(), $"hound-squad-wild-{seed}.txt");
                File.WriteAllLines(file, game.Said);
                throw new PlayException($"After {Steps} steps with seed {seed}, all in {file}:\n{fault.Message}");
            }
        }
    }

    /// <summary>There is one pup to play, on the ground, and some way is open to it.</summary>
    public void CheckThatItStillDrives()
    {
        game.Run(6);
        // In either form, which may change meanwhile.
        string[] Pups() => [.. new[] { "Dorvo", "Tamblo", "Lirra", "Grumo", "Pelko", "Brindo", "Nivka", "KnightBrindo" }.SelectMany(static name => new[] { name + "InVehicle", name + "OnFoot" })
            .Where(pup => game.Tell("is", "exists", pup)[0] == "yes")];
        for (var i = 0; i < 12; i++)
        {
            if (game.Sees("Hud/Cancel/Panel/Button"))
            {
                // In the middle of a job: the arrow leads out of it.
                game.Tap("Hud/Cancel");
            }
            else if (!game.Read<bool>("TouchNavigation", "TouchNavigationService.IsNavigationEnabled"))
            {
                // A gift waits to be opened.
                game.Tap("640,360");
            }
            else if (Pups().Any(pup => StateOf(pup) == "IDLE"))
            {
                break;
            }
            game.Run(4);
        }
        var seen = Pups().Where(pup => StateOf(pup) != "DEACTIVATED").ToArray();
        var all = string.Join(", ", seen.Select(pup => $"{pup} {StateOf(pup)} {game.PlaceOf(pup)}"));
        var played = seen.Where(pup => StateOf(pup) == "IDLE").ToArray();
        Assert.True(played.Length == 1, $"One pup can be played: {all}");
        Assert.All(seen, pup => Assert.True(game.PlaceOf(pup).Y is > -0.5f and < 8, all));
        var start = game.PlaceOf(played[0]);
        // Some way must be open; it isn't always the same.
        var moved = new[] { "640,120", "200,330", "1080,330", "640,560", "640,10", "250,40" }.Any(place =>
        {
            game.Tap(place);
            game.Run(1.5f);
            return StateOf(played[0]) != "IDLE" || Vector3.Distance(start, game.PlaceOf(played[0])) > 1;
        });
        Assert.True(moved, $"{played[0]} is stuck at {start}");
        game.Run(1);
    }

    private void Step()
    {
        Steps++;
        switch (_random.Next(20))
        {
            case 0:
                game.Tell("drag", Point(), Point(), "0.8");
                break;
            case 1:
                game.Tell("finger", "0", "down", Point());
                game.Tell("run", "0.7");
                game.Tell("finger", "0", "up", Point());
                break;
            default:
                game.Tell("tap", Point());
                break;
        }
        game.Tell("run", _random.Next(4) == 0 ? "1.5" : "0.1");
    }

    private string Point() => $"{_random.Next(1280)},{_random.Next(Top)}";

    private string StateOf(string pup) => game.Read<string>(pup, "Character.CurrentStateID");
}

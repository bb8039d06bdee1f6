using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Play;

/// <summary>
/// Plays as a small child does: taps everywhere, often at once again, sometimes holds a finger down or pulls it along.
/// The same seed plays the same game, and what it finds comes with the last things it did.
/// </summary>
internal sealed class WildPlayer(Player game, int seed)
{
    private const int Remembered = 12;

    private readonly Random _random = new(seed);
    private readonly Queue<string> _last = [];

    /// <summary>How far up it touches, of 720; above 590 are the buttons.</summary>
    public int Top { get; init; } = 590;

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
                throw new PlayException($"After {Steps} steps with seed {seed}, the last {string.Join("; ", _last)}:\n{fault.Message}");
            }
        }
    }

    /// <summary>There is one pup to play, on the ground, and some way is open to it.</summary>
    public void CheckThatItStillDrives()
    {
        game.Run(6);
        // In either form.
        var pups = new[] { "Dorvo", "Tamblo", "Lirra", "Grumo", "Pelko", "Brindo", "Nivka" }.SelectMany(static name => new[] { name + "InVehicle", name + "OnFoot" })
            .Where(pup => game.Tell("is", "exists", pup)[0] == "yes").ToArray();
        for (var i = 0; i < 6 && pups.All(pup => StateOf(pup) != "IDLE"); i++)
        {
            if (pups.All(pup => StateOf(pup) != "MOVING"))
            {
                // In the middle of a job: the arrow leads out of it.
                game.Tap("80,645");
            }
            game.Run(4);
        }
        var seen = pups.Where(pup => StateOf(pup) != "DEACTIVATED").ToArray();
        var all = string.Join(", ", seen.Select(pup => $"{pup} {StateOf(pup)} {game.PlaceOf(pup)}"));
        var played = seen.Where(pup => StateOf(pup) == "IDLE").ToArray();
        Assert.True(played.Length == 1, $"One pup can be played: {all}");
        Assert.All(seen, pup => Assert.True(game.PlaceOf(pup).Y is > -0.5f and < 8, all));
        var start = game.PlaceOf(played[0]);
        // Some way must be open; it isn't always the same.
        var moved = new[] { "640,120", "200,330", "1080,330", "640,560" }.Any(place =>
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
                Do("drag", Point(), Point(), "0.8");
                break;
            case 1:
                Do("finger", "0", "down", Point());
                Do("run", "0.7");
                Do("finger", "0", "up", Point());
                break;
            default:
                Do("tap", Point());
                break;
        }
        Do("run", _random.Next(4) == 0 ? "1.5" : "0.1");
    }

    private string Point() => $"{_random.Next(1280)},{_random.Next(Top)}";

    private string StateOf(string pup) => game.Read<string>(pup, "Character.CurrentStateID");

    private void Do(params string[] words)
    {
        if (_last.Count == Remembered)
        {
            _last.Dequeue();
        }
        _last.Enqueue(string.Join(' ', words));
        game.Tell(words);
    }
}

using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Play;

/// <summary>
/// Plays as a small child does: taps everywhere, often several times, and sometimes holds a finger down or drags it. The same seed plays
/// the same game. When a fault is found, a file with all touches is left, to repeat them with ./play --driver.
/// </summary>
internal sealed class WildPlayer(Player game, int seed)
{
    // The pups of all worlds; some worlds have their own.
    private static readonly string[] s_pups =
    [
        "Dorvo", "Tamblo", "Lirra", "Grumo", "Pelko", "Brindo", "Nivka", "KnightBrindo",
        "DinoDorvo", "DinoTamblo", "DinoLirra", "DinoGrumo", "DinoPelko", "DinoBrindo", "DinoSaurin",
        "MotoDorvo", "MotoTamblo", "MotoLirra", "MotoGrumo", "MotoPelko", "MotoFerrox",
    ];

    private readonly Random _random = new(seed);

    /// <summary>How far up it touches, of 720; above 570 are the buttons.</summary>
    public int Top { get; init; } = 570;

    /// <summary>Frames in a second: with few it plays more in the same time. Below 25 the game takes the machine for a slow one.</summary>
    public int Pace { get; set; } = 30;

    /// <summary>Done now and then besides the touches, with the same random numbers.</summary>
    public Action<Random>? Trick { get; init; }

    /// <summary>Whether it plays minigames, instead of leaving them at once.</summary>
    public bool PlaysMinigames { get; init; }

    public int Steps { get; private set; }

    // The file, and beside it the saves that the game began with.
    private string Record => game.Saves + "-wild";

    private string SavesCopy => Record + "-saves";

    /// <summary>A number from the environment, for runs longer than the usual ones.</summary>
    public static int Setting(string name, int usual) => int.Parse(Environment.GetEnvironmentVariable(name) ?? $"{usual}");

    /// <summary>Looks after every fifty steps; without a look of one's own, whether a pup can still be driven.</summary>
    public void Play(int steps, Action? look = null)
    {
        if (steps > 1000)
        {
            // So long a game is played beside other work, which may leave it next to nothing of the machine.
            GameProgram.Patience = TimeSpan.FromHours(1);
        }
        SlowDown();
        for (var i = 1; i <= steps; i++)
        {
            KeepRecord(() => Step(i % 50 == 0 || i == steps ? look ?? CheckThatItStillDrives : null));
        }
    }

    /// <summary>Plays, and reports a fault together with all touches until then.</summary>
    public void KeepRecord(Action play)
    {
        try
        {
            play();
        }
        catch (Exception fault)
        {
            Write("txt", game.Said);
            Write("log", game.Log);
            throw new PlayException($"After {Steps} steps with seed {seed}, all in {Record}.txt:\n{fault.Message}\nIt said last:\n{string.Join('\n', game.Said.TakeLast(20))}");
        }
    }

    /// <summary>Closes the game, which has nothing to complain of.</summary>
    public void Quit()
    {
        KeepRecord(() => game.Quit());
        DropSavesCopy();
    }

    /// <summary>Closes the game and starts it again with its saves; a copy of those stays beside the record.</summary>
    public void Restart()
    {
        if (game.HasEnded)
        {
            game.Quit();
            CopySaves();
            game.Restart();
        }
        else
        {
            game.RestartHere(CopySaves);
        }
        SlowDown();
    }

    /// <summary>Begins anew elsewhere, with options of ./play.</summary>
    public void Begin(params string[] options)
    {
        game.Tell(["start", .. options]);
        SlowDown();
    }

    public void TouchWithTwoFingers()
    {
        foreach (var (phase, seconds) in new[] { ("down", 0.2f), ("move", 0.2f), ("move", 0.1f), ("up", 0) })
        {
            game.Tell("finger", "0", phase, Point());
            game.Tell("finger", "1", phase, Point());
            game.Run(seconds);
        }
    }

    /// <summary>Touches one of the nearest things.</summary>
    public void TouchThing()
    {
        var things = game.See(24).Select(static row => Regex.Match(row, @" at (\d+,\d+)")).Where(static place => place.Success).ToArray();
        if (things.Length > 0)
        {
            game.Tap(things[_random.Next(things.Length)].Groups[1].Value);
        }
    }

    public void CheckThatNothingFailed()
    {
        var faults = game.Tell("complaints").Where(Player.IsFault).ToArray();
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    /// <summary>Leaves something beside the record, whose name ends like this.</summary>
    public void Write(string ending, IEnumerable<string> lines) => File.WriteAllLines($"{Record}.{ending}", lines);

    /// <summary>Ends whatever the pup is doing, which may be carrying it about.</summary>
    public void ComeToRest()
    {
        for (var i = 0; i < 12; i++)
        {
            // The child's last touch may have begun a minigame.
            game.LeaveMinigame();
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
    }

    /// <summary>There is one pup to play, on the ground, and some way is open to it.</summary>
    public void CheckThatItStillDrives()
    {
        game.LeaveMinigame();
        game.Run(6);
        ComeToRest();
        var seen = Pups().Where(pup => StateOf(pup) != "DEACTIVATED").ToArray();
        var all = string.Join(", ", seen.Select(pup => $"{pup} {StateOf(pup)} {game.PlaceOf(pup)}"));
        var played = seen.Where(pup => StateOf(pup) == "IDLE").ToArray();
        Assert.True(played.Length == 1, $"One pup can be played: {all}");
        Assert.All(seen, pup => Assert.True(game.PlaceOf(pup).Y is > -0.5f and < 8, all));
        var start = game.PlaceOf(played[0]);
        // Some way must be open; it isn't always the same.
        var moved = new[] { "640,120", "200,330", "1080,330", "640,560", "640,10", "250,40", "1000,100" }.Any(place =>
        {
            game.Tap(place);
            game.Run(1.5f);
            // Gone, it has found a minigame.
            return !game.Exists(played[0]) || StateOf(played[0]) != "IDLE" || Vector3.Distance(start, game.PlaceOf(played[0])) > 1;
        });
        Assert.True(moved, $"{played[0]} is stuck at {start}");
        game.Run(1);
    }

    private void SlowDown() => game.Tell("pace", $"{Pace}");

    private void CopySaves()
    {
        DropSavesCopy();
        ProjectContent.Copy(game.Saves, SavesCopy);
    }

    private void DropSavesCopy()
    {
        if (Directory.Exists(SavesCopy))
        {
            Directory.Delete(SavesCopy, recursive: true);
        }
    }

    // In either form, which may change meanwhile.
    private string[] Pups() => [.. s_pups.SelectMany(static name => new[] { name + "InVehicle", name + "OnFoot" })
        .Where(pup => game.Exists(pup))];

    private void Step(Action? look)
    {
        try
        {
            Step();
            look?.Invoke();
        }
        catch (PlayException) when (game.WasLeft)
        {
            // The child has found the button that ends the game.
            Restart();
        }
    }

    private void Step()
    {
        Steps++;
        if (!PlaysMinigames)
        {
            game.LeaveMinigame();
        }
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
            case < 9 when Trick is not null:
                Trick(_random);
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

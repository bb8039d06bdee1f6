using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;

namespace HoundSquad;

/// <summary>What the command line asks for.</summary>
internal sealed class Options
{
    public const string Help = """
        ./play [OPTIONS]            starts the game; F11 leaves the whole screen, Control is a second finger
          --user DIR                keeps saves and settings there instead of your own
          --content DIR             plays what is in another content folder
          --scene NAME              starts with this scene
          --at MeadowMoles          starts in the town, beside this thing
          --day 2026-12-25          plays as if it were this day, to see another season; a steered game has none without it
          --size 1280x720           of the picture, in pixels
          --lessons                 teaches a new player how to play, in a steered game or a single scene, too
          --development             with what only developers see: the frame rate, a page of all controls, the whole log

        To steer the game from outside, for tests and to look at it:
          --driver                  takes commands from the standard input and answers on the standard output
          --driver=SOCKET           takes them at a socket, for as long as you like
          --tell SOCKET COMMAND...  gives the game at a socket one command and prints the answer
          --offscreen               draws without a window, so that stills can be taken
          --window                  shows the window as well

        For instance:
          printf 'run 2\nsee\nstill /tmp/town.png\nquit\n' | ./play --driver --offscreen --user /tmp/me
        or, a step at a time:
          ./play --driver=/tmp/game --offscreen --user /tmp/me --scene Orchard &
          ./play --tell /tmp/game tap AppleTree
          ./play --tell /tmp/game still /tmp/after.png
        In the town a pup is called "DorvoInVehicle", or "DorvoOnFoot" where it walks:
          ./play --tell /tmp/game place DorvoInVehicle 4,-10
        """;

    public string? User { get; private set; }
    public string? Content { get; private set; }
    public string? Scene { get; private set; }

    /// <summary>The thing of the town to start at, or null.</summary>
    public string? Thing { get; private set; }

    /// <summary>The day to play on, or null for today.</summary>
    public DateTime? Day { get; private set; }

    /// <summary>As who just starts the game has them in any case.</summary>
    public bool HasLessons { get; private set; }

    /// <summary>Somebody wants the picture in just this size.</summary>
    public bool HasSize { get; private set; }

    public int Width { get; private set; } = 1280;
    public int Height { get; private set; } = 720;
    public bool IsDevelopment { get; private set; }
    public bool IsSteered { get; private set; }

    /// <summary>Where commands come from; null for the standard input.</summary>
    public string? Socket { get; private set; }

    public bool HasWindow { get; private set; }
    public bool IsOffscreen { get; private set; }
    public bool WantsHelp { get; private set; }

    /// <summary>A command for a game that runs already: the socket, then its words.</summary>
    public string[]? Told { get; private set; }

    public static Options Read(string[] words)
    {
        var options = new Options();
        var rest = new Queue<string>(words);
        while (rest.TryDequeue(out var word))
        {
            options.Take(word, rest);
        }
        return options;
    }

    private void Take(string word, Queue<string> rest)
    {
        string Next() => rest.TryDequeue(out var next) ? next : throw new ArgumentException($"{word} lacks what comes after it.");
        switch (word)
        {
            case "--help" or "-h":
                WantsHelp = true;
                break;
            case "--user":
                User = Path.GetFullPath(Next());
                break;
            case "--content":
                Content = Path.GetFullPath(Next());
                if (!Directory.Exists(Content))
                {
                    throw new ArgumentException($"There is no folder {Content}.");
                }
                break;
            case "--scene":
                Scene = Next();
                break;
            case "--at":
                Thing = Next();
                Scene ??= "Town";
                break;
            case "--day":
                if (!DateTime.TryParseExact(Next(), "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day))
                {
                    throw new ArgumentException("--day wants a year, a month and a day, as in 2026-12-25.");
                }
                Day = day;
                break;
            case "--size":
                var size = Next().Split('x');
                if (size.Length != 2 || !TryLength(size[0], out var width) || !TryLength(size[1], out var height))
                {
                    throw new ArgumentException("--size wants a width and a height, as in 1280x720.");
                }
                (Width, Height, HasSize) = (width, height, true);
                break;
            case "--lessons":
                HasLessons = true;
                break;
            case "--development":
                IsDevelopment = !(AppContext.TryGetSwitch("HoundSquad.IsReleased", out var isReleased) && isReleased);
                break;
            case "--driver":
                IsSteered = true;
                break;
            case var _ when word.StartsWith("--driver=", StringComparison.Ordinal):
                IsSteered = true;
                Socket = Path.GetFullPath(word["--driver=".Length..]);
                break;
            case "--window":
                HasWindow = true;
                break;
            case "--offscreen":
                IsOffscreen = true;
                break;
            case "--tell":
                Told = [Next(), Next(), .. rest];
                rest.Clear();
                break;
            default:
                throw new ArgumentException($"There is no option {word}; ./play --help lists them.");
        }
    }

    private static bool TryLength(string text, out int length)
        => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out length) && length is >= 64 and <= 16384;
}

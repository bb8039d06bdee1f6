using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Threading;
using Engine.Device;
using Engine.Drawing;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;

namespace Engine.Driver;

/// <summary>
/// Lets somebody outside play the game by commands, one a line. The game runs on a fixed clock and stands still between
/// commands, so that the same commands give the same game however fast the machine is.
/// Each answer is any number of lines that begin with two spaces, then one that begins with "ok", "failed" or "ended".
/// </summary>
public sealed class DriverSession
{
    public const string Help = """
        Commands for a steered game, one a line. Time passes only while a command runs.
          tap WHAT                      touches something for a moment
          drag FROM TO [SECONDS]        pulls a finger from one place to another, in 0.5 s
          finger N down|move|up POINT   one of several fingers; then "run" lets time pass
          press KEY [SECONDS]           Escape, Enter, Left, A, F1 ...
          type TEXT
          run SECONDS                   lets the game run
          pace FRAMES [hurried]         frames in a second from now on, as on a slower machine; at first 60. Hurried ones
                                        don't wait for their moment, which tells how long the machine takes for them
          listen FILE.wav SECONDS [PART]
                                        runs as well, and saves what is heard, or of it only "speech" or "music";
                                        "apart" has speech on the left and all else on the right
          film FILE.mkv SECONDS [speechless]
                                        runs as well, and films it with its sounds; needs --offscreen or --window
          wait CONDITION [within SECONDS]
                                        runs until it holds; fails after 10 s
          is CONDITION                  answers yes or no
          see [ROWS]                    lists what is in the picture, 60 rows at most unless you say how many
          tree [NAME]                   lists objects with their components
          read NAME Component.member    also Component.list[0].member
          set NAME Component.member VALUE
                                        tries another number or text there, until the game ends
          ground POINT                  tells which place of the map lies under a point of the picture
          place NAME X,Z [TURN]         sets something down elsewhere on the ground, to look round there, but no pup
                                        in the middle of a job, unless you say "place anyway NAME X,Z"
          complaints                    warnings and errors so far
          memory                        tells how many megabytes the game holds, after it has thrown away what it could
          still FILE.png                saves the picture and tells what it cost; needs --offscreen or --window
          still FILE.png NAME TURN [DISTANCE] [TILT]
                                        saves how a thing looks from another side: 0 is from the south, 90 from the west
          sheet FILE.jpg [SECONDS]      from now on takes a small picture every 5 s, all on one sheet
          leave, return                 minimizes the window and brings it back
          end                           ends the game with all saves and tells its complaints; the program waits
          start [OPTIONS]               begins anew with options of ./play, faster than a new program would; saves and
                                        settings stay the same unless --user names others
          quit                          ends the game with all saves, and the program
        WHAT and FROM are names or points such as 640,360, counted in pixels from the bottom left; @12,-3 is the ground
        12 m to the east and 3 m to the south. Names are those of objects ("Buoy", "Harbor/Buoy", "Buoy#2" for the second)
        or a text that is to be read. Quote what has spaces.
        CONDITION is one of: exists NAME, active NAME, visible NAME, text "part of it", field NAME Component.member = 3
        (or != < > <= >=), or not and one of these.
        """;

    private const float UsualFrame = 1 / 60f;
    private const float TapTime = 0.08f;
    private const float Patience = 10;

    private readonly Func<string[], AppOptions>? _readOptions;
    private readonly List<string> _complaints = [];
    private FramePacer? _pacer;
    private float _frame = UsualFrame;
    private PictureSheet? _sheet;
    private FilmRecording? _film;

    /// <summary>Steers the game that runs.</summary>
    public DriverSession()
    {
        EngineLog.Written += Remember;
        TakeOver();
    }

    /// <summary>Starts a game and steers it, and all games that a command starts later.</summary>
    /// <param name="readOptions">Reads the options of the program, and throws an exception if they are wrong.</param>
    public DriverSession(AppOptions first, Func<string[], AppOptions> readOptions)
    {
        _readOptions = readOptions;
        EngineLog.Written += Remember;
        Start(first);
    }

    /// <summary>The game was left, or ended by itself: there is no more to steer.</summary>
    public bool HasEnded { get; private set; }

    /// <summary>Executes commands until the game ends or there are no more commands.</summary>
    public void Serve(TextReader commands, TextWriter answers)
    {
        var lines = new BlockingCollection<string>();
        var reader = new Thread(() => ReadAll(commands, lines)) { IsBackground = true, Name = "Driver" };
        reader.Start();
        while (!HasEnded && !lines.IsCompleted)
        {
            if (lines.TryTake(out var line, millisecondsTimeout: 50))
            {
                Answer(line, answers);
                continue;
            }
            Idle();
        }
    }

    /// <summary>Keeps the window alive while nobody asks for anything.</summary>
    internal void Idle()
    {
        if (App.IsRunning)
        {
            Window.TakeEvents();
            EndIfAsked();
        }
    }

    /// <summary>Ends the game, unless it did already.</summary>
    public void End()
    {
        App.Quit();
        EndIfAsked();
        EndSheet();
    }

    private void EndSheet()
    {
        _sheet?.Dispose();
        _sheet = null;
    }

    private void Start(AppOptions options)
    {
        App.End();
        lock (_complaints)
        {
            _complaints.Clear();
        }
        App.Start(options);
        TakeOver();
    }

    private void TakeOver()
    {
        _frame = UsualFrame;
        _pacer = MakePacer();
        Drawing.Picture.PaintsOnlyStills = App.Options.IsOffscreen;
    }

    // Only what somebody watches in a window must come at its moment.
    private static FramePacer? MakePacer() => App.Options is { HasWindow: true, IsOffscreen: false } ? new FramePacer() : null;

    private static void ReadAll(TextReader commands, BlockingCollection<string> into)
    {
        try
        {
            while (commands.ReadLine() is { } line)
            {
                into.Add(line);
            }
        }
        catch (IOException)
        {
            // The sender of the command is gone.
        }
        finally
        {
            into.CompleteAdding();
        }
    }

    private void Answer(string line, TextWriter answers)
    {
        var words = new Words(line);
        if (words.IsEmpty)
        {
            return;
        }
        var complaintsBefore = Complaints().Length;
        var last = "ok";
        IEnumerable<string> rows;
        try
        {
            rows = Do(words.Next("a command"), words).ToArray();
        }
        catch (Exception exception)
        {
            last = $"failed: {exception.Message.ReplaceLineEndings(" ")}";
            rows = exception is DriverException { IsAboutPicture: true }
                ? ["In the picture:", .. Sight.Describe(), .. Complaints().Skip(complaintsBefore)]
                : [];
        }
        foreach (var row in rows)
        {
            answers.WriteLine("  " + row.ReplaceLineEndings("\n  "));
        }
        answers.WriteLine(HasEnded ? "ended" : last);
        answers.Flush();
    }

    private IEnumerable<string> Do(string command, Words words)
    {
        if (!App.IsRunning && command is not ("start" or "complaints" or "memory" or "help" or "quit"))
        {
            throw new DriverException("the game has ended; start begins anew");
        }
        switch (command)
        {
            case "tap":
                var target = Point(words.Next("what to tap"));
                words.End();
                Drag(target, target, TapTime);
                return [];
            case "drag":
                var from = Point(words.Next("where to begin"));
                var to = Point(words.Next("where to end"));
                var seconds = words.Number("seconds", 0.5f);
                words.End();
                Drag(from, to, seconds);
                return [];
            case "finger":
                var finger = (long)words.Number("a finger's number");
                var phase = words.Next("down, move or up") switch
                {
                    "down" => TouchPhase.Began,
                    "move" => TouchPhase.Moved,
                    "up" => TouchPhase.Ended,
                    var other => throw new DriverException($"a finger can't {other}"),
                };
                Input.AddFinger(finger, phase, Point(words.Next("a point")));
                return [];
            case "press":
                Press(words.Next("a key"), words.Number("seconds", TapTime));
                return [];
            case "type":
                Input.Type(words.Next("a text"));
                Run(2 * _frame);
                return [];
            case "run":
                Run(words.Number("seconds"));
                return [];
            case "pace":
                var frames = words.Number("frames in a second");
                _frame = frames is >= 10 and <= 240 ? 1 / frames : throw new DriverException("that is no pace to play at");
                _pacer = words.Skip("hurried") ? null : MakePacer();
                return [];
            case "listen":
                Listen(words.Next("a file"), words.Number("seconds"), words.IsEmpty ? null : words.Next("a part"));
                return [];
            case "film":
                Film(words.Next("a file"), words.Number("seconds"), words.Skip("speechless"));
                return [];
            case "wait":
                Wait(words);
                return [];
            case "is":
                return [Conditions.Read(words, out _)() ? "yes" : "no"];
            case "see":
                return Sight.Describe((int)words.Number("rows", Sight.UsualRows));
            case "tree":
                return words.IsEmpty ? Finder.Roots().SelectMany(root => Finder.Tree(root)) : Finder.Tree(Finder.Get(words.Next("a name")));
            case "read":
                return [Members.Read(Finder.Get(words.Next("a name")), words.Next("a member"))];
            case "set":
                Members.Write(Finder.Get(words.Next("a name")), words.Next("a member"), words.Next("a value"));
                return [];
            case "ground":
                var point = Point(words.Next("a point"));
                return Sight.PlaceUnder(point) is { } under ? [FormattableString.Invariant($"{under.X:0.0},{under.Y:0.0}")]
                    : throw new DriverException("there is only sky", isAboutPicture: true);
            case "place":
                var mustBeFree = !words.Skip("anyway");
                Place(Finder.Get(words.Next("a name")).Transform, words, mustBeFree);
                return [];
            case "complaints":
                return Complaints();
            case "memory":
                // Players' games don't keep anything for a next one in the same process.
                Assets.Lasting.Forget();
                return [FormattableString.Invariant($"{GC.GetTotalMemory(forceFullCollection: true) / 1e6:0.0}")];
            case "still":
                TakeStill(words);
                return [FormattableString.Invariant($"{Drawing.Gl.GlPainter.DrawCalls} draw calls, {Drawing.Gl.GlPainter.Triangles:N0} triangles")];
            case "sheet":
                EndSheet();
                _sheet = new PictureSheet(words.Next("a file"), words.Number("seconds", 5));
                words.End();
                return [];
            case "leave":
                App.SetFocus(false);
                App.SetMinimized(true);
                return [];
            case "return":
                App.SetMinimized(false);
                App.SetFocus(true);
                return [];
            case "end":
                words.End();
                App.End();
                EndSheet();
                return Complaints();
            case "start" when _readOptions is not null:
                Start(_readOptions(words.Rest()));
                return [];
            case "quit":
                End();
                return [];
            case "help":
                return [Help];
            default:
                throw new DriverException($"there is no command {command}; help lists them");
        }
    }

    private static Vector2 Point(string what)
    {
        if (Words.TryPoint(what, out var point))
        {
            return point;
        }
        if (what.StartsWith('@') && Words.TryPoint(what[1..], out var ground))
        {
            return Sight.GroundAt(ground) ?? throw new DriverException($"the ground at {what[1..]} is not in the picture", isAboutPicture: true);
        }
        foreach (var thing in Finder.All(what))
        {
            if (Sight.PlaceOf(thing) is { } place)
            {
                return place;
            }
        }
        var found = Finder.Get(what);
        throw new DriverException($"{Finder.PathOf(found)} is {(found.ActiveInHierarchy ? "not in the picture" : "switched off")}", isAboutPicture: true);
    }

    private static void Place(Transform thing, Words words, bool mustBeFree)
    {
        var at = words.Next("where to");
        if (!Words.TryPoint(at, out var point))
        {
            throw new DriverException($"{at} is no place such as 60,-3");
        }
        var position = new Vector3(point.X, thing.Position.Y, point.Y);
        var turn = words.Number("a turn", thing.Rotation.Euler.Y);
        words.End();
        if (mustBeFree && thing.SceneObject.GetComponentsInChildren<IPlaceKeeper>().Select(static keeper => keeper.Occupation).FirstOrDefault(static does => does is not null) is { } occupation)
        {
            throw new DriverException($"{thing.SceneObject.Name} {occupation}, and half of that would stay behind: end it first");
        }
        thing.Rotation = Quaternion.FromEuler(0, turn, 0);
        if (thing.SceneObject.GetComponent<PathAgent>() is not { } agent)
        {
            thing.Position = position;
        }
        else if (!agent.Warp(position))
        {
            throw new DriverException($"nobody can stand near {at}");
        }
        VirtualCamera.Jump(thing);
    }

    private static void TakeStill(Words words)
    {
        var file = words.Next("a file");
        if (words.IsEmpty)
        {
            Still.Save(file);
            return;
        }
        var middle = Finder.Get(words.Next("a name")).Transform.Position;
        var turn = words.Number("a turn");
        var distance = words.Number("a distance", 8);
        var tilt = words.Number("a tilt", 15);
        words.End();
        Still.Save(file, middle, turn, distance, tilt);
    }

    private void Drag(Vector2 from, Vector2 to, float seconds)
    {
        Input.MoveMouse(from);
        Input.SetMouseButton(true);
        var frames = Math.Max(2, (int)MathF.Round(seconds / _frame));
        for (var i = 1; i <= frames && !HasEnded; i++)
        {
            RunFrame();
            Input.MoveMouse(Vector2.Lerp(from, to, (float)i / frames));
        }
        Input.SetMouseButton(false);
        Run(2 * _frame);
    }

    private void Press(string name, float seconds)
    {
        if (!Enum.TryParse<Key>(name, ignoreCase: true, out var key))
        {
            throw new DriverException($"there is no key {name}");
        }
        Input.SetKey(key, true);
        Run(seconds);
        Input.SetKey(key, false);
        Run(2 * _frame);
    }

    private void Listen(string path, float seconds, string? part)
    {
        using var recording = new SoundRecording(path, part);
        Run(seconds);
    }

    private void Film(string path, float seconds, bool isSpeechless)
    {
        using var film = _film = new FilmRecording(path, isSpeechless);
        try
        {
            Run(seconds);
        }
        finally
        {
            _film = null;
        }
    }

    private void Wait(Words words)
    {
        var condition = Conditions.Read(words, out var tellValue);
        var patience = words.Skip("within") ? words.Number("seconds") : Patience;
        words.End();
        for (var frames = (int)MathF.Round(patience / _frame); !HasEnded && !condition(); frames--)
        {
            if (frames <= 0)
            {
                var value = tellValue is null ? "" : $": it is {tellValue()}";
                throw new DriverException(FormattableString.Invariant($"not so within {patience} s{value}"), isAboutPicture: true);
            }
            RunFrame();
        }
    }

    private void Run(float seconds)
    {
        for (var frames = (int)MathF.Round(seconds / _frame); frames > 0 && !HasEnded; frames--)
        {
            RunFrame();
        }
    }

    private void RunFrame()
    {
        if (App.IsMinimized)
        {
            throw new DriverException("the game is minimized and stands still");
        }
        _pacer?.WaitForFrame();
        App.RunFrame(_frame);
        _sheet?.Pass(_frame);
        _film?.Pass(_frame);
        EndIfAsked();
    }

    private void EndIfAsked()
    {
        if (App.QuitRequested && !HasEnded)
        {
            HasEnded = true;
            App.End();
        }
    }

    private string[] Complaints()
    {
        lock (_complaints)
        {
            return [.. _complaints];
        }
    }

    // Any thread may have something to say.
    private void Remember(LogType type, string text, string? trace)
    {
        if (type != LogType.Log)
        {
            lock (_complaints)
            {
                _complaints.Add($"{type}: {text}");
            }
        }
    }
}

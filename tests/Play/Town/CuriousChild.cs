using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Play;

/// <summary>
/// Plays for hours with taps alone: it follows dots, tries things that it doesn't know, eats treats and drives on, and now and then it touches
/// the globe. It doesn't know where things stand. Each thing that answers for the first time counts as new, and so do gifts, games, calls, what
/// was found for somebody, and worlds.
/// </summary>
internal sealed partial class CuriousChild(Player game, int seed)
{
    private const string Dots = "PawWaypoint(Clone)";
    private const string View = "FlowManager.CurrentView.Key";

    // In seconds: so long it looks for something else before it opens the globe.
    private const float Patience = 120;

    // In points of the picture: a button reaches so far.
    private const float Finger = 60;

    // Where one taps to drive on, and never the buttons.
    private static readonly string[] s_ways = ["640,560", "1150,470", "1180,300", "1000,60", "640,30", "250,60", "100,300", "150,470"];

    // Where the pup mostly is in the picture.
    private static readonly Vector2 s_pup = new(640, 250);

    private readonly Random _random = new(seed);
    private readonly HashSet<string> _known = [];
    private readonly Dictionary<string, int> _touches = [];
    private readonly HashSet<string> _scenery = [];
    private int _way;
    private int _waysLeft;
    private float _lastNews;

    /// <summary>In seconds of the game's time.</summary>
    public float Played { get; private set; }

    /// <summary>Each gift in the town that it has seen, with its place.</summary>
    public Dictionary<string, Vector3> Gifts { get; } = [];

    public List<(float At, string What)> News { get; } = [];

    /// <summary>The game's size in megabytes, every ten minutes.</summary>
    public List<float> Memory { get; } = [];

    // It pumps, rides or flies.
    private bool IsPupPlaying => game.Exists("Town/Characters") && (game.Read<string>("Town/Characters", "CharacterService.CurrentCharacter.Carried.IsHeld") == "true" || game.Sees("Hud/Cancel/Panel/Button"));

    private bool IsPupComing => game.Exists("Town/Characters") && game.Read<string>("Town/Characters", "CharacterService.CurrentCharacter.CurrentStateID") is "MOVING" or "MOVE_TO_TARGET";

    /// <summary>Marks things as known from an earlier game.</summary>
    public void Remember(IEnumerable<string> things)
    {
        foreach (var root in things.Select(RootOf))
        {
            _known.Add(root);
            _touches[root] = 2;
        }
    }

    /// <param name="minutes">From now on.</param>
    public void Play(float minutes)
    {
        for (var end = Played + minutes * 60; Played < end;)
        {
            if (Played >= (Memory.Count + 1) * 600)
            {
                Memory.Add(float.Parse(game.Tell("memory")[0], CultureInfo.InvariantCulture));
                if (Memory.Count % 3 == 0)
                {
                    // What hasn't answered from one side may do so another time.
                    _touches.Keys.Where(thing => !_known.Contains(thing) && !_scenery.Contains(thing)).ToList().ForEach(thing => _touches.Remove(thing));
                }
            }
            switch (game.Exists("FlowManager") ? game.Read<string>("FlowManager", View) : "none")
            {
                case "GAME_SCENE":
                    PlayInTown();
                    break;
                case "WORLD_MAP":
                    ChoosePlace();
                    break;
                case "CHARACTER_TRAY":
                    TouchOneOf(static thing => thing.EndsWith("/Card", StringComparison.Ordinal));
                    Run(3);
                    break;
                case "TREAT_REWARD":
                    game.Tap("640,360");
                    Run(1);
                    break;
                case "DUVK" or "QELT" or "YOLF" or "GRIQ":
                    Learn(game.Read<string>("FlowManager", View));
                    TouchOneOf(static thing => !thing.Contains("Pause", StringComparison.Ordinal));
                    Run(1);
                    break;
                case var card when card.StartsWith("READY_CHECK", StringComparison.Ordinal) || card.StartsWith("SEASONAL", StringComparison.Ordinal):
                    TouchOneOf(static thing => thing.EndsWith("/Play", StringComparison.Ordinal));
                    Run(1);
                    break;
                case "TOWER_ELEVATOR" or "MISSION_BRIEFING":
                    game.Tap("640,360");
                    Run(2);
                    break;
                default:
                    // Nothing for children.
                    game.Press("Escape");
                    Run(1);
                    break;
            }
        }
    }

    /// <summary>The longest time without anything new, and the new thing that ended it.</summary>
    public (float Minutes, string Until) FindLongestWait(float fromMinute)
    {
        var times = News.Where(news => news.At >= fromMinute * 60).Append((Played, "the end")).ToArray();
        return times.Select((news, i) => ((news.Item1 - (i == 0 ? fromMinute * 60 : times[i - 1].Item1)) / 60, news.Item2)).MaxBy(static wait => wait.Item1);
    }

    [GeneratedRegex(@"^(\S+) at (\d+),(\d+)")]
    private static partial Regex Row();

    private void PlayInTown()
    {
        Learn("in " + game.Read<string>("Town/Worlds", "SandboxAreaService.CurrentLocation"));
        if (game.Sees("Stage/Place/Hop/Gift"))
        {
            Learn($"gift {News.Count(static news => news.What.StartsWith("gift", StringComparison.Ordinal)) + 1}");
            game.Tap("640,360");
            Run(4);
            return;
        }
        game.NoteGifts(Gifts);
        if (game.Read<bool>("Missions", "NPCMissionService.IsMissionPayoff"))
        {
            Learn($"{game.Read<string>("Missions", "NPCMissionService.CurrentMissionGiver")} has {game.Read<string>("Missions", "NPCMissionService.CurrentMissionGoal")}");
        }
        if (IsPupPlaying)
        {
            // Taps whatever the buttons ask for, or what there is to touch, and has enough after a while.
            if (_random.Next(25) == 0)
            {
                game.TapIfSeen("Hud/Cancel/Panel/Button");
            }
            else if (_random.Next(3) == 0)
            {
                TouchOneOf(IsThing);
            }
            else
            {
                game.Tap("1130,130");
            }
            Run(1);
            return;
        }
        if (AnswersCall() || FollowsDots())
        {
            return;
        }
        if (Played - _lastNews > Patience && _random.Next(20) == 0 && game.Sees("Hud/Map/Panel/Button"))
        {
            game.Tap("Hud/Map/Panel/Button");
            Run(4);
            return;
        }
        var seen = See();
        // It doesn't take a button for the thing behind it.
        var buttons = seen.Where(static thing => thing.Name.StartsWith("Town/Hud/", StringComparison.Ordinal)).ToArray();
        var things = seen.Where(thing => IsThing(thing.Name) && !buttons.Any(button => Vector2.Distance(PointOf(button.Place), PointOf(thing.Place)) < Finger)).ToArray();
        // Not those that fly to the meter.
        var treats = seen.Where(static thing => IsTreat(thing.Name) && IsWellSeen(PointOf(thing.Place))).ToArray();
        var unknown = things.Where(thing => _touches.GetValueOrDefault(RootOf(thing.Name)) < 2).ToArray();
        if (unknown.Length > 0)
        {
            Touch(unknown[0]);
        }
        else if (things.Where(thing => _known.Contains(RootOf(thing.Name))).ToArray() is { Length: > 0 } liked && _random.Next(6) == 0)
        {
            Touch(liked[_random.Next(liked.Length)]);
        }
        else if (treats.Length > 0 && _random.Next(2) == 0)
        {
            Drive(treats[0].Place);
        }
        else
        {
            DriveOn();
        }
    }

    // A face that wobbles wants to be touched, sooner or later.
    private bool AnswersCall()
    {
        if (_random.Next(8) > 0)
        {
            return false;
        }
        if (game.Read<string>("KestanCalls", MinigamePlaying.CallState) == "DOCKED" && game.TapIfSeen(MinigamePlaying.CallButton))
        {
            Run(2);
            return true;
        }
        if (game.Read<bool>("Missions", "NPCMissionService.IsMissionCalling") && game.TapIfSeen("MissionSlots/Panel/First/Carrier/Panel"))
        {
            Learn($"{game.Read<string>("Missions", "NPCMissionService.CurrentMissionGiver")} wants {game.Read<string>("Missions", "NPCMissionService.CurrentMissionGoal")}");
            Run(10);
            return true;
        }
        return false;
    }

    // Follows the dots for a while, which lead to a resident who has called, to the thing that he misses, and back.
    private bool FollowsDots()
    {
        var taps = 0;
        for (var most = _random.Next(3) == 0 ? 0 : 8; taps < most && game.Exists(Dots) && !IsPupPlaying; taps++)
        {
            var seen = See(400);
            if (seen.Where(static thing => thing.Name.Contains(Dots, StringComparison.Ordinal)).ToArray() is not { Length: > 0 } dots)
            {
                break;
            }
            // Those far off are too small for a finger.
            var last = dots.OrderBy(static dot => PointOf(dot.Place).Y > 450).ThenByDescending(static dot => Vector2.Distance(PointOf(dot.Place), s_pup)).First();
            var end = PointOf(last.Place);
            // At their end something waits to be touched, unless they only leave the picture.
            var goal = dots.Length < 4 && IsWellSeen(end) ? seen.Where(static thing => IsThing(thing.Name) || IsMissed(thing.Name)).MinBy(thing => Vector2.Distance(PointOf(thing.Place), end)) : default;
            if (!Drive(goal.Place ?? last.Place))
            {
                // Something stands there, and it goes another way.
                return false;
            }
        }
        return taps > 0;
    }

    private void Touch((string Name, string Place) thing)
    {
        var root = RootOf(thing.Name);
        _touches[root] = _touches.GetValueOrDefault(root) + 1;
        // The touched part may have states of its own, as a ball of skittles has. Scenery has none.
        var names = thing.Name.Split('/');
        var parts = names.Select((_, i) => string.Join('/', names[..(i + 1)])).Select(part => (Name: part, State: StateOf(part))).Where(static part => part.State is not null).ToArray();
        game.Tap(thing.Place);
        // Some answers are over within a second, and a long way takes longer.
        for (var i = 0; i < 8 || (i < 25 && IsPupComing); i++)
        {
            // What the pup has taken along is no longer there.
            if (parts.Length > 0 && (IsPupPlaying || (game.Exists(root) && parts.Any(part => StateOf(part.Name) != part.State))))
            {
                Learn(root);
                Run(3);
                return;
            }
            Run(1);
        }
        if (parts.Length == 0)
        {
            _scenery.Add(root);
        }
    }

    private void DriveOn()
    {
        if (_waysLeft-- <= 0)
        {
            (_way, _waysLeft) = (_random.Next(s_ways.Length), _random.Next(4, 15));
        }
        if (!Drive(s_ways[_way]))
        {
            _waysLeft = 0;
        }
    }

    // Whether it got anywhere.
    private bool Drive(string to)
    {
        var from = game.PlaceOfPup();
        game.Tap(to);
        Run(1.5f);
        return !game.Exists("Town/Characters") || (game.PlaceOfPup() - from).Length() >= 1;
    }

    // On the globe: where it has been least.
    private void ChoosePlace()
    {
        var places = See().Where(static thing => thing.Name.EndsWith("/Place", StringComparison.Ordinal)).OrderBy(place => _touches.GetValueOrDefault(place.Name)).ToArray();
        if (places.Length > 0)
        {
            _touches[places[0].Name] = _touches.GetValueOrDefault(places[0].Name) + 1;
        }
        game.Tap(places.Length > 0 ? places[0].Place : "640,360");
        Run(5);
    }

    private void TouchOneOf(Predicate<string> isWanted)
    {
        var things = See().Where(thing => isWanted(thing.Name)).ToArray();
        game.Tap(things.Length > 0 ? things[_random.Next(things.Length)].Place : "640,360");
    }

    private static Vector2 PointOf(string place) => place.Split(',') is var numbers ? new Vector2(int.Parse(numbers[0]), int.Parse(numbers[1])) : default;

    private (string Name, string Place)[] See(int most = 80)
        => [.. game.See(most).Select(static row => Row().Match(row)).Where(static row => row.Success).Select(static row => (row.Groups[1].Value, $"{row.Groups[2].Value},{row.Groups[3].Value}"))];

    // The name of a visitor or a caller includes the model, as each is another one.
    private static string RootOf(string name) => name.StartsWith("DayVisitor/", StringComparison.Ordinal) ? name.Split("(Clone)")[0] : name.Split('/')[0];

    private static bool IsWellSeen(Vector2 point) => point is { X: > 80 and < 1200, Y: > 80 and < 560 };

    private static bool IsTreat(string name) => name.Contains("TreatVisual(Clone)", StringComparison.Ordinal);

    // What somebody has lost lies below the missions, as the dots do.
    private static bool IsMissed(string name) => name.StartsWith("Town/Missions/", StringComparison.Ordinal) && !name.Contains(Dots, StringComparison.Ordinal);

    private static bool IsThing(string name) => !IsTreat(name) && !name.StartsWith("Town/", StringComparison.Ordinal) && !name.Contains("(Clone)/Keeps", StringComparison.Ordinal);

    // Null for things without states.
    private string? StateOf(string thing)
    {
        try
        {
            return game.StateOf(thing);
        }
        catch (PlayException) when (!game.HasEnded)
        {
            return null;
        }
    }

    private void Learn(string what)
    {
        if (_known.Add(what))
        {
            News.Add((Played, what));
            _lastNews = Played;
        }
    }

    private void Run(float seconds)
    {
        game.Run(seconds);
        Played += seconds;
    }
}

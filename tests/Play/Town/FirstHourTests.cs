using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Play;

/// <summary>What a family finds that starts the game today: from the first picture through the things of the town, and what was done stays done.</summary>
public class FirstHourTests
{
    // In the order of the way: what is touched, from where, the state that it comes to, and what its button wants.
    private static readonly (string Thing, Vector3 From, string Comes, Action<Player>? Button)[] s_things =
    [
        ("GardenSnail", new(-2, 0, -5), "Hides", null),
        ("SquareRocket", new(0, 0, 0), "Flies", Hold),
        ("SquarePump", new(4, 0, -2), "Rests", Push),
        ("SquareParrot", new(8, 0, -1), "Squawks", null),
        ("GardenHen/Run/Hop", new(14, 0, 0), "Caught", null),
        ("GardenWell", new(26, 0, 0), "Pays", Turn),
        ("CatInTree", new(-9, 0, 2), "Done", Turn),
        ("LighthouseBell", new(-17, 0, 4), "Answered", null),
        ("ChickBox", new(-4, 0, -16), "Sneezes", null),
        ("DuckTub", new(-7, 0, -17), "Rests", Push),
        ("MeadowDucks/Mother", new(-7, 0, -27), "Hops", null),
        ("SouthGate/Left", new(4, 0, -27), "Open", null),
        ("StreetBalloons", new(42, 0, -2), "Flies", Choose),
        ("StreetTotem", new(45, 0, -2), "Spins", null),
        ("CanMiddle", new(38, 0, -20), "Flies", null),
        ("StreetSign", new(66, 0, -16), "Rests", Push),
        ("StreetHat", new(70, 0, -1), "Trembles", null),
        ("PinkBloom", new(81, 0, -1), "Awake", null),
        ("PromenadeGrill/Sign", new(107, 0, -2), "PutOut", null),
        ("PromenadeSand", new(122, 0, -3), "Rests", Push),
        ("BeachTurtleNest", new(125, 0, -2), "Runs", null),
        ("BeachBoat", new(117, 0, 6), "Free", Push),
        ("HillChest", new(42, 0, 47), "Opens", null),
        ("SlothGong", new(50, 0, 49), "Strikes", null),
        ("HillBoulder", new(47, 0, 54), "Rests", Push),
        ("HillJelly", new(78, 0, 49), "Wobbles", null),
    ];

    // The districts behind the first ones, the same way.
    private static readonly (string Thing, Vector3 From, string Comes, Action<Player>? Button)[] s_nextThings =
    [
        ("SalonGiraffe", new(13, 0, -59), "Grows1", null),
        ("GardenRabbit", new(26, 0, -58), "Right", null),
        ("DuckSong", new(7, 0, -83), "Plays", null),
        ("TownMayor", new(66, 0, -58), "Jokes", null),
        ("MayorsCannon", new(78, 0, -60), "Shoots", null),
        ("MeadowElephant", new(49, 0, -81), "Sprays", null),
        ("MayorsTelescope", new(70, 0, -80), "WakesMoon", null),
        ("CafeToaster", new(99, 0, -59), "Throws", null),
        ("PizzaOven", new(101, 0, -75), "Sauces", null),
        ("ClayHen", new(117, 0, -86), "IsPainted", null),
        ("HolidayCase", new(125, 0, -121), "IsSqueezed", null),
        ("LeakyTower", new(142, 0, -113), "Swells", null),
        ("StationClock", new(133, 0, -109), "Winds", null),
        ("SunningHen", new(87, 0, -123), "Asks", null),
        ("PeaPod", new(66, 0, -147), "IsPlayed", null),
        ("HillGranny", new(40, 0, 57), "Jokes", null),
        ("MonsterHeap", new(80, 0, 99), "Shakes", null),
        ("SingingIcicles", new(74, 0, 116), "Plays", null),
        ("ShySnowman", new(64, 0, 97), "IsAway", null),
    ];

    private static readonly string[] s_gifts = ["CarouselPlace", "FountainPlace", "DuckPlace", "IceCreamPlace", "WhalePlace", "BalloonPlace", "ClockPlace", "TubPlace", "RainbowPlace"];

    [Fact]
    public void A_child_plays_with_all_the_things_on_its_way_and_finds_its_gifts_again_the_next_day()
    {
        using var game = Player.Start();
        Towns.Enter(game);
        var gifts = PlayWith(game, s_things);
        Assert.NotEmpty(gifts);
        ComeBack(game, gifts);
        SetDown(game, new Vector3(42, 0, 47));
        game.WaitForState("HillChest", "Open");
        game.Quit();
    }

    [Fact]
    public void A_child_that_drives_on_finds_as_much_behind_the_first_streets()
    {
        using var game = Player.Start();
        Towns.Enter(game);
        ComeBack(game, PlayWith(game, s_nextThings));
        game.Quit();
    }

    private static Dictionary<string, Vector3> PlayWith(Player game, (string Thing, Vector3 From, string Comes, Action<Player>? Button)[] things)
    {
        var gifts = new Dictionary<string, Vector3>();
        foreach (var (thing, from, comes, button) in things)
        {
            GoTo(game, from);
            Assert.True(DoesCome(game, thing, from, comes, button), $"{thing} is {StateOf(game, thing)}, the pup at {game.PlaceOfPup()}");
            Free(game);
            // Only those that are near can be seen.
            foreach (var place in s_gifts.Where(place => game.Tell("is", "exists", place)[0] == "yes" && StateOf(game, place) == "IsThere"))
            {
                gifts[place] = game.PlaceOf(place);
            }
        }
        return gifts;
    }

    private static void ComeBack(Player game, Dictionary<string, Vector3> gifts)
    {
        game.Restart();
        Towns.Enter(game);
        // The next gift may have been on its way.
        game.Run(4);
        Free(game);
        foreach (var (gift, at) in gifts)
        {
            SetDown(game, at - new Vector3(0, 0, 6));
            game.WaitForState(gift, "IsThere");
        }
    }

    // Whoever is at the opening of a gift meanwhile is too far away to know.
    private static string StateOf(Player game, string thing)
        => thing.Split('/')[0] is var whole && game.Tell("is", "exists", whole)[0] == "yes" ? game.StateOf(whole) : "";

    private static bool DoesCome(Player game, string thing, Vector3 from, string comes, Action<Player>? button)
    {
        for (var turn = 0; turn < 12; turn++)
        {
            if (turn % 4 == 3)
            {
                // Its own vehicle may stand before what it wants.
                GoTo(game, from + new Vector3(turn % 8 == 3 ? 4 : -4, 0, 0));
            }
            if (!Touch(game, thing))
            {
                Free(game);
                GoTo(game, from);
                continue;
            }
            // Some want to be touched again and again.
            for (var i = 0; i < 10 && (comes is "Answered" or "Opens") && StateOf(game, thing) != comes; i++)
            {
                game.Run(0.3f);
                Touch(game, thing);
            }
            for (var i = 0; i < 40; i++)
            {
                if (StateOf(game, thing) == comes)
                {
                    return true;
                }
                if (button is not null && game.Sees("Hud/Cancel/Panel/Button"))
                {
                    button(game);
                }
                game.Run(0.2f);
            }
        }
        return false;
    }

    // What is seen at the edge of the picture can't be touched yet.
    private static bool Touch(Player game, string thing)
    {
        try
        {
            if (game.FindInPicture(thing) is { } finger && game.IsNearCaller(finger))
            {
                return false;
            }
            game.Tap(thing);
            return true;
        }
        catch (PlayException)
        {
            return false;
        }
    }

    private static void GoTo(Player game, Vector3 place)
    {
        bool IsThere() => Vector3.Distance(game.PlaceOfPup() with { Y = 0 }, place) < 2;
        // It was at the opening of a gift: at the other end of the town, with rides on the way back.
        BringBack();
        for (var i = 0; i < 6 && !game.DriveTo(place, IsThere); i++)
        {
            Free(game);
            if (i == 3)
            {
                // Or beyond the brook.
                SetDown(game, place);
            }
            BringBack();
        }
        game.Run(1);

        void BringBack()
        {
            if (Vector3.Distance(game.PlaceOfPup(), place) > 50)
            {
                SetDown(game, place);
            }
        }
    }

    private static void SetDown(Player game, Vector3 place)
    {
        if (Vector3.Distance(game.PlaceOfPup(), place) > 70)
        {
            // Only what is near is there to stand on: past the town hall and through the main street one gets everywhere.
            foreach (var stop in new[] { "60,-62", "60,-5" })
            {
                try
                {
                    Put(stop);
                }
                catch (PlayException)
                {
                    // The other one is nearer.
                }
            }
        }
        Put(FormattableString.Invariant($"{place.X},{place.Z}"));

        void Put(string at)
        {
            game.Tell("place", game.Read<string>("Town/Characters", "CharacterService.CurrentCharacter.SceneObject.Name"), at);
            game.Run(3);
        }
    }

    // Until the pup can go again: jobs end by themselves, and a gift wants to be opened.
    private static void Free(Player game)
    {
        for (var i = 0; i < 30 && (game.Sees("Hud/Cancel/Panel/Button") || !game.Read<bool>("TouchNavigation", "TouchNavigationService.IsNavigationEnabled")); i++)
        {
            if (game.Sees("Stage/Place/Hop/Gift"))
            {
                game.Tap("640,360");
            }
            else if (i % 10 == 9 && game.Sees("Hud/Cancel/Panel/Button"))
            {
                // It has found a job that asks for more than this way has time for.
                game.Tap("Hud/Cancel/Panel/Button");
            }
            game.Run(1);
        }
    }

    private static void Push(Player game) => game.Tap("1130,130");

    private static void Hold(Player game)
    {
        game.Tell("finger", "0", "down", "1102,160");
        game.Run(3);
        game.Tell("finger", "0", "up", "1102,160");
    }

    private static void Turn(Player game)
    {
        string At(float turn) => FormattableString.Invariant($"{1029 + 100 * MathF.Sin(turn):0},{236 + 100 * MathF.Cos(turn):0}");
        game.Tell("finger", "0", "down", At(0));
        for (var turn = 0f; turn < 7; turn += 0.25f)
        {
            game.Tell("finger", "0", "move", At(turn));
            game.Run(0.04f);
        }
        game.Tell("finger", "0", "up", At(7));
    }

    private static void Choose(Player game)
    {
        if (game.Sees("Hud/Checkmark"))
        {
            game.Tap("Hud/Checkmark");
        }
    }
}

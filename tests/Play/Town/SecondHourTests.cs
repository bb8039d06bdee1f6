using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Play;

/// <summary>The second day of a family that knows the things beside the way: those behind them, in each part of the town.</summary>
public class SecondHourTests
{
    // In the order of the way: the touched thing, the place before it, the state to which it comes, and the taps on its button.
    private static readonly (string Thing, Vector3 From, string Comes, Action<Player>? Button)[] s_things =
    [
        ("BirdHouses", new(0, 0, 0), "Lifts", null),
        ("MeadowHorn", new(-6, 0, -24), "Blows", null),
        ("SalonSoap", new(-15, 0, -60), "Blows", null),
        ("SnoreHouse", new(-20, 0, -122), "Dozes", null),
        ("TwoDoors", new(2, 0, -121), "DrivesIn", null),
        ("FenceSheep", new(40, 0, -98), "IsOver", null),
        ("SingingBarn", new(69, 0, -115), "Plays", null),
        ("PaperJourney", new(100, 0, -121), "Rides", null),
        ("RoundTrain", new(114, 0, -110), "Rides", null),
        ("IceBlock", new(128, 0, -121), "IsBreathedOn", null),
        ("FriendCarousel", new(140, 0, -146), "AreTwo", null),
        ("HungryGoat", new(81, 0, -36), "Bounces", null),
        ("FriendTower", new(45, 0, -34), "TurnsOver", null),
        ("GlitterRock", new(84, 0, 63), "WantsThem", null),
        ("PenguinRow", new(47, 0, 109), "OneSwings", null),
        ("GrowingSnowball", new(50, 0, 125), "IsLarger", null),
        ("MixedBeast", new(80, 0, 126), "IsAway", null),
        ("TreatTree", new(68, 0, 73), "IsShot", null),
        ("EchoLookout", new(54, 0, 55), "Listens", null),
    ];

    /// <summary>The things that a child knows after the second hour.</summary>
    internal static IEnumerable<string> Known => s_things.Select(static thing => thing.Thing);

    [Fact]
    public void A_child_that_comes_back_finds_more_behind_all_that_it_knows()
    {
        using var game = Player.Start();
        Towns.Enter(game);
        game.ComeBack(game.PlayWith(s_things));
        game.Quit();
    }
}

using System;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Play;

/// <summary>The squad's yard: everything in it answers.</summary>
public class YardTests
{
    [Fact]
    public void Pups_run_round_a_wall_that_is_up_and_straight_over_one_that_is_down()
    {
        using var game = Player.Start("--scene", "Yard");
        game.Run(0.2f);
        // To the middle of the wall, and then to something behind it.
        game.Tap("765,245");
        game.WaitForField("Dorvo", "PathAgent.HasPath", false, seconds: 15);
        game.Run(1.5f);
        game.Tap("Mailbox");
        var around = game.Read<float>("Dorvo", "PathAgent.RemainingDistance");
        game.Tap("Gate");
        game.Run(0.05f);
        var across = game.Read<float>("Dorvo", "PathAgent.RemainingDistance");
        Assert.True(across < around - 0.4f, $"{around} m round the wall, {across} m over it");
        game.Quit();
    }

    [Fact]
    public void A_pup_drives_its_vehicle_and_the_wheels_turn_as_long_as_it_moves()
    {
        using var game = Player.Start("--scene", "Yard");
        game.Run(0.2f);
        string Wheel() => game.Read<string>("DorvoVehicle/WheelFrontR", "Transform.LocalRotation");
        game.Tap("DorvoVehicle");
        game.WaitForField("Dorvo", "YardPup.Vehicle", "DorvoVehicle (YardVehicle)");
        game.Run(1);
        var (start, wheel) = (game.PlaceOf("DorvoVehicle"), Wheel());

        game.Tap("566,281");
        game.Run(0.5f);
        Assert.NotEqual(wheel, Wheel());
        game.WaitForField("DorvoVehicle", "PathAgent.HasPath", false);
        game.Run(0.5f);
        Assert.True(Vector3.Distance(start, game.PlaceOf("DorvoVehicle")) > 4);
        wheel = Wheel();
        game.Run(0.5f);
        Assert.Equal(wheel, Wheel());

        game.Tap("Dorvo");
        game.Run(1);
        Assert.Equal("none", game.Read<string>("Dorvo", "YardPup.Vehicle"));
        Assert.InRange(Vector3.Distance(game.PlaceOf("Dorvo"), game.PlaceOf("DorvoVehicle")), 1, 3);
        game.Quit();
    }

    [Fact]
    public void A_pup_obeys_while_it_runs_to_its_vehicle_and_while_it_hops_out()
    {
        using var game = Player.Start("--scene", "Yard");
        game.Run(0.2f);
        game.Tap("TambloVehicle");
        game.Run(0.5f);
        game.Tap("Tamblo");
        game.Run(1);
        Assert.Equal("none", game.Read<string>("Tamblo", "YardPup.Vehicle"));
        Assert.True(Vector3.Distance(game.PlaceOf("Tamblo"), game.PlaceOf("TambloVehicle")) > 5);

        BoardTamblo(game);
        game.Tap("Tamblo");
        game.Tap("560,300");
        game.Run(2);
        Assert.True(Vector3.Distance(game.PlaceOf("Tamblo"), game.PlaceOf("TambloVehicle")) > 4);
        game.Quit();
    }

    [ScreenFact]
    public void Small_machines_can_draw_it_from_wherever_a_pup_leads_the_camera()
    {
        using var game = Player.Start("--offscreen", "--scene", "Yard");
        game.Run(0.5f);
        foreach (var place in new[] { "Dorvo", "60,360", "1230,300", "1230,300", "900,380" })
        {
            game.Tap(place);
            game.Run(4);
            var cost = game.Tell("still", Path.Combine(game.Saves, "Yard.png"))[0].Split(' ');
            Assert.InRange(int.Parse(cost[0], CultureInfo.InvariantCulture), 20, 150);
            Assert.InRange(int.Parse(cost[3], NumberStyles.AllowThousands, CultureInfo.InvariantCulture), 100_000, 1_500_000);
        }
        game.Quit();
    }

    [Fact]
    public void Pups_that_cheer_turn_their_heads_no_further_than_necks_go()
    {
        using var game = Player.Start("--scene", "Yard");
        game.Run(0.2f);
        game.Tap("Lirra");
        game.Tap("Dorvo");
        for (var i = 0; i < 15; i++)
        {
            game.Run(0.1f);
            var w = float.Parse(game.Read<string>("Lirra/Hips/Chest/Neck/Head", "Transform.LocalRotation").Trim('(', ')').Split(',')[3], CultureInfo.InvariantCulture);
            Assert.InRange(2 * MathF.Acos(MathF.Min(1, MathF.Abs(w))) * 180 / MathF.PI, 0, 95);
        }
        game.Quit();
    }

    [Fact]
    public void A_ball_rolls_when_it_is_kicked_and_the_merry_go_round_turns()
    {
        using var game = Player.Start("--scene", "Yard");
        game.Run(0.2f);
        var ball = game.PlaceOf("Ball");
        var turn = game.Read<string>("MerryGoRound/Turning", "Transform.Rotation");
        game.Tap("Ball");
        game.Run(2);
        Assert.True(Vector3.Distance(ball, game.PlaceOf("Ball")) > 1);
        Assert.NotEqual(turn, game.Read<string>("MerryGoRound/Turning", "Transform.Rotation"));
        game.Quit();
    }

    [Fact]
    public void What_a_vehicle_drives_into_gives_way_and_skittles_stand_up_again()
    {
        using var game = Player.Start("--scene", "Yard");
        game.Run(0.2f);
        var (ball, pin) = (game.PlaceOf("Ball"), game.PlaceOf("Pin"));
        BoardTamblo(game);
        // Over the ball, over the skittles, and away.
        foreach (var way in new[] { "566,243", "Pin", "180,200" })
        {
            game.Tap(way);
            for (var i = 0; i < 15; i++)
            {
                game.Run(0.2f);
                Assert.InRange(game.PlaceOf("Ball").Y, 0.15f, 3);
                Assert.InRange(game.PlaceOf("Pin").Y, 0.03f, 3);
            }
        }
        Assert.True(Vector3.Distance(ball, game.PlaceOf("Ball")) > 3);
        Assert.True(Vector3.Distance(pin, game.PlaceOf("Pin")) > 0.5f);
        game.Run(10);
        Assert.True(Vector3.Distance(pin, game.PlaceOf("Pin")) < 0.1f);
        game.Quit();
    }

    [Fact]
    public void A_minute_in_the_yard_is_never_silent_and_never_too_loud()
    {
        using var game = Player.Start("--scene", "Yard");
        var file = Path.Combine(game.Saves, "Minute.wav");
        game.Tap("Ball");
        game.Tap("Lirra");
        game.Tap("Kestan");
        game.Listen(file, 60);
        var samples = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(file).AsSpan(44)).ToArray();
        Assert.Equal(60, samples.Length / 2 / 48000f, 1);
        var seconds = samples.Chunk(96000).Select(static second => second.Max(static sample => Math.Abs((int)sample))).ToArray();
        Assert.All(seconds, static loudest => Assert.InRange(loudest, 300, 32700));
        game.Quit();
    }

    [Fact]
    public void What_stands_in_town_wobbles_when_it_is_touched_and_then_stands_as_before()
    {
        using var game = Player.Start("--scene", "Yard");
        game.Run(0.2f);
        foreach (var thing in new[] { "Mailbox", "HouseBlue", "Shop" })
        {
            string Size() => game.Read<string>(thing, "Transform.LocalScale");
            var size = Size();
            game.Tap(thing);
            game.Run(0.1f);
            Assert.NotEqual(size, Size());
            game.Run(1);
            Assert.Equal(size, Size());
        }
        game.Quit();
    }

    [Fact]
    public void Vehicles_do_not_drive_into_those_that_are_parked()
    {
        using var game = Player.Start("--scene", "Yard");
        game.Run(0.2f);
        BoardTamblo(game);
        var parked = game.PlaceOf("DorvoVehicle");
        // Just beside it.
        game.Tap("1122,220");
        for (var i = 0; i < 30; i++)
        {
            game.Run(0.2f);
            Assert.True(Vector3.Distance(parked, game.PlaceOf("TambloVehicle")) > 2);
        }
        Assert.True(Vector3.Distance(parked, game.PlaceOf("TambloVehicle")) < 6);
        game.Quit();
    }

    [Fact]
    public void Pups_jump_out_of_the_way_of_a_vehicle()
    {
        using var game = Player.Start("--scene", "Yard");
        game.Run(0.2f);
        BoardTamblo(game);
        // Right through the row in which they stand.
        game.Tap("560,90");
        for (var i = 0; i < 30; i++)
        {
            game.Run(0.1f);
            Assert.All(new[] { "Dorvo", "Grumo", "Lirra" }, pup => Assert.True(Vector3.Distance(game.PlaceOf(pup), game.PlaceOf("TambloVehicle")) > 1.4f));
        }
        game.Quit();
    }

    [Fact]
    public void Nobody_walks_into_the_sea()
    {
        using var game = Player.Start("--scene", "Yard");
        game.Run(0.2f);
        game.Tap("105,391");
        game.Run(3);
        game.Tap("30,400");
        game.Run(6);
        Assert.InRange(game.PlaceOf("Dorvo").X, -24, -8);
        Assert.InRange(game.PlaceOf("Dorvo").Y, -0.45f, 1);
        game.Quit();
    }

    // Its vehicle is then the one that drives where one taps.
    private static void BoardTamblo(Player game)
    {
        game.Tap("TambloVehicle");
        game.WaitForField("Tamblo", "YardPup.Vehicle", "TambloVehicle (YardVehicle)");
        game.Run(1);
    }
}

using System;
using System.Numerics;

namespace Play;

/// <summary>Driving about with nothing to do.</summary>
public class PupsTests
{
    private const string Dorvo = "DorvoInVehicle", Tamblo = "TambloInVehicle";

    private static Player Start()
    {
        var game = Player.Start("--scene", "Town");
        game.WaitForField(Dorvo, "Character.CurrentStateID", "IDLE");
        game.WaitForField(Tamblo, "Character.CurrentStateID", "INACTIVE");
        // The camera comes to the pup.
        game.Run(1.5f);
        return game;
    }

    private static string StateOf(Player game, string pup) => game.Read<string>(pup, "Character.CurrentStateID");

    [Fact]
    public void A_tap_sends_the_truck_there_and_a_mark_shows_where()
    {
        using var game = Start();
        var start = game.PlaceOf(Dorvo);
        game.Tap("@5,-1");
        Assert.True(game.Sees("TouchNavigation/Tap"));
        game.Run(0.3f);
        Assert.Equal("MOVING", StateOf(game, Dorvo));
        var mark = game.PlaceOf("TouchNavigation/Tap");
        game.WaitForField(Dorvo, "Character.CurrentStateID", "IDLE");
        Assert.False(game.Sees("TouchNavigation/Tap"));
        Assert.True(Vector3.Distance(start, game.PlaceOf(Dorvo)) > 3);
        Assert.InRange(Vector3.Distance(mark, game.PlaceOf(Dorvo)), 0, 0.6f);
        game.Quit();
    }

    [Fact]
    public void It_follows_a_finger_that_stays_and_stops_when_that_is_lifted()
    {
        using var game = Start();
        game.Tell("finger", "0", "down", "@4,-1");
        game.Run(1.2f);
        Assert.Equal("MOVING", StateOf(game, Dorvo));
        var turn = game.PlaceOf(Dorvo);
        Assert.True(turn.X > 4, "It goes on as long as the finger is there.");
        game.Tell("finger", "0", "move", FormattableString.Invariant($"@{turn.X - 4},{turn.Z}"));
        game.Run(2);
        Assert.Equal("MOVING", StateOf(game, Dorvo));
        Assert.True(game.PlaceOf(Dorvo).X < turn.X);
        game.Tell("finger", "0", "up", "200,300");
        game.WaitForField(Dorvo, "Character.CurrentStateID", "IDLE", seconds: 2);
        game.Quit();
    }

    [Fact]
    public void It_comes_to_what_one_finger_taps_while_another_rests_on_the_ground()
    {
        using var game = Player.Start("--at", "SignalFlags");
        game.Run(4);
        game.Tell("finger", "1", "down", "500,150");
        game.Run(0.8f);
        game.Tap("SignalFlags");
        game.Tell("finger", "1", "move", "502,150");
        game.Run(4);
        Assert.InRange(Vector3.Distance(game.PlaceOf("SignalFlags/Beside"), game.PlaceOfPup()), 0, 2);
        game.Quit();
    }

    [Fact]
    public void A_tap_on_another_pup_changes_over_to_it_and_after_a_restart_all_stand_where_they_were_left()
    {
        using var game = Start();
        game.Tap(Tamblo);
        game.Run(0.8f);
        Assert.Equal(("INACTIVE", "IDLE"), (StateOf(game, Dorvo), StateOf(game, Tamblo)));
        game.Tap("900,300");
        game.WaitForField(Tamblo, "Character.CurrentStateID", "IDLE");
        var places = (game.PlaceOf(Dorvo), game.PlaceOf(Tamblo));

        game.Restart();
        game.WaitForField(Dorvo, "Character.CurrentStateID", "INACTIVE");
        Assert.Equal("IDLE", StateOf(game, Tamblo));
        Assert.InRange(Vector3.Distance(places.Item1, game.PlaceOf(Dorvo)) + Vector3.Distance(places.Item2, game.PlaceOf(Tamblo)), 0, 0.1f);
        game.Quit();
    }

    [Fact]
    public void A_pup_that_waits_at_the_other_end_of_the_town_comes_when_it_is_called()
    {
        using var game = Start();
        // From here the camera looks towards the hill on which Lirra lives.
        game.BringPup("4,-62");
        game.Call("LirraInVehicle");
        Assert.InRange(Vector3.Distance(new Vector3(4, 0, -62), game.PlaceOfPup()), 0, 10);
        game.Quit();
    }

    [Theory]
    [InlineData("0")]
    [InlineData("90")]
    public void Who_is_called_comes_beside_the_one_before_which_stays_in_the_picture(string turn)
    {
        using var game = Start();
        game.Tell("place", Dorvo, "7.5,4.3", turn);
        game.Run(2);
        game.Call("LirraInVehicle");
        var before = game.PlaceOfPup();
        game.Call("GrumoInVehicle");
        game.Run(3);
        Assert.InRange(Vector3.Distance(before, game.PlaceOf("LirraInVehicle")), 0, 0.5f);
        Assert.InRange(MathF.Abs(before.X - game.PlaceOfPup().X), 2, 5);
        game.Quit();
    }

    [Fact]
    public void Who_drives_home_stands_beside_whoever_was_left_there()
    {
        const string Lirra = "LirraInVehicle";
        using var game = Start();
        game.BringPup("60,-2", Lirra);
        game.BringPup("69,58.5", Dorvo);
        game.BringPup("60,-2", Tamblo);
        // Behind the camera, and one too many as soon as somebody else comes.
        game.Tell("place", Lirra, "58,-19");
        game.Call("GrumoInVehicle");
        game.Run(3);
        Assert.InRange(Vector3.Distance(game.PlaceOf(Dorvo), game.PlaceOf(Lirra)), 3, 10);
        game.Quit();
    }

    [Fact]
    public void In_the_garden_the_pup_hops_out_and_runs_on_and_drives_again_where_that_ends()
    {
        const string Running = "DorvoOnFoot";
        using var game = Start();
        game.Tell("place", Dorvo, "11,0");
        game.Run(2);
        game.Tap("@16.4,3.4");
        game.WaitForField(Running, "Character.CurrentStateID", "MOVING");
        game.WaitForField(Running, "Character.CurrentStateID", "IDLE");
        Assert.Equal("DEACTIVATED", StateOf(game, Dorvo));

        // And it is still on foot the next time.
        var place = game.PlaceOf(Running);
        game.Restart();
        game.WaitForField(Running, "Character.CurrentStateID", "IDLE");
        Assert.InRange(Vector3.Distance(place, game.PlaceOf(Running)), 0, 0.1f);

        game.Run(1.5f);
        game.Tap("100,50");
        game.WaitForField(Dorvo, "Character.CurrentStateID", "IDLE");
        game.Quit();
    }

    [Fact]
    public void A_truck_that_turns_round_through_the_walkers_square_still_gets_to_the_place_behind_it()
    {
        using var game = Start();
        game.Tell("place", Dorvo, "66.1,68.4", "60");
        game.Run(3);
        game.Tap("@63.6,72.4");
        game.WaitForField("DorvoOnFoot", "Character.CurrentStateID", "MOVING");
        game.WaitForField(Dorvo, "Character.CurrentStateID", "IDLE");
        Assert.InRange(Vector3.Distance(new Vector3(63.6f, 0, 72.4f), game.PlaceOf(Dorvo)), 0, 3);
        game.Quit();
    }

    [Fact]
    public void A_tap_on_the_sea_leads_to_the_shore_before_it()
    {
        using var game = Start();
        game.Tell("place", Dorvo, "-19,21");
        game.Run(3);
        game.Tap("640,520");
        game.WaitForField(Dorvo, "Character.CurrentStateID", "IDLE", seconds: 5);
        Assert.InRange(Vector3.Distance(new Vector3(-19, 0, 21), game.PlaceOf(Dorvo)), 0, 9);
        game.Quit();
    }

    // On the road, and between the salon and the bath tub.
    [Theory]
    [InlineData("4,-10")]
    [InlineData("-16.8,-39")]
    public void Towards_the_camera_it_gets_on_as_well(string place)
    {
        using var game = Start();
        game.Tell("place", Dorvo, place);
        game.Run(3);
        var south = game.PlaceOf(Dorvo);
        game.Tap("640,15");
        game.Run(2.5f);
        Assert.InRange(south.Z - game.PlaceOf(Dorvo).Z, 6, 12);
        game.Quit();
    }

    [Fact]
    public void A_tap_on_the_sea_leads_along_the_shore()
    {
        using var game = Start();
        game.Tell("place", Dorvo, "108.5,10");
        game.Run(3);
        var shore = game.PlaceOfPup();
        game.Tap("250,530");
        game.Run(3);
        Assert.True(game.PlaceOfPup().X < shore.X - 2, "It follows the shore to the side on which the sea was touched.");
        game.Quit();
    }

    [Theory]
    [InlineData("15,-37", "60,40", -49)]
    [InlineData("129,-38", "640,20", -48)]
    [InlineData("81,-37", "640,20", -47)]
    public void From_behind_a_row_of_houses_taps_on_them_lead_round_to_their_front(string behind, string tap, float front)
    {
        using var game = Start();
        game.Tell("place", Dorvo, behind);
        game.Run(3);
        for (var taps = 0; taps < 12 && game.PlaceOf(Dorvo).Z > front; taps++)
        {
            game.Tap(tap);
            game.Run(4);
        }
        Assert.True(game.PlaceOf(Dorvo).Z <= front, $"It is at {game.PlaceOf(Dorvo)} still.");
        game.Quit();
    }

    /// <summary>A small child taps everywhere, twice a second and faster. 10,000 taps take some minutes: PUP_TAPS=10000; PUP_SEED=8 makes others.</summary>
    [Fact]
    public void No_pup_gets_stuck_or_lost_however_wildly_one_taps()
    {
        using var game = Start();
        new WildPlayer(game, WildPlayer.Setting("PUP_SEED", 7)).Play(WildPlayer.Setting("PUP_TAPS", 300));
        game.Quit();
    }

    [Fact]
    public void Who_stands_between_the_camera_and_the_played_pup_drives_aside_and_never_turns_to_glass()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(4);
        game.Tell("place", "DorvoInVehicle", "4,-9", "0");
        game.Run(2);
        game.Tell("place", "TambloInVehicle", "4,-13.5", "90");
        for (var i = 0; i < 8; i++)
        {
            game.Run(0.5f);
            Assert.Equal(0, game.Read<int>("Effects", "VFXService.m_OcclusionHandler.m_FadedPups.Count"));
        }
        Assert.True(System.MathF.Abs(game.PlaceOf("TambloInVehicle").X - 4) > 2);
        game.Quit();
    }

    [Fact]
    public void Lirra_flies_a_ring_of_smoke_when_she_is_touched()
    {
        using var game = Player.Start("--scene", "Town", "--at", "LeakyTower");
        // Where nothing stands behind her that the finger could mean.
        game.BringPup("147.8,-108.6", "LirraInVehicle");
        game.Run(3);
        Assert.True(Puff() < 0.1f);
        game.Tap("LirraInVehicle");
        game.Run(1.2f);
        Assert.True(Puff() > 0.9f);
        game.Run(2);
        Assert.True(Puff() < 0.1f);
        game.Quit();

        float Puff() => game.Read<float>("LirraInVehicle/SmokeRing/Middle/P0", "Transform.LocalScale.X");
    }
}

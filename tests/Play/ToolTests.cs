using System.Numerics;

namespace Play;

/// <summary>Each pup's tool has a small job: from the tap to the end, called off halfway, and once more.</summary>
public class ToolTests
{
    private const string State = "WorldObjectContext.CurrentMachineState.StateId";

    [Fact]
    public void A_ball_knocks_a_can_off_and_the_can_comes_back()
    {
        using var game = Start();
        game.Tap("CanMiddle");
        game.WaitForField("CanMiddle", State, "Flies", seconds: 4);
        game.WaitForField("CanMiddle", State, "Gone", seconds: 3);
        game.Tap("CanLeft");
        game.WaitForField("CanLeft", State, "Flies", seconds: 3);
        game.WaitForField("CanMiddle", State, "Stands", seconds: 8);
        game.Tap("CanMiddle");
        game.WaitForField("CanMiddle", State, "Flies", seconds: 3);
        game.Quit();
    }

    [Fact]
    public void A_crate_is_hooked_put_down_by_a_tap_and_brought_into_its_ring()
    {
        using var game = Start();
        game.Tap("Crate");
        game.WaitForField("Crate", State, "Carried", seconds: 5);
        game.Run(1);
        Assert.True(game.PlaceOf("Crate").Y > 0.2f, "it hangs");
        game.Tap("Crate");
        game.WaitForField("Crate", State, "Lies", seconds: 4);
        Assert.InRange(game.PlaceOf("Crate").Y, -0.1f, 0.1f);

        game.Tap("Crate");
        game.WaitForField("Crate", State, "Carried", seconds: 6);
        game.Run(1);
        game.Tap("CrateRing");
        game.WaitForField("CrateRing", State, "Cheers", seconds: 6);
        game.WaitForField("Crate", State, "Lies", seconds: 4);
        Assert.InRange(Vector3.Distance(game.PlaceOf("Crate"), game.PlaceOf("CrateRing")), 0, 1.3f);
        game.Quit();
    }

    [Fact]
    public void A_net_catches_the_hen_and_the_pup_drives_on_afterwards()
    {
        using var game = Start();
        game.Tap("Hen/Run/Hop");
        // Called off while the pup gets out.
        game.Run(0.2f);
        game.Tap("900,200");
        game.Run(3);
        game.Tap("Hen/Run/Hop");
        game.WaitForField("Hen", State, "Caught", seconds: 8);
        game.WaitForField("Hen", State, "Runs", seconds: 12);
        game.Quit();
    }

    [Fact]
    public void The_fire_truck_comes_when_the_grill_is_tapped_and_puts_it_out()
    {
        using var game = Start();
        game.Tap("Grill");
        game.WaitForField("Grill", State, "PutOut", seconds: 9);
        game.WaitForField("Grill", State, "Smokes", seconds: 9);
        game.Tap("Grill");
        game.WaitForField("Grill", State, "PutOut", seconds: 5);
        game.Quit();
    }

    [Fact]
    public void The_fire_truck_comes_from_where_Tamblo_has_left_it_to_go_on_foot()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(4);
        game.Tap("TambloInVehicle");
        game.Run(1);
        game.Tell("place", "TambloInVehicle", "11,0");
        game.Run(2);
        game.Tap("@15,3.4");
        game.WaitForField("TambloOnFoot", "Character.CurrentStateID", "IDLE");
        game.Tell("place", "DorvoInVehicle", "10,4");
        game.Run(1);
        game.Tap("DorvoInVehicle");
        game.Run(1);
        game.Tell("place", "DorvoInVehicle", "107,-2");
        game.Run(3);
        game.Tap("PromenadeGrill");
        game.WaitForField("PromenadeGrill", State, "PutOut", seconds: 12);
        game.Quit();
    }

    [Fact]
    public void Tamblo_climbs_to_a_cat_in_the_town_gives_up_and_then_brings_it_down()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(5);
        game.Tap("CatInTree");
        game.WaitForField("CatInTree", State, "Climbs", seconds: 15);
        Push(game, 3);
        game.Tap("80,645");
        game.WaitForField("CatInTree", State, "Waits", seconds: 3);
        game.Run(2);

        game.Tap("CatInTree");
        game.WaitForField("CatInTree", State, "Climbs", seconds: 12);
        Push(game, 8);
        game.WaitForField("CatInTree", State, "Done", seconds: 15);
        game.Run(1);
        // The truck can drive again.
        var place = game.PlaceOf("Climber");
        game.Tap("900,150");
        game.Run(2);
        Assert.True(Vector3.Distance(place, game.PlaceOf("Climber")) > 2);
        game.Quit();
    }

    /// <summary>In the town: begun, given up, begun again, left by closing the game, and then done. Most wait for the next player soon after.</summary>
    [Theory]
    [InlineData("StreetSign", "68,-17", "Loose", "Mending", "Stands", "Loose", 8)]
    [InlineData("HillBoulder", "46,54", "Whole", "Drilling", "Open", "Whole", 8)]
    [InlineData("PromenadeSand", "121,-3", "Lies", "Clearing", "Away", "Lies", 8)]
    [InlineData("BeachBoat", "113,5", "Stuck", "Pulls", "Free", "Stuck", 8)]
    [InlineData("DuckTub", "-12,-18", "Empty", "Fills", "Full", "Full", 26)]
    public void A_tool_works_with_every_tap_can_be_put_away_and_outlives_a_restart(string job, string before, string waits, string works, string done, string later, int taps)
    {
        using var game = Player.Start("--scene", "Town");
        Begin();
        Push(game, 3);
        game.Tap("Hud/Cancel");
        game.WaitForField(job, State, waits, seconds: 5);
        game.Run(1);

        Begin();
        Push(game, 2);
        game.Restart();

        Begin();
        Push(game, taps);
        game.WaitForField(job, State, done, seconds: 8);
        game.WaitForField(job, State, later, seconds: 16);
        game.Quit();

        void Begin()
        {
            game.Run(4);
            game.Tell("place", game.Read<string>("Town/Characters", "CharacterService.CurrentCharacter.CharacterID"), before);
            game.Run(4);
            Assert.Equal(waits, game.Read<string>(job, State));
            game.Tap(job);
            game.WaitForField(job, State, works, seconds: 15);
        }
    }

    [Fact]
    public void Water_fills_a_tub_while_the_player_keeps_up_the_pressure()
    {
        using var game = Start("WaterTub");
        game.Tap("WaterTub");
        game.WaitForField("WaterTub", State, "Fills", seconds: 12);
        game.Run(4);
        Assert.Equal("Fills", game.Read<string>("WaterTub", State));
        Push(game, 26);
        game.WaitForField("WaterTub", State, "Full", seconds: 8);
        game.Quit();
    }

    [Fact]
    public void A_job_begins_as_near_as_one_can_get_when_the_pup_can_not_park_before_it()
    {
        using var game = Start();
        game.Tell("place", "Boulder", "-8,15.5");
        game.Tell("place", "DorvoInVehicle", "-8,4");
        game.Run(3);
        game.Tap("Boulder");
        game.WaitForField("Boulder", State, "Drilling", seconds: 15);
        game.Quit();
    }

    private static void Push(Player game, int times)
    {
        game.Run(1.3f);
        for (var i = 0; i < times; i++)
        {
            game.Tap("1130,130");
            game.Run(0.25f);
        }
    }

    /// <param name="seen">What has to be in the picture: the pup drives there first.</param>
    private static Player Start(string seen = "")
    {
        var game = Player.Start("--scene", "Jobs");
        game.Run(2);
        for (var way = 0; way < 6 && seen.Length > 0 && !game.Sees(seen); way++)
        {
            game.Tap("1200,330");
            game.Run(3);
        }
        return game;
    }
}

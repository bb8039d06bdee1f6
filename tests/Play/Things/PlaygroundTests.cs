using System.Numerics;

namespace Play;

/// <summary>Where the joke is on the pup: it is thrown up, and comes down again.</summary>
public class PlaygroundTests
{
    [Theory]
    [InlineData("MeadowCushion", "-7.5,-79.5", "ThrowsHigh", "Lies")]
    [InlineData("MeadowElephant", "46,-84", "Sprays", "Dozes")]
    public void A_pup_is_thrown_up_lands_drives_on_and_may_come_again(string thing, string before, string up, string rests)
    {
        using var game = Player.Start("--scene", "Town");
        Ride();
        // Closed while the pup is in the air.
        game.Restart();
        Ride();
        // The pup can't get off before the end of the ride.
        game.Tap("900,110");
        // Where it lands it may go on foot.
        game.WaitForField("Town/Characters", "CharacterService.CurrentCharacter.CurrentStateID", "IDLE", seconds: 20);
        Assert.InRange(game.PlaceOfPup().Y, -0.5f, 0.5f);
        // Until the picture has caught up with it, a finger meets the ducks beside it.
        game.Run(1);
        Assert.True(game.DrivesOn());
        // The pup's first way may end beside the pool, where it still counts as a guest.
        game.DriveTo(game.PlaceOfPup() - new Vector3(0, 0, 8), () => game.StateOf(thing) == rests);
        game.WaitForState(thing, rests);
        Ride();
        game.Quit();

        void Ride()
        {
            game.BringPup(before);
            Assert.Equal(rests, game.StateOf(thing));
            game.Tap(thing);
            game.WaitForState(thing, up, seconds: 15);
            game.Run(0.9f);
            Assert.True(game.PlaceOfPup().Y > 2);
        }
    }

    [Fact]
    public void An_elephant_whose_guest_has_left_at_once_waits_for_the_next()
    {
        using var game = Player.Start("--scene", "Town");
        foreach (var pup in new[] { "DorvoInVehicle", "LirraInVehicle" })
        {
            game.BringPup("46,-84", pup);
            Assert.Equal("Dozes", game.StateOf("MeadowElephant"));
            game.Tap("MeadowElephant");
            game.WaitForState("MeadowElephant", "Pays", seconds: 40);
            game.Tell("place", "anyway", pup, "38,-84");
            game.WaitForState("MeadowElephant", "Dozes", seconds: 5);
        }
        game.Quit();
    }

    [Fact]
    public void Who_sits_in_the_elephants_pool_after_a_ride_gets_another_at_a_touch()
    {
        using var game = Player.ComeTo("46,-84");
        game.Tap("MeadowElephant");
        game.WaitForState("MeadowElephant", "Dries", seconds: 40);
        game.Run(1);
        game.Tap("MeadowElephant");
        game.WaitForState("MeadowElephant", "Sprays", seconds: 4);
        game.Run(1);
        Assert.True(game.PlaceOfPup().Y > 2);
        game.Quit();
    }

    [Fact]
    public void Who_is_fetched_away_from_the_cushion_in_the_middle_of_a_jump_drives_on()
    {
        using var game = Player.Start("--scene", "Town");
        game.BringPup("-14,-82");
        game.Tap("MeadowCushion");
        game.Run(1.8f);
        game.Tell("place", "DorvoInVehicle", "-14,0");
        game.Run(3);
        Assert.InRange(game.PlaceOfPup().Y, -0.5f, 0.5f);
        Assert.True(game.DrivesOn());
        game.Quit();
    }
}

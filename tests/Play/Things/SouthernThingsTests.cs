namespace Play;

/// <summary>The things between the houses of the south that answer a touch.</summary>
public class SouthernThingsTests
{
    [Fact]
    public void Each_southern_area_has_two_things_that_answer_a_tap_and_wait_for_the_next()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(2);
        foreach (var (thing, place, waits, then) in new[]
        {
            ("SalonSoap", "-13,-61", "Waits", "Waits"), ("GardenRabbit", "20,-61", "Left", "Right"), ("MayorsCannon", "71,-62", "Loaded", "Loaded"),
            ("CafeToaster", "93,-61", "Warm", "Warm"), ("CafeCup", "140,-61", "Bathes", "Bathes"), ("FarmNest", "73,-123", "Broods", "Broods"),
        })
        {
            game.Tell("place", "DorvoInVehicle", place);
            game.Run(2);
            Assert.Equal((thing, waits), (thing, game.StateOf(thing)));
            game.Tap(thing);
            Assert.NotEqual((thing, waits), (thing, game.StateOf(thing)));
            game.WaitForState(thing, then);
        }
        game.Quit();
    }
}

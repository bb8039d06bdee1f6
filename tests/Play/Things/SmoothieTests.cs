namespace Play;

/// <summary>A mixer with hiccups, and what comes of them.</summary>
public class SmoothieTests
{
    [Fact]
    public void Who_drives_into_a_puddle_of_juice_spins_round_and_wears_an_umbrella()
    {
        using var game = Player.Start("--scene", "Town");
        game.BringPup("132,-82");
        game.Tap("SmoothieMixer");
        game.WaitForState("SmoothieMixer", "HiccupsFirst");
        game.WaitForState("PuddleWest", "Lies");
        var puddle = game.PlaceOf("PuddleWest");
        game.Tell("place", "DorvoInVehicle", System.FormattableString.Invariant($"{puddle.X},{puddle.Z}"));
        game.WaitForField("Town/Characters", "CharacterService.CurrentCharacter.CurrentStateID", "NOT_MOVABLE");
        game.WaitToSee("DorvoInVehicle/Part");
        // It is used up, and so is the joke after a while.
        game.WaitForState("PuddleWest", "IsGone");
        game.WaitWithout("DorvoInVehicle/Part", seconds: 14);
        Assert.True(game.DrivesOn());
        game.Quit();
    }
}

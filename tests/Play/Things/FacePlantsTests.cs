using System.Numerics;

namespace Play;

/// <summary>Three muddy plants, and whose tail one of them is.</summary>
public class FacePlantsTests
{
    private const string Owner = "FacePlants/Owner";

    [Fact]
    public void All_three_are_washed_and_then_the_ears_of_whoever_owns_the_tail()
    {
        using var game = Player.StartAt("FacePlants");
        for (var round = 0; round < 2; round++)
        {
            game.Tap("FacePlants");
            game.WaitForState("FacePlants", "IsWashed");
            game.Run(2);
            foreach (var plant in (string[])["Daisy", "Bell", "Tail"])
            {
                for (var taps = 0; game.StateOf($"FacePlants/Plants/{plant}") is not ("KOState" or "IsClean"); taps++)
                {
                    Assert.True(taps < 40, $"five splashes are enough for {plant}");
                    game.Tap($"FacePlants/Plants/{plant}");
                    game.Run(0.6f);
                }
            }
            game.WaitForState(Owner, "FirstEar");
            for (var taps = 0; game.StateOf(Owner) != "ShakesOff"; taps++)
            {
                Assert.True(taps < 20, "he has only two ears");
                game.Tap(Owner);
                game.Run(0.8f);
            }
            game.WaitForState("FacePlants", "Waits");
        }
        game.Quit();
    }
    [Fact]
    public void Who_leaves_them_half_washed_drives_on_and_finds_all_three_muddy_again()
    {
        using var game = Player.StartAt("FacePlants");
        game.Tap("FacePlants");
        game.WaitForState("FacePlants", "IsWashed");
        game.Run(2);
        for (var taps = 0; game.StateOf("FacePlants/Plants/Daisy") is not ("KOState" or "IsClean"); taps++)
        {
            Assert.True(taps < 40, "five splashes are enough");
            game.Tap("FacePlants/Plants/Daisy");
            game.Run(0.6f);
        }
        // A pup that drives off leaves the plants.
        Assert.True(game.DriveTo(new Vector3(1920, 0, -26), () => game.StateOf("FacePlants") == "Waits"));

        game.Tell("place", "DinoDorvoInVehicle", "1922,-13");
        game.Run(3);
        game.Tap("FacePlants");
        game.WaitForState("FacePlants", "IsWashed");
        game.Run(2);
        Assert.All((string[])["Daisy", "Bell", "Tail"], plant => Assert.False(game.StateOf($"FacePlants/Plants/{plant}") is "KOState" or "IsClean"));
        game.Quit();
    }

    [Fact]
    public void Who_is_called_while_they_are_washed_comes_beside_them_and_not_onto_them()
    {
        using var game = Player.StartAt("FacePlants");
        game.Tap("FacePlants");
        game.WaitForState("FacePlants", "IsWashed");
        game.Run(2);
        game.Tap("Hud/Pups");
        game.WaitForScreen("CharacterTray");
        game.Run(1);
        // Tamblo, the second card of seven.
        game.Tap("276,360");
        game.WaitWithout("CharacterTray");
        game.Run(3);
        Assert.All((string[])["Daisy", "Bell", "Tail"], plant => Assert.True(Vector3.Distance(game.PlaceOf($"FacePlants/Plants/{plant}"), game.PlaceOfPup()) > 2, $"{plant} grows through the car"));
        game.Quit();
    }
}

namespace Play;

/// <summary>Three muddy plants, and whose tail one of them is.</summary>
public class FacePlantsTests
{
    private const string Owner = "FacePlants/Owner";

    [Fact]
    public void All_three_are_washed_and_then_the_ears_of_whoever_owns_the_tail()
    {
        using var game = Player.Start("--scene", "Town", "--at", "FacePlants");
        game.Run(3);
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
}

namespace Play;

public class SnailTests
{
    [Fact]
    public void A_snail_hides_when_it_is_touched_and_comes_out_again()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(4);
        game.Tap("GardenSnail");
        Assert.Equal("Hides", game.Read<string>("GardenSnail", "WorldObjectContext.CurrentMachineState.StateId"));
        game.WaitForField("GardenSnail", "WorldObjectContext.CurrentMachineState.StateId", "Looks");
        game.Quit();
    }
}

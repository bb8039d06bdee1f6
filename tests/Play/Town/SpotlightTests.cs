namespace Play;

public class SpotlightTests
{
    [Fact]
    public void What_goes_on_for_ever_keeps_no_prize_and_no_caller_waiting()
    {
        using var game = Player.Start("--at", "MoleGarden");
        game.Run(4);
        game.WaitForState("MoleHill4", "Peeps");
        game.Tap("MoleHill4");
        // The others of the bed look out in turn, and never end.
        game.Run(20);
        for (var i = 0; i < 10; i++)
        {
            Assert.False(game.Read<bool>("Cameras", "SandboxCameraService.Spotlight.IsThingAtWork"));
            game.Run(0.5f);
        }
        game.Quit();
    }
}

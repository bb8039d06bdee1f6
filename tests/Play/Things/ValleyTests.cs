namespace Play;

/// <summary>The games of the valley: each is played to its end, and left in the middle.</summary>
public class ValleyTests
{
    private const string TapButton = "TapButton(Clone)/Panel/Button";
    private const string CancelButton = "Hud/Cancel/Panel/Button";

    [Fact]
    public void Who_slings_fruit_whenever_it_is_ready_feeds_somebody_and_gets_treats()
    {
        using var game = Player.Start("--scene", "Town", "--at", "FruitSling");
        game.Run(3);
        game.Tap("FruitSling/Mint");
        game.WaitForState("FruitSling", "Feeds", seconds: 15);
        game.Run(0.7f);
        while (game.StateOf("FruitSling") == "Feeds")
        {
            game.Tap(TapButton);
            game.Run(0.9f);
        }
        Assert.InRange(game.Read<int>("StarMeter(Clone)", "HighscoreCounterUIHandler.CurrentScore"), 2, 24);
        game.WaitForState("FruitSling", "Waits", seconds: 15);
        Assert.True(game.DrivesOn());

        game.Tap("FruitSling/Mint");
        game.WaitForState("FruitSling", "Feeds", seconds: 15);
        game.Run(0.7f);
        game.Tap(TapButton);
        game.Run(0.3f);
        game.Tap(CancelButton);
        game.WaitForState("FruitSling", "Waits", seconds: 8);
        Assert.True(game.DrivesOn());
        game.Quit();
    }
}

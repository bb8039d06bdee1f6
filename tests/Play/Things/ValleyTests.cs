using System.Globalization;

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

    [Fact]
    public void Who_rides_over_biscuits_breaks_them_and_she_sits_down_in_the_jam()
    {
        using var game = Player.Start("--scene", "Town", "--at", "JamTiles");
        game.Run(3);
        for (var round = 0; round < 2; round++)
        {
            game.Tap("JamTiles/Triceratops");
            game.WaitForState("JamTiles", "IsPlayed", seconds: 20);
            if (round == 0)
            {
                // There and back, until nothing is left between.
                for (var tap = 0; game.StateOf("JamTiles") == "IsPlayed"; tap++)
                {
                    var biscuit = game.PlaceOf($"JamTiles/Field/Tile{(tap % 2 == 0 ? 13 : 20)}");
                    game.Tap(string.Create(CultureInfo.InvariantCulture, $"@{biscuit.X:0.00},{biscuit.Z:0.00}"));
                    game.Run(1.2f);
                }
                game.WaitForState("JamTiles", "SitsDown", seconds: 10);
            }
            else
            {
                game.Run(1);
                game.Tap(CancelButton);
            }
            game.WaitForState("JamTiles", "Waits", seconds: 25);
            Assert.True(game.DrivesOn());
        }
        game.Quit();
    }
}

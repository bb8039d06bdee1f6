using System;

namespace Play;

/// <summary>A longneck who gargles, and a slide for the pup that tickles him.</summary>
public class LongneckSlideTests
{
    private const string TapButton = "TapButton(Clone)/Panel/Button";

    [Fact]
    public void Who_tickles_him_slides_down_his_neck_and_is_sneezed_into_the_pool()
    {
        using var game = Player.StartAt("LongneckSlide");
        game.Tap("LongneckSlide");
        game.WaitForState("LongneckSlide", "IsTickled", seconds: 15);
        Assert.DoesNotContain("VEHICLE", game.Read<string>("AudioManager", "AudioManager.LoopingSFXs.Keys"), StringComparison.Ordinal);
        for (var taps = 0; game.StateOf("LongneckSlide") == "IsTickled"; taps++)
        {
            Assert.True(taps < 30, "he can stand five");
            if (game.Sees(TapButton))
            {
                game.Tap(TapButton);
            }
            game.Run(0.4f);
        }
        game.WaitForState("LongneckSlide", "Slides");
        Assert.True(game.PlaceOf("LongneckSlide/Lifted").Y > 8, "up on his head");
        game.WaitForState("LongneckSlide", "Pays", seconds: 20);
        // Another ride at once: whoever has just arrived touches him again.
        game.WaitForState("LongneckSlide", "Waits", seconds: 3);
        Assert.True(game.DrivesOn());

        game.Tap("LongneckSlide");
        game.WaitForState("LongneckSlide", "IsTickled", seconds: 15);
        game.Run(1);
        game.Tap("Hud/Cancel/Panel/Button");
        game.WaitForState("LongneckSlide", "Waits", seconds: 8);
        Assert.True(game.DrivesOn());
        game.Quit();
    }
}

using System;

namespace Play;

/// <summary>Small hands mend things with taps alone: given up halfway, left by closing the game, and then done.</summary>
public class SmallRepairsTests
{
    private const string Button = "TapButton(Clone)/Panel/Button", Wheel = "SpinningWheel(Clone)/Panel/Wheel/Paw";

    /// <param name="part">What shows that it is whole, and how much of it there is then.</param>
    [Theory]
    [InlineData("StreetSign", "66,-17", "Mending", Button, "Post/Pole/Hand", "Transform.LocalScale.X", 1.25f)]
    [InlineData("StationClock", "134,-114", "Winds", Wheel, "Otter/Beard/Chin/Trail", "Transform.LocalScale.Z", 2)]
    [InlineData("FallenLamp", "-22,-8", "Lifts", Wheel, "Lamp/Ring", "Transform.Position.Y", 2.7f)]
    [InlineData("BirdHouses", "7,4", "Lifts", Wheel, "Top", "Transform.Position.Y", 4.5f)]
    [InlineData("BearRescue", "80,66", "Lifts", Wheel, "Bears", "Transform.Position.Y", 4.9f)]
    [InlineData("MillWheel", "60,26", "Turns", Button, "FlyOtter", "Transform.Position.Y", 7)]
    [InlineData("TreatTree", "62,70", "IsShot", "TreatTree/Tree", "Bag", "Transform.Position.Y", 0.5f)]
    public void It_is_whole_after_some_taps_and_waits_again_later(string thing, string from, string works, string control, string part, string member, float whole)
    {
        using var game = Player.Start("--scene", "Town");
        Begin();
        var broken = game.Read<float>($"{thing}/{part}", member);
        Assert.True(MathF.Abs(whole - broken) > 1, $"{broken}");
        Work(3);
        game.Tap("Hud/Cancel");
        game.WaitForState(thing, "Waits", seconds: 5);
        game.Run(1);

        Begin();
        Work(2);
        game.Restart();

        Begin();
        Assert.InRange(game.Read<float>($"{thing}/{part}", member), broken - 0.1f, broken + 0.1f);
        Work(40);
        game.Run(1.3f);
        Assert.InRange(game.Read<float>($"{thing}/{part}", member), whole - 0.4f, whole + 0.4f);
        game.WaitForState(thing, "Rests", seconds: 14);
        Assert.True(game.DrivesOn());
        game.WaitForState(thing, "Waits", seconds: 32);
        game.Quit();

        void Begin()
        {
            game.BringPup(from);
            game.Tap(thing);
            game.WaitForState(thing, works, seconds: 15);
            game.WaitToSee(control);
            game.Run(0.8f);
        }

        void Work(int taps)
        {
            for (; taps > 0 && game.StateOf(thing) == works; taps--)
            {
                game.Tap(control);
                game.Run(0.4f);
            }
        }
    }
}

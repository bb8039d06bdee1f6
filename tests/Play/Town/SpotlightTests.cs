using System;

namespace Play;

public class SpotlightTests
{
    [Theory]
    [InlineData("HillGranny", "DorvoInVehicle")]
    [InlineData("CastleSite", "DorvoOnFoot")]
    public void Who_comes_to_see_something_shows_us_its_face(string thing, string pup)
    {
        using var game = Player.Start("--at", thing == "CastleSite" ? "DizzyTurtle" : thing);
        game.Run(3);
        game.Tap(thing);
        game.Run(4);
        // The camera looks north.
        Assert.InRange(game.Read<float>(pup, "Transform.Forward.Z"), -0.95f, -0.4f);
        // So it does when it stands there already, and looks away.
        game.Tell("place", pup, FormattableString.Invariant($"{game.PlaceOfPup().X},{game.PlaceOfPup().Z}"), "0");
        game.Tap(thing);
        game.Run(2);
        Assert.InRange(game.Read<float>(pup, "Transform.Forward.Z"), -0.95f, -0.4f);
        game.Quit();
    }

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

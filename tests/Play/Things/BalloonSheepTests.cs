namespace Play;

public class BalloonSheepTests
{
    [Fact]
    public void A_sheep_without_balloons_whizzes_off_and_comes_back_for_whoever_returns()
    {
        using var game = Player.StartAt("BalloonSheep");
        Pop("Left", "Hangs2");
        // The pup may drive on at any time, and the sheep waits.
        Assert.True(game.DrivesOn());
        ComeBack();
        Pop("Middle", "Hangs1");
        Pop("Right", "Whizzes");
        game.WaitForState("BalloonSheep", "Hangs3", 15);
        game.WaitForState("BalloonSheep/Lift/Balloons/Middle", "Hovers");
        Assert.Equal(2.2f, Height(), 0.1f);
        ComeBack();
        Pop("Middle", "Hangs2");
        Assert.Equal(1.5f, Height(), 0.1f);
        // The sheep hangs there for as long as one likes. A prize or a caller doesn't wait for that.
        game.WaitForField("Cameras", "SandboxCameraService.Spotlight.IsThingAtWork", false, seconds: 8);
        Assert.Equal("Hangs2", game.StateOf("BalloonSheep"));
        game.Quit();

        // To where no button lies before the balloons.
        void ComeBack()
        {
            game.Tell("place", "DorvoInVehicle", "138.4,-146");
            game.Run(3);
        }

        float Height() => game.PlaceOf("BalloonSheep/Lift", "Transform.LocalPosition").Y;

        void Pop(string balloon, string next)
        {
            game.Tap($"BalloonSheep/Lift/Balloons/{balloon}");
            game.WaitForState("BalloonSheep", next);
            game.Run(1.5f);
        }
    }

    [Fact]
    public void Who_points_at_the_sheep_herself_spins_her_round_and_keeps_all_balloons()
    {
        using var game = Player.StartAt("BalloonSheep");
        string Turn() => game.Read<string>("BalloonSheep/Lift/Looks/Sheep", "Transform.LocalRotation");
        var before = Turn();
        game.Tap("BalloonSheep/Lift/Looks");
        for (var i = 0; i < 20 && Turn() == before; i++)
        {
            game.Run(0.1f);
        }
        Assert.NotEqual(before, Turn());
        game.Run(2);
        Assert.Equal("Hangs3", game.StateOf("BalloonSheep"));
        // Two balls for one balloon.
        game.Tap("BalloonSheep/Lift/Balloons/Left");
        game.WaitForField("DorvoInVehicle", "Character.CurrentStateID", "SHOOTING");
        game.WaitForField("DorvoInVehicle", "Character.CharacterContext.CurrentCharacterState.CanLaunchNewProjectile", true);
        Assert.True(game.IsActive("Goggles"));
        game.Tap("BalloonSheep/Lift/Balloons/Left");
        game.Run(3);
        Assert.Equal("Hangs2", game.StateOf("BalloonSheep"));
        game.Quit();
    }

    [Fact]
    public void She_doesnt_hang_before_whoever_drives_by_on_the_road()
    {
        using var game = Player.ComeTo("138.4,-124");
        game.Run(2);
        Assert.True(game.Sees("DorvoInVehicle") && !game.Sees("BalloonSheep/Lift/Looks"));
        game.Quit();
    }
}

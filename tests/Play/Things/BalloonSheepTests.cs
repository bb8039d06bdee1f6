using System.Numerics;

namespace Play;

public class BalloonSheepTests
{
    [Fact]
    public void A_sheep_without_balloons_whizzes_off_and_comes_back_for_whoever_returns()
    {
        using var game = Player.Start("--at", "BalloonSheep");
        game.Run(3);
        Pop("Left", "Hangs2");
        // One may drive on at any time, and it waits.
        Assert.True(game.DrivesOn());
        Pop("Middle", "Hangs1");
        Pop("Right", "Whizzes");
        game.WaitForState("BalloonSheep", "Hangs3", 15);
        game.WaitForState("BalloonSheep/Lift/Balloons/Middle", "Hovers");
        Pop("Middle", "Hangs2");
        game.Quit();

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
        using var game = Player.Start("--at", "BalloonSheep");
        game.Run(3);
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
        game.Quit();
    }

    [Theory]
    [InlineData(0, -11, "Left")]
    [InlineData(-4, -9, "Right")]
    [InlineData(1, -5, "Middle")]
    public void From_wherever_one_shoots_it_is_the_balloon_under_the_finger_that_pops(float x, float z, string balloon)
    {
        using var game = Player.Start("--at", "BalloonSheep");
        game.Run(3);
        var place = game.PlaceOf("BalloonSheep") + new Vector3(x, 0, z);
        Assert.True(game.DriveTo(place, () => Vector3.Distance(place, game.PlaceOfPup()) < 2.5f));
        game.Run(2);
        game.Tap($"BalloonSheep/Lift/Balloons/{balloon}");
        game.WaitForState($"BalloonSheep/Lift/Balloons/{balloon}", "IsPopped");
        foreach (var other in (string[])["Left", "Middle", "Right"])
        {
            Assert.Equal(other == balloon ? "IsPopped" : "Hovers", game.StateOf($"BalloonSheep/Lift/Balloons/{other}"));
        }
        game.Quit();
    }
}

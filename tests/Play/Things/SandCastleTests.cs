namespace Play;

/// <summary>Buckets are brought to a castle, and somebody moves out of each.</summary>
public class SandCastleTests
{
    [Fact]
    public void Three_buckets_make_a_castle_that_still_stands_tomorrow()
    {
        using var game = Player.Start("--scene", "Town");
        game.BringPup("115.8,2");
        foreach (var (bucket, from) in new[] { ("BucketSquare", "115.8,2"), ("BucketPlus", "125,-5.5"), ("BucketCircle", "111,-13.6") })
        {
            game.Tell("place", "DorvoInVehicle", from);
            game.Run(3);
            game.Tap(bucket);
            game.WaitForState(bucket, "Carried");
            game.Run(1);
            game.Tell("place", "DorvoInVehicle", "118.2,8.2");
            game.WaitForState(bucket, "IsUsed", seconds: 12);
        }
        game.WaitForState("CastleSite", "IsWhole", seconds: 20);
        Assert.True(game.Sees("CastleSite/Crabs/Two"));

        game.Restart();
        game.BringPup("118.2,6");
        Assert.Equal("IsWhole", game.StateOf("CastleSite"));
        game.Quit();
    }
}

using System.Linq;

namespace Play;

/// <summary>The things before the pet salon.</summary>
public class SalonTests
{
    [Fact]
    public void A_sheep_is_dried_until_it_is_round_and_then_until_it_has_no_wool()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(2);
        game.Tell("place", "DorvoInVehicle", "-9,-61.5");
        game.Run(4);
        Start(game);
        Run(game, 4);
        Assert.True(game.Read<float>("SheepSalon", "FerrisWheelFixableGameplayBehaviour.CurrentCurveValue") > 0.3f, "the wheel turns");
        // The cross brings the pup out of the wheel, and the sheep is wet again.
        game.Tap("80,645");
        game.WaitForState("SheepSalon", "Drips", seconds: 2);
        Assert.Equal(0, game.Read<float>("SheepSalon", "FerrisWheelFixableGameplayBehaviour.CurrentCurveValue"));
        game.Run(2);
        Assert.InRange(game.PlaceOfPup().Y, -0.1f, 0.1f);

        Start(game);
        Run(game, 4);
        game.Restart();
        game.Run(4);
        Assert.Equal("Drips", game.StateOf("SheepSalon"));

        Start(game);
        var head = HeadOf(game);
        foreach (var (next, height) in new[] { ("Puffs", 0.2f), ("Trembles", 0.8f) })
        {
            RunUntil(game, next);
            Assert.True(HeadOf(game) > head + height, "it grows");
            if (next == "Puffs")
            {
                game.WaitForState("SheepSalon", "Runs");
                game.Run(0.6f);
            }
        }
        game.WaitForState("SheepSalon", "Rains");
        Assert.True(game.PlaceOf("SheepSalon/Cloud").Y > 3, "its wool is a cloud");
        game.WaitForState("SheepSalon", "Drips");
        // From the beginning.
        Start(game);
        RunUntil(game, "Puffs");
        game.Quit();
    }

    [Fact]
    public void Who_taps_slowly_dries_the_sheep_as_well()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(2);
        game.Tell("place", "DorvoInVehicle", "-9,-61.5");
        game.Run(4);
        Start(game);
        for (var i = 0; i < 40 && game.StateOf("SheepSalon") is "Runs" or "Puffs"; i++)
        {
            Run(game, 1, pause: 1.9f);
        }
        game.WaitForState("SheepSalon", "Rains");
        game.Quit();
    }

    [Fact]
    public void A_giraffe_grows_with_each_touch_until_a_cloud_tickles_it_or_it_is_tired()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(2);
        game.Tell("place", "DorvoInVehicle", "13,-62");
        game.Run(5);
        game.Tap("SalonGiraffe/Box");
        for (var pieces = 1; pieces <= 6; pieces++)
        {
            game.WaitForState("SalonGiraffe", "Grows" + pieces);
            game.Run(0.6f);
            var heads = Enumerable.Range(2, 6).Where(i => game.IsActive($"EndSegmentVisual#{i}")).ToArray();
            // Besides the one that looked out of the box.
            Assert.Equal((pieces, 1), (pieces, heads.Length));
            // However long it gets, one sees its face.
            Assert.True(game.Sees($"EndSegmentVisual#{heads[0]}"), $"the head on {pieces} pieces");
            game.Tap("SalonGiraffe/Box");
        }
        game.WaitForState("SalonGiraffe", "Sneezes");
        game.WaitForState("SalonGiraffe", "LooksOut");
        Assert.False(game.Exists("NeckPiece(Clone)"));

        // The pup has come to the box, and may stand where the finger would touch it.
        game.BringPup("13,-62");
        game.Tap("SalonGiraffe/Box");
        game.WaitForState("SalonGiraffe", "Grows1");
        game.Run(0.6f);
        game.Tap("SalonGiraffe/Box");
        game.WaitForState("SalonGiraffe", "Grows2");
        game.WaitForState("SalonGiraffe", "Shrinks", seconds: 12);
        game.WaitForState("SalonGiraffe", "LooksOut");
        game.Quit();
    }

    private static float HeadOf(Player game) => game.PlaceOf("SheepSalon/Place/Sheep/Grow/SheepHeadUp/Head").Y;

    private static void Start(Player game)
    {
        game.Tap("SheepSalon");
        game.WaitForState("SheepSalon", "Runs");
        game.Run(0.6f);
    }

    private static void RunUntil(Player game, string next)
    {
        for (var i = 0; i < 40 && game.StateOf("SheepSalon") == "Runs"; i++)
        {
            Run(game, 1);
        }
        Assert.Equal(next, game.StateOf("SheepSalon"));
    }

    private static void Run(Player game, int steps, float pause = 0.3f)
    {
        for (var i = 0; i < steps; i++)
        {
            game.Tap("1100,160");
            game.Run(pause);
        }
    }
}

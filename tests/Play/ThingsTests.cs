using System.Numerics;

namespace Play;

/// <summary>The things of the town that answer a touch: each to its end, given up halfway, and with the game closed in between.</summary>
public class ThingsTests
{
    private const string State = "WorldObjectContext.CurrentMachineState.StateId";

    [Fact]
    public void A_pup_hops_on_the_pump_until_a_duck_dances_on_the_water()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(4);
        var start = game.PlaceOf("SquarePump/Looks").Y;
        game.Tap("SquarePump");
        // It gives way under the finger.
        Assert.NotEqual("(1, 1, 1)", game.Read<string>("SquarePump/Looks", "Transform.LocalScale"));
        game.WaitForField("SquarePump", State, "Pumps");
        Push(game, 3);
        var water = game.PlaceOf("SquarePump/Water").Y;
        Assert.True(water > start + 0.4f, "the basin fills");

        // The cross brings the pup back on the ground, and the pump begins anew.
        game.Tap("80,645");
        game.WaitForField("SquarePump", State, "Waits", seconds: 2);
        game.Run(2);
        Assert.InRange(game.PlaceOf("DorvoInVehicle").Y, -0.1f, 0.1f);

        game.Tap("SquarePump");
        game.WaitForField("SquarePump", State, "Pumps");
        Push(game, 2);
        game.Restart();
        game.Run(4);
        Assert.Equal("Waits", game.Read<string>("SquarePump", State));

        game.Tap("SquarePump");
        game.WaitForField("SquarePump", State, "Pumps");
        Push(game, 6);
        game.WaitForField("SquarePump", State, "Plays");
        game.Run(0.5f);
        Assert.True(game.PlaceOf("SquarePump/Duck").Y > 2, "the duck is on top");
        var pup = game.PlaceOf("DorvoInVehicle");
        game.Tap("300,150");
        game.Run(3);
        Assert.True(Vector3.Distance(pup, game.PlaceOf("DorvoInVehicle")) > 2, "the pup goes its own ways again");
        game.WaitForField("SquarePump", State, "Waits");
        game.Quit();
    }

    private static void Push(Player game, int times)
    {
        game.Run(1);
        for (var i = 0; i < times; i++)
        {
            game.Tap("1130,130");
            game.Run(0.3f);
        }
    }
}

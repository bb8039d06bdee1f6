namespace Play;

/// <summary>An animal sits in the giant horn and is squeezed out, bit by bit.</summary>
public class HornTests
{
    private const string Horn = "MeadowHorn";

    [Fact]
    public void Who_squeezes_fast_enough_blows_somebody_out_who_then_climbs_in_again()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(4);
        game.Tell("place", "DorvoInVehicle", "-4.7,-17.5");
        game.Run(2);
        Begin(game);
        var inside = game.PlaceOf(Horn + "/Body/Stuck").Z;
        Squeeze(game, 3);
        var halfway = game.PlaceOf(Horn + "/Body/Stuck").Z;
        Assert.True(halfway < inside - 0.1f, "it comes out");
        game.Run(4);
        Assert.True(game.PlaceOf(Horn + "/Body/Stuck").Z > halfway + 0.05f, "it slips back");

        // Other parts that lie about stay where they are while the pup works.
        game.Tap("MeadowHydrantPart");
        game.Run(1);
        Assert.Equal("INTERACTION", game.Read<string>("DorvoInVehicle", "Character.CurrentStateID"));
        game.Tap("Hud/Cancel");
        game.WaitForState(Horn, "Waits", seconds: 3);
        game.Run(2);

        Begin(game);
        for (var i = 0; i < 20 && game.StateOf(Horn) == "Blows"; i++)
        {
            Squeeze(game, 1);
        }
        game.WaitForState(Horn, "Rests", seconds: 10);
        game.WaitToSee("Hud/Pause/Panel/Button");
        game.WaitForState(Horn, "Waits", seconds: 6);
        game.Quit();
    }

    private static void Begin(Player game)
    {
        game.Tap(Horn);
        game.WaitForState(Horn, "Blows", seconds: 10);
        game.WaitToSee("TapButton(Clone)/Panel/Button");
        game.Run(1);
    }

    private static void Squeeze(Player game, int times)
    {
        for (var i = 0; i < times; i++)
        {
            game.Tap("TapButton(Clone)/Panel/Button");
            game.Run(0.25f);
        }
    }
}

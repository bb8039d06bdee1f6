namespace Play;

/// <summary>What is played with on the beach and on the hill: each to its end, given up halfway, and with the game closed in between.</summary>
public class ShoreThingsTests
{
    private const string State = "WorldObjectContext.CurrentMachineState.StateId";

    [Fact]
    public void A_pelican_swallows_what_lies_round_it_and_burps_it_all_out_again()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(2);
        game.Tell("place", "DorvoInVehicle", "132.5,-1");
        game.Run(5);
        var pup = game.PlaceOfPup();
        foreach (var snack in new[] { "PelicanMelon", "PelicanBoot", "PelicanFish" })
        {
            game.Tap(snack);
            game.WaitForField(snack, State, "Inside", seconds: 2);
        }
        Assert.Equal(pup, game.PlaceOfPup());

        // It keeps what it has.
        game.Restart();
        game.Run(5);
        Assert.Equal(("Inside", "Lies"), (game.Read<string>("PelicanMelon", State), game.Read<string>("PelicanBall", State)));
        game.Tap("Pelican");
        game.WaitForField("Pelican", State, "Claps", seconds: 1);
        game.Tap("PelicanTrumpet");
        game.WaitForField("PelicanTrumpet", State, "Inside", seconds: 2);
        game.Tap("PelicanBall");
        game.WaitForField("Pelican", State, "Burps", seconds: 6);
        game.WaitForField("Pelican", State, "Hiccups", seconds: 8);
        foreach (var snack in new[] { "PelicanMelon", "PelicanBoot", "PelicanFish", "PelicanTrumpet", "PelicanBall" })
        {
            game.WaitForField(snack, State, "Lies", seconds: 2);
        }
        game.WaitForField("Pelican", State, "Begs", seconds: 5);

        game.Restart();
        game.Run(5);
        Assert.Equal(("Lies", "Lies"), (game.Read<string>("PelicanMelon", State), game.Read<string>("PelicanBall", State)));
        game.Quit();
    }
}

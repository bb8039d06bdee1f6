namespace Play;

/// <summary>The people of the town: who comes in is greeted, and whoever is touched has a joke.</summary>
public class NeighbourTests
{
    private const string State = "WorldObjectContext.CurrentMachineState.StateId";

    [Fact]
    public void Kestan_speaks_first_when_somebody_comes_into_the_town()
    {
        using var game = Player.Start();
        Towns.Enter(game);
        game.WaitForField("VoiceoverManager", "VoiceoverManager.IsPlaying", true, seconds: 2);
        game.Quit();
    }

    [Fact]
    public void Whoever_lives_here_waves_to_a_pup_that_comes_and_is_good_for_a_joke()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(2);
        foreach (var (who, place, jokes, then) in new[]
        {
            ("SquareKestan", "-1,-2", "Jokes", "Stands"), ("StreetBaker", "45,1", "Jokes", "Stands"), ("MeadowChildren", "41,-25", "Freeze", "Run"), ("BeachBather", "108,5", "Jokes", "Stands"),
            ("SalonMirel", "-11,-57", "Jokes", "Stands"), ("TownMayor", "59,-58", "Jokes", "Stands"), ("CafeQuillan", "119,-58", "Jokes", "Stands"), ("FarmerXelto", "43,-122", "Jokes", "Stands"),
        })
        {
            game.Tell("place", "DorvoInVehicle", place);
            if (jokes == "Jokes")
            {
                game.WaitForField(who, State, "Waves");
            }
            // The camera comes along.
            game.Run(2);
            game.Tap(who);
            Assert.Equal((who, jokes), (who, game.Read<string>(who, State)));
            game.WaitForField(who, State, then);
        }
        game.Quit();
    }
}

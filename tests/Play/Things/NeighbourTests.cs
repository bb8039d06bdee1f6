using System.Linq;

namespace Play;

/// <summary>The people of the town greet a pup that comes, and each has a joke for a touch.</summary>
public class NeighbourTests
{
    [Fact]
    public void On_the_title_page_a_pup_hops_when_it_is_touched()
    {
        using var game = Player.Start();
        game.WaitForObject("Splash");
        game.Tap("Splash");
        game.WaitForScreen("LandingPage");
        game.Run(1);
        game.Tap("Stage/Dorvo");
        Assert.True(game.Read<bool>("Stage/Dorvo", "TimelinePlayer.IsPlaying"));
        game.Quit();
    }

    [Fact]
    public void Kestan_speaks_first_when_somebody_comes_into_the_town()
    {
        using var game = Player.Start();
        Towns.Enter(game);
        // He also lets whoever calls out the title finish.
        game.WaitForField("VoiceoverManager", "VoiceoverManager._currentVoiceover.Resource.ResourceName", "ZONE_INTRO_SPIREHOLD", seconds: 2);
        game.WaitForState("KestanCalls/Kestan", "Stands");
        game.Tap("KestanCalls/Kestan");
        Assert.Equal("Jokes", game.StateOf("KestanCalls/Kestan"));
        game.Quit();
    }

    [Fact]
    public void Whoever_lives_here_waves_to_a_pup_that_comes_and_is_good_for_a_joke()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(2);
        foreach (var (who, place, jokes, then) in new[]
        {
            // Residents who may soon call for help come first.
            ("StreetXelto", "73,-13", "Jokes", "Stands"), ("SalonMirel", "-11,-57", "Jokes", "Stands"), ("TownMayor", "59,-58", "Jokes", "Stands"), ("CafeQuillan", "119,-58", "Jokes", "Stands"),
            ("StreetBaker", "47.4,0.4", "Jokes", "Stands"), ("MeadowChildren", "41,-25", "Freeze", "Run"),
            ("FarmerHolvo", "43,-122", "Jokes", "Stands"), ("HillGranny", "41,56", "Jokes", "Stands"), ("HarborFisher", "28.4,17", "Jokes", "Stands"),
        })
        {
            game.Tell("place", "DorvoInVehicle", place);
            if (jokes == "Jokes")
            {
                game.WaitForState(who, "Waves");
            }
            // The camera comes along.
            game.Run(2);
            game.Tap(who);
            Assert.Equal((who, jokes), (who, game.StateOf(who)));
            game.WaitForState(who, then);
        }
        game.Quit();
    }

    [Fact]
    public void Who_lives_in_the_sea_leaps_where_a_finger_touches_it_and_not_out_of_the_ground()
    {
        using var game = Player.ComeTo("-21,5");
        // Somebody may be leaping unasked.
        WaitUntilCalm(game);
        game.Tap("700,120");
        Assert.Equal(0, Leaping(game));
        game.Tap("200,440");
        Assert.Equal(1, Leaping(game));
        WaitUntilCalm(game);
        game.Quit();
    }

    private static int Leaping(Player game) => new[] { "Fish", "Duck", "Whale", "Frog" }.Count(name => game.Read<bool>("SeaFolk/" + name, "TimelinePlayer.IsPlaying"));

    private static void WaitUntilCalm(Player game)
    {
        for (var i = 0; i < 20 && Leaping(game) > 0; i++)
        {
            game.Run(0.2f);
        }
    }
}

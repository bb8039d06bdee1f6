using System.Linq;

namespace Play;

/// <summary>Muddy whales, and a pup with a water cannon.</summary>
public class WhaleTests
{
    private const string Whales = "GRIQMinigameContext.TotalWhalesToWash";
    private const string BathState = "GRIQGameplayContext.CurrentMachineState.StateId";

    // The spots of a whale that can be muddy.
    private static readonly string[] s_spots = [.. "SML".SelectMany(static size => Enumerable.Range(1, 5).Select(number => $"{size}{number}"))];

    [Fact]
    public void A_whale_on_the_beach_leads_to_her_family_who_are_washed_by_touch()
    {
        using var game = Player.Start("--scene", "Town", "--at", "WhalePhotographer");
        game.Run(4);
        game.Tap("WhalePhotographer");
        game.WaitForState("WhalePhotographer", "Asks");
        game.Run(5);
        game.Tap("WhalePhotographer/Sign");
        game.Begin("WhaleBath", "WhalesCard");

        game.WaitForField("WhaleBath/Bath", BathState, "WASH_GAMEPLAY");
        Wash(game);
        // If nothing is touched any more, the whales wash themselves.
        Assert.InRange(game.Win("WhaleBath", 130, static () => { }), 5, 120);

        game.EatAtHome();
        Assert.Equal("TAMBLO", game.Read<string>("Town/Characters", "CharacterService.CurrentCharacter.CharacterName"));
        game.Quit();
    }

    [Fact]
    public void Whoever_washes_quickly_gets_one_more_whale_and_whoever_does_nothing_gets_help()
    {
        using var game = Player.Start("--scene", "WhaleBath");
        game.Begin("WhaleBath", "WhalesCard");
        var whales = game.Read<int>("WhaleBath/Game", Whales);
        Assert.InRange(game.Win("WhaleBath", 120, () => Wash(game)), 1, 100);
        Assert.Equal(whales + 1, game.Read<int>("WhaleBath/Game", Whales));
        // The whales who come to thank him splash, and he shakes it off.
        game.WaitForField("Drips", "ParticleEmitter.IsEmitting", true);
        game.WaitForField("Drips", "ParticleEmitter.IsEmitting", false);

        game.PlayScene("WhaleBath");
        game.Begin("WhaleBath", "WhalesCard");
        whales = game.Read<int>("WhaleBath/Game", Whales);
        Assert.InRange(game.Win("WhaleBath", 130, static () => { }), 30, 125);
        Assert.Equal(whales, game.Read<int>("WhaleBath/Game", Whales));
        game.Quit();
    }

    [Fact]
    public void A_whale_keeps_her_patience_with_a_slow_finger_in_later_rounds_too()
    {
        using var game = Player.Start("--scene", "WhaleBath");
        game.RestartHere(() => game.ChangeSaved(static numbers => numbers["GRIQCount"] = 5));
        game.Begin("WhaleBath", "WhalesCard");
        game.WaitForField("WhaleBath/Bath", BathState, "WASH_GAMEPLAY");
        while (game.Read<string>("WhaleBath/Bath", BathState) == "WASH_GAMEPLAY")
        {
            Wash(game, 0.6f, rest: 3);
        }
        Assert.Equal("WHALE_PAYOFF", game.Read<string>("WhaleBath/Bath", BathState));
        game.Quit();
    }

    [Fact]
    public void The_ring_round_mud_that_was_forgotten_grows_no_larger_each_time()
    {
        using var game = Player.Start("--scene", "WhaleBath");
        game.Begin("WhaleBath", "WhalesCard");
        game.WaitForField("WhaleBath/Bath", BathState, "WASH_GAMEPLAY");
        game.WaitForObject("Hint/Grows", seconds: 12);
        game.Run(1);
        Wash(game);
        game.WaitWithout("Hint/Grows");
        Assert.Equal(1, game.Read<float>("WhaleBath/Hint", "Transform.LocalScale.X"), 0.01f);
        game.Quit();
    }

    // Holds the finger on all mud that there is.
    private static void Wash(Player game, float seconds = 1.5f, float rest = 0)
    {
        foreach (var spot in s_spots.Select(static name => $"Spots/{name}").Where(spot => game.Exists(spot) && game.Sees($"{spot}/Shrinks")))
        {
            game.Drag($"{spot}/Touched", $"{spot}/Touched", seconds);
            game.Run(rest);
        }
    }
}

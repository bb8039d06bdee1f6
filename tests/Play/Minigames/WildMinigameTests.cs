using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;

namespace Play;

/// <summary>Random touches with all fingers, in all minigames: the game must come home from each.</summary>
public class WildMinigameTests
{
    /// <summary>MINIGAME_STEPS=2000 plays each for longer, MINIGAME_SEED=2 otherwise.</summary>
    [Theory]
    [InlineData("RiverRide")]
    [InlineData("CowRide")]
    [InlineData("HenMeadow")]
    [InlineData("WhaleBath")]
    public void Nobody_who_taps_at_random_breaks_a_minigame_or_gets_stuck_in_it(string scene)
    {
        using var game = Player.Start("--scene", scene);
        var memory = new List<float>();
        WildPlayer child = null!;
        child = new WildPlayer(game, WildPlayer.Setting("MINIGAME_SEED", 1)) { Top = 720, PlaysMinigames = true, Trick = PlayTrick };
        child.Play(WildPlayer.Setting("MINIGAME_STEPS", 50), Look);
        child.Quit();
        // The first rounds load things that stay in memory; later ones must add nothing.
        var quarter = memory.Count / 4;
        Assert.True(quarter < 5 || Usual(memory[^quarter..]) < Usual(memory[^(2 * quarter)..^quarter]) * 1.05f, $"The memory grows: {string.Join(", ", memory)}");

        static float Usual(List<float> sizes) => sizes.Order().ElementAt(sizes.Count / 2);

        void PlayTrick(Random random)
        {
            switch (random.Next(8))
            {
                case 0:
                    game.Press("Escape");
                    break;
                case 1:
                    game.Leave();
                    game.Return();
                    break;
                case 2:
                    child.TouchWithTwoFingers();
                    break;
                case 3:
                    BeginAgainIfHome();
                    break;
                default:
                    child.TouchThing();
                    break;
            }
        }

        // The game was won or left.
        void BeginAgainIfHome()
        {
            if (game.IsActive("Town"))
            {
                child.Begin("--scene", scene);
            }
        }

        void Look()
        {
            child.CheckThatNothingFailed();
            BeginAgainIfHome();
            child.CheckThatItStillDrives();
            child.Begin("--scene", scene);
            // Always at the same place: one part of the town holds more than another.
            game.Run(1);
            memory.Add(float.Parse(game.Tell("memory")[0], CultureInfo.InvariantCulture));
        }
    }
}

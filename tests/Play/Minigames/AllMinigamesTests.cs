using System.Globalization;

namespace Play;

/// <summary>Rules that every minigame keeps, however often it is played.</summary>
public class AllMinigamesTests
{
    [Theory]
    [InlineData("RiverRide", "RiverCard")]
    [InlineData("CowRide", "CowsCard")]
    [InlineData("HenMeadow", "HensCard")]
    [InlineData("WhaleBath", "WhalesCard")]
    public void A_minigame_ends_in_triumph_three_times_in_a_row_and_can_be_left_in_its_pause(string scene, string card)
    {
        using var game = Player.Start("--scene", scene);
        var ending = "";
        for (var round = 0; round < 3; round++)
        {
            game.Begin(scene, card);
            // Each time it ends in another way than the last.
            var next = game.Read<string>($"{scene}/Game", "VariedFilm._film.Asset");
            Assert.NotEqual(ending, next);
            ending = next;
            game.Win(scene, 200, static () => { });
            // Whoever goes on tapping sees the triumph all the same.
            for (var taps = 0; taps < 12; taps++)
            {
                game.Tap("640,360");
                game.Run(0.3f);
            }
            Assert.Equal("OUTRO", game.Read<string>($"{scene}/Game", "MinigameContext.CurrentMachineState.StateId"));
            game.PlayScene(scene);
        }
        game.Begin(scene, card);
        game.Press("Escape");
        game.WaitForScreen("MinigamePause");
        game.Run(1);
        game.Tap("MinigamePause/Panel/Home");
        game.WaitForObject("Town", seconds: 30);
        game.Quit();
    }

    [Theory]
    [InlineData("RiverRide", "RiverCard", "Lane/Pelko/Visual/Boat/Vehicle")]
    [InlineData("CowRide", "CowsCard", "CowRide/Ride/Lirra/Visual/Flips/Vehicle")]
    public void A_pup_that_is_touched_barks(string scene, string card, string pup)
    {
        using var game = Player.Start("--scene", scene);
        game.Begin(scene, card);
        game.Run(1.5f);
        game.Tap(pup);
        Assert.True(game.Read<bool>(pup, "SoundSource.IsPlaying"));
        game.Quit();
    }

    [Theory]
    [InlineData("RiverRide", "RiverCard")]
    [InlineData("CowRide", "CowsCard")]
    [InlineData("HenMeadow", "HensCard")]
    [InlineData("WhaleBath", "WhalesCard")]
    public void Ten_rounds_take_no_more_memory_than_the_first(string scene, string card)
    {
        using var game = Player.Start("--scene", scene);
        float first = 0, last = 0;
        for (var round = 0; round <= 10; round++)
        {
            game.Begin(scene, card);
            game.Run(3);
            last = float.Parse(game.Tell("memory")[0], CultureInfo.InvariantCulture);
            // The first one also brings the pause.
            first = round == 1 ? last : first;
            game.Press("Escape");
            game.WaitForScreen("MinigamePause");
            game.Run(1);
            game.Tap("MinigamePause/Panel/Restart");
            game.Run(0.6f);
            game.Tap("MinigamePause/Panel/Restart");
            game.Run(1);
        }
        // One scene that stays in memory would be twenty megabytes, and ten of them two hundred.
        Assert.InRange(last, 0, first + 15);
        game.Quit();
    }
}

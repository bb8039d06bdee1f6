using System;
using System.Globalization;
using System.Numerics;

namespace Play;

/// <summary>From the first picture into the town, and everything a child's fingers do on the way.</summary>
public class FlowTests
{
    private const string Pup = "Pups/DorvoInVehicle";

    // A hen that runs about in a small area.
    private const string Hen = "GardenHen/Run/Hop";

    [Fact]
    public void The_way_leads_into_the_town_where_a_pause_stops_pups_and_hens()
    {
        using var game = Player.Start();
        Towns.Enter(game);
        game.Tap("100,120");
        game.Run(0.2f);
        AssertPupStandsUntil(() =>
        {
            game.Tap("Continue");
            game.WaitWithout("PauseMenu");
        }, "Hud/Pause", "PauseMenu");

        // The back key asks whether to stop, and the large green button goes on.
        game.Tap("1100,160");
        game.Run(0.2f);
        AssertPupStandsUntil(() =>
        {
            game.Tap("Panel/Play");
            game.WaitWithout("QuitPrompt");
        }, "Escape", "QuitPrompt");

        // The game asks twice whether to stop, and waits for both answers.
        game.Tap("200,160");
        game.Run(0.2f);
        AssertPupStandsUntil(() =>
        {
            var place = game.PlaceOf(Pup);
            game.Tap("Panel/Stop");
            game.WaitWithout("QuitPrompt");
            game.WaitForScreen("QuitPrompt");
            game.Run(1);
            Assert.Equal(place, game.PlaceOf(Pup));
            game.Tap("Panel/Play");
            game.WaitWithout("QuitPrompt");
        }, "Escape", "QuitPrompt");

        // In the pause it goes on as well.
        game.Tap("Hud/Pause");
        game.WaitForScreen("PauseMenu");
        game.Press("Escape");
        game.WaitWithout("PauseMenu");
        game.Quit();

        void AssertPupStandsUntil(Action goOn, string way, string screen)
        {
            if (way == "Escape")
            {
                game.Press(way);
            }
            else
            {
                game.Tap(way);
            }
            game.WaitForScreen(screen);
            var (place, hen) = (game.PlaceOf(Pup), game.PlaceOf(Hen));
            game.Run(1);
            Assert.Equal((place, hen), (game.PlaceOf(Pup), game.PlaceOf(Hen)));
            goOn();
            game.Run(1);
            Assert.True(Vector3.Distance(place, game.PlaceOf(Pup)) > 0.5f);
        }
    }

    [Fact]
    public void Escape_on_the_title_page_asks_before_leaving()
    {
        using var game = Player.Start();
        game.WaitForScreen("LandingPage");
        game.Press("Escape");
        game.WaitForScreen("QuitPrompt");
        game.Tap("Panel/Play");
        game.WaitWithout("QuitPrompt");
        game.Run(1);
        Assert.False(game.HasEnded);
        game.Press("Escape");
        game.WaitForScreen("QuitPrompt");
        game.Run(0.5f);
        // The dark picture went with the first question.
        Assert.Equal(0.4f, game.Read<float>("Overlay(Clone)", "Image.Color.A"), 0.01f);
        game.Tap("Panel/Stop");
        game.Run(1);
        Assert.True(game.HasEnded);
    }

    [Fact]
    public void The_guide_to_a_permission_that_is_there_closes_by_itself()
    {
        using var game = Player.Start("--scene", "PermissionsGuide");
        game.WaitForObject("PermissionsGuide", seconds: 1);
        game.WaitWithout("PermissionsGuide", seconds: 1);
        game.WaitForField("FlowManager", "FlowManager.IsBusy", false);
        game.Quit();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Wild_fingers_never_leave_the_game_stuck(int seed)
    {
        using var game = Player.Start();
        Towns.Enter(game);
        var random = new Random(seed);
        for (var i = 0; i < 2500; i++)
        {
            if (random.Next(12) == 0)
            {
                game.Press("Escape");
            }
            else
            {
                // Near buttons more often than not, but never where one may stop playing.
                var (x, y) = random.Next(3) switch { 0 => (random.Next(1180, 1250), random.Next(620, 690)), 1 => (random.Next(580, 860), random.Next(40, 420)), _ => (random.Next(580, 1280), random.Next(720)) };
                game.Tap(string.Create(CultureInfo.InvariantCulture, $"{x},{y}"));
            }
        }
        game.LeaveMinigame();
        game.WaitForField("FlowManager", "FlowManager.IsBusy", false, seconds: 5);
        // On the way to another world nobody can touch anything for a moment.
        game.WaitForField("TouchManager", "TouchManager.IsHandlingTouches", true, seconds: 20);
        game.GoOn();
        if (game.Sees("WorldMap"))
        {
            game.Press("Escape");
            game.WaitWithout("WorldMap");
        }
        game.Run(1);
        // On a busy machine the last screen may need longer to go, and until then no other comes.
        game.WaitForField("FlowManager", "FlowManager.IsBusy", false, seconds: 5);
        // In the middle of a job the way out is the arrow.
        new WildPlayer(game, seed).ComeToRest();
        game.WaitToSee("Hud/Pause/Panel/Button");
        // The pause button may still slide in, and answers when it is there.
        game.Run(0.5f);
        game.Tap("Hud/Pause");
        game.WaitForObject("PauseMenu");
        game.Quit();
    }
}

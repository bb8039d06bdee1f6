using System;
using System.Globalization;
using System.Numerics;

namespace Play;

/// <summary>What a grown-up sets, and a child can't.</summary>
public class ParentsTests
{
    private const string Pup = "Pups/DorvoInVehicle";

    [Fact]
    public void The_right_answer_opens_the_settings_where_changes_work_at_once_and_stay()
    {
        using var game = Player.Start();
        OpenGate(game);
        Type(game, game.Read<string>("AgeGate", "AgeGate.Challenge.Answer"));
        game.WaitForScreen("SettingsPage");
        game.Tap("Row00/Music/Switch");
        Assert.True(game.Read<bool>("AudioManager", "AudioManager.IsMusicMuted"));
        game.Tap("Français");
        game.WaitForText("Pour les adultes");
        game.Tap("Header/Home");
        game.WaitWithout("SettingsPage");
        AssertPlays(game);

        game.Restart();
        OpenGate(game);
        game.WaitForText("Pour les adultes");
        Assert.True(game.Read<bool>("AudioManager", "AudioManager.IsMusicMuted"));
        game.Quit();
    }

    [Fact]
    public void Wrong_answers_and_closing_lead_back_into_the_game()
    {
        using var game = Player.Start();
        OpenGate(game);
        for (var i = 0; i < 2; i++)
        {
            var answer = game.Read<string>("AgeGate", "AgeGate.Challenge.Answer");
            // The last digit is the wrong one.
            Type(game, answer[..^1] + (char)('0' + (answer[^1] - '0' + 1) % 10));
            game.Run(1.2f);
        }
        AssertLeft();

        game.Tap("Hud/Pause");
        OpenGateFromPause(game);
        game.Tap("AgeGate/Screen/Panel/Close");
        AssertLeft();
        game.Tap("Hud/Pause");
        OpenGateFromPause(game);
        game.Press("Escape");
        AssertLeft();
        game.Quit();

        void AssertLeft()
        {
            game.WaitWithout("AgeGate");
            game.WaitWithout("PauseMenu");
            Assert.False(game.Sees("SettingsPage"));
            AssertPlays(game);
        }
    }

    [Fact]
    public void The_notice_stands_beside_the_play_button_until_it_is_confirmed()
    {
        using var game = Player.Start();
        game.WaitForScreen("LandingPage");
        Towns.ConfirmNotice(game);
        game.Restart();
        Towns.Enter(game);
        Assert.False(game.Sees("LegalPrompt"));
        game.Quit();
    }

    [Fact]
    public void Two_thousand_wild_taps_never_get_through_the_gate()
    {
        using var game = Player.Start();
        Towns.Enter(game);
        var random = new Random(3);
        var gates = 0;
        for (var i = 0; i < 2000; i++)
        {
            if (game.Sees("AgeGate"))
            {
                // Where the keys are, more often than not.
                game.Tap(random.Next(3) > 0 ? Point(random.Next(700, 1000), random.Next(100, 520)) : Point(random.Next(1280), random.Next(720)));
            }
            else if (game.Sees("PauseMenu") && game.Read<bool>("FlowManager", "FlowManager.IsBusy") == false)
            {
                gates++;
                game.Tap("Panel/Settings");
            }
            else if (game.Sees("Hud/Pause/Panel/Button"))
            {
                game.Tap("Hud/Pause");
            }
            else
            {
                game.Run(0.2f);
            }
            Assert.False(game.Sees("SettingsPage"));
        }
        Assert.True(gates > 10, $"It came to {gates} gates only.");
        game.Quit();

        static string Point(int x, int y) => string.Create(CultureInfo.InvariantCulture, $"{x},{y}");
    }

    private static void OpenGate(Player game)
    {
        Towns.Enter(game);
        game.Tap("Hud/Pause");
        OpenGateFromPause(game);
    }

    private static void OpenGateFromPause(Player game)
    {
        game.WaitForScreen("PauseMenu");
        // Buttons at the edge of a panel move until it has its size.
        game.Run(0.5f);
        game.Tap("Panel/Settings");
        game.WaitForScreen("AgeGate");
        game.Run(0.5f);
    }

    private static void Type(Player game, string digits)
    {
        foreach (var digit in digits)
        {
            game.Tap($"Keypad/Numbers/Key{digit}");
        }
    }

    private static void AssertPlays(Player game)
    {
        game.WaitForField("FlowManager", "FlowManager.IsBusy", false);
        var place = game.PlaceOf(Pup);
        game.Tap(place.X > 3 ? "200,130" : "1100,160");
        game.Run(1.5f);
        Assert.True(Vector3.Distance(place, game.PlaceOf(Pup)) > 0.5f);
    }
}

using System;
using System.Globalization;
using System.IO;
using System.Numerics;

namespace Play;

/// <summary>The settings for grown-ups, which a child can't change.</summary>
public sealed class ParentsTests : IDisposable
{
    /// <summary>Some wild taps by default; GATE_TAPS=2000 is a long run.</summary>
    private static readonly int s_taps = Number("GATE_TAPS", 300);

    private static readonly int s_seed = Number("GATE_SEED", 3);

    private readonly string _content = Directory.CreateTempSubdirectory("hound-squad-content-").FullName;

    public void Dispose() => Directory.Delete(_content, recursive: true);

    [Fact]
    public void The_right_answer_opens_the_settings_where_changes_work_at_once_and_stay()
    {
        using var game = Player.Start();
        OpenGate(game);
        Type(game, game.Read<string>("AgeGate", "AgeGate.Challenge.Answer"));
        game.WaitForScreen("SettingsPage");
        game.Tap("Row00/Music/Switch");
        game.Tap("Row00/Voices/Switch");
        game.Tap("Row00/Sounds/Switch");
        AssertSilent();
        game.Drag("640,100", "640,600", 0.2f);
        game.Run(1);
        Assert.True(game.Sees("Row03/Agreement"));
        // No button leads to a page that doesn't exist.
        Assert.False(game.Sees("Row03/Website") || game.Sees("Row03/Rate"));
        game.Tap("Français");
        game.WaitForText("Pour les adultes");
        game.Tap("Header/Home");
        game.WaitWithout("SettingsPage");
        AssertPlays(game);

        game.Restart();
        OpenGate(game);
        game.WaitForText("Pour les adultes");
        AssertSilent();
        game.Quit();

        void AssertSilent()
        {
            foreach (var (sound, isOn) in new[] { ("IsMusicMuted", true), ("IsSFXMuted", true), ("IsVOEnabled", false) })
            {
                Assert.Equal((sound, isOn), (sound, game.Read<bool>("AudioManager", "AudioManager." + sound)));
            }
        }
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
    public void Pages_outside_open_in_the_browser_and_only_behind_a_gate()
    {
        using var browser = new Browser();
        using var game = StartWithPages(browser, asksAfter: 99);
        OnlineGame.GoOnline(game);
        EnterSettings(game);
        game.Drag("640,100", "640,600", 0.2f);
        game.Run(1);

        game.Tap("Row03/Website");
        game.WaitForScreen("AgeGate");
        game.Run(0.5f);
        game.Tap("AgeGate/Screen/Panel/Close");
        game.WaitToLeave("AgeGate");
        Answer("Row03/Website");
        Assert.Equal(["https://www.houndsquad.example/"], browser.WaitForPages(1));
        Answer("Row03/Rate");
        Assert.StartsWith("https://www.houndsquad.example/rate?id=", browser.WaitForPages(2)[1], StringComparison.Ordinal);

        // The game goes on beside them.
        game.Tap("Header/Home");
        game.WaitWithout("SettingsPage");
        AssertPlays(game);
        game.Quit();

        void Answer(string button)
        {
            game.Tap(button);
            Towns.AnswerGate(game);
        }
    }

    /// <summary>Random taps by a child who got in by chance. GATE_TAPS and GATE_SEED change their number and their order.</summary>
    [Fact]
    public void Wild_taps_in_the_settings_break_nothing_and_open_no_page()
    {
        using var browser = new Browser();
        using var game = StartWithPages(browser, asksAfter: 99);
        OnlineGame.GoOnline(game);
        EnterSettings(game);
        var random = new Random(s_seed);
        for (var i = 0; i < s_taps; i++)
        {
            if (!game.Sees("SettingsPage"))
            {
                game.Run(0.5f);
                if (!game.Sees("PauseMenu"))
                {
                    game.Tap("Hud/Pause");
                }
                OpenGateFromPause(game);
                Answer(game);
            }
            else if (random.Next(8) == 0)
            {
                game.Drag(Point(640, random.Next(100, 560)), Point(640, random.Next(100, 560)), 0.2f);
            }
            else
            {
                game.Tap(Point(random.Next(140, 1280), random.Next(560)));
            }
        }
        for (var i = 0; i < 3 && game.Sees("SettingsPage"); i++)
        {
            game.Press("Escape");
            game.Run(1);
        }
        AssertPlays(game);
        game.Quit();
        Assert.Empty(browser.WaitForPages(0));
    }

    [Fact]
    public void After_a_gift_a_grown_up_may_rate_the_game_and_nobody_has_to()
    {
        using var browser = new Browser();
        using var game = StartWithPages(browser, asksAfter: 1, "--scene", "Town");
        OnlineGame.GoOnline(game);
        game.Run(3);
        GiftTests.CollectTreats(game);
        game.WaitForObject("Stage/Place/Hop/Gift", 15);
        game.Run(3);
        game.Tap("640,360");
        game.WaitForScreen("RatePrompt");
        game.Run(1);
        game.Tap("RatePrompt/Screen/Panel/Confirm");
        game.WaitForScreen("AgeGate");
        game.Run(0.5f);
        game.Tap("AgeGate/Screen/Panel/Close");
        game.WaitWithout("AgeGate");
        game.WaitWithout("RatePrompt");
        AssertPlays(game);
        game.Quit();
        Assert.Empty(browser.WaitForPages(0));
    }

    [Fact]
    public void The_notice_stands_beside_the_play_button_until_it_is_confirmed()
    {
        using var game = Player.Start();
        game.WaitForScreen("LegalPrompt");
        game.Run(0.5f);
        // The settings come and go over it, and it speaks the language that was chosen there.
        game.Tap("LandingPage/Screen/Settings");
        game.WaitForScreen("AgeGate");
        game.Run(0.5f);
        Answer(game);
        game.Tap("Français");
        game.Tap("Header/Home");
        game.WaitWithout("SettingsPage");
        game.WaitForText("ce que fait votre enfant reste");
        Towns.ConfirmNotice(game);
        game.Restart();
        Towns.Enter(game);
        Assert.False(game.Sees("LegalPrompt"));
        game.Quit();
    }

    [Fact]
    public void Wild_taps_never_get_through_the_gate()
    {
        using var game = Player.Start();
        Towns.Enter(game);
        var random = new Random(s_seed);
        var gates = 0;
        for (var i = 0; i < s_taps; i++)
        {
            if (game.Sees("AgeGate"))
            {
                // More often than not, taps where the keys are.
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
        Assert.True(gates > s_taps / 200, $"It came to {gates} gates only.");
        game.Quit();
    }

    /// <summary>A game with a website, and with a page where it can be rated, for which it asks after so many gifts.</summary>
    private Player StartWithPages(Browser browser, int asksAfter, params string[] options)
    {
        ProjectContent.CopyTo(_content);
        File.WriteAllText(Path.Combine(_content, "Configs", "Settings.json"), """{ "RodedUrl": { "DEFAULT": "https://www.houndsquad.example/" }, "ShowESRB": false }""");
        File.WriteAllText(Path.Combine(_content, "Configs", "RateThisApp.json"), $$"""{ "Url": { "DEFAULT": "https://www.houndsquad.example/rate" }, "UseAgeGate": true, "MinLoopsSession": {{asksAfter}}, "MinLoopsLifetime": {{asksAfter}} }""");
        return Player.StartAmong(browser.Folder, ["--content", _content, .. options]);
    }

    private static string Point(int x, int y) => string.Create(CultureInfo.InvariantCulture, $"{x},{y}");

    private static void EnterSettings(Player game)
    {
        OpenGate(game);
        Answer(game);
    }

    private static void Answer(Player game)
    {
        Type(game, game.Read<string>("AgeGate", "AgeGate.Challenge.Answer"));
        game.WaitForScreen("SettingsPage");
        game.Run(0.5f);
    }

    private static int Number(string variable, int usual) => int.TryParse(Environment.GetEnvironmentVariable(variable), CultureInfo.InvariantCulture, out var number) ? number : usual;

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
        game.WaitToTouch();
        // Whoever is played now.
        var place = game.PlaceOfPup();
        game.Tap(place.X > 3 ? "200,130" : "1100,160");
        game.Run(1.5f);
        Assert.True(Vector3.Distance(place, game.PlaceOfPup()) > 0.5f);
    }
}

using System;
using System.IO;

namespace Play.Advertising;

/// <summary>The game of somebody who advertises: cards that tell of another game.</summary>
public sealed class AdvertisingTests : IDisposable
{
    private readonly string _content = Directory.CreateTempSubdirectory("hound-squad-ads-").FullName;

    public void Dispose() => Directory.Delete(_content, recursive: true);

    [Fact]
    public void A_card_waits_for_a_quiet_moment_leads_out_only_past_a_grown_up_and_leaves_everything_as_it_was()
    {
        using var game = Start("""{ "Enabled": true, "ListOfAdServices": ["Cards"], "CooldownIntervals": { "0": 600 } }""", "--development");
        EnterTown(game);
        Pause(game);
        game.WaitForObject("Card(Clone)", seconds: 30);
        game.Run(0.5f);
        Assert.True(game.Read<bool>("AudioManager", "AudioManager.MusicPaused"));
        var pup = game.PlaceOfPup();
        game.Tap("Panel/More");
        game.WaitForScreen("AgeGate");
        game.Run(0.5f);
        game.Tap("AgeGate/Screen/Panel/Close");
        game.WaitForObject("Card(Clone)/Page");
        Assert.Equal(0, game.Read<int>("Card(Clone)", "Card.TimesLeft"));
        game.Tap("Panel/More");
        Towns.AnswerGate(game);
        game.WaitForObject("Card(Clone)/Page");
        Assert.Equal(1, game.Read<int>("Card(Clone)", "Card.TimesLeft"));
        Assert.Equal(pup, game.PlaceOfPup());

        game.Tap("Panel/Close");
        game.WaitWithout("Card(Clone)");
        game.Run(0.5f);
        Assert.False(game.Read<bool>("AudioManager", "AudioManager.MusicPaused"));
        new WildPlayer(game, 1).CheckThatItStillDrives();
        game.Run(20);
        Assert.False(game.Exists("Card(Clone)"));
        Assert.Contains(game.Log, static line => line.Contains("CARDS: something was shown a short while ago", StringComparison.Ordinal));
        game.Quit();
    }

    [Fact]
    public void Before_the_first_one_a_grown_up_is_told_and_asked_once()
    {
        using var game = Start("""
            {
              "Enabled": true, "ListOfAdServices": ["Cards"], "CooldownIntervals": {},
              "AdvertisementWarningEnabled": true, "WarningViewAction": "MESSAGE_BOX"
            }
            """, hasViews: true);
        PassWarning(game);
        game.WaitForScreen("AdvertisementGate");
        game.Run(0.5f);
        foreach (var digit in game.Read<string>("AdvertisementGate", "AgeGate.Challenge.Answer"))
        {
            game.Tap($"Gate/Key{digit}");
        }
        PassCard(game);

        game.Restart();
        PassWarning(game);
        PassCard(game);
        game.Quit();
    }

    [Fact]
    public void As_it_comes_nothing_shows_though_there_is_a_service_for_it()
    {
        using var game = Start(rules: null);
        EnterTown(game);
        Pause(game);
        game.Run(15);
        game.OpenGlobe();
        game.Run(10);
        Assert.False(game.Exists("Card(Clone)"));
        Assert.False(game.Exists("CARDSAdHandler"));
        game.Quit();
    }

    /// <summary>ADS_STEPS=20000 plays for more than an hour.</summary>
    [Fact]
    public void However_often_cards_come_a_child_plays_on()
    {
        using var game = Start("""{ "Enabled": true, "ListOfAdServices": ["Cards"], "CooldownIntervals": {}, "BaseTimedAdCooldown": 1 }""");
        EnterTown(game);
        Pause(game);
        WildPlayer? child = null;
        child = new WildPlayer(game, WildPlayer.Setting("ADS_SEED", 1)) { Trick = random => PlayTrick(game, random, child!) };
        child.Play(WildPlayer.Setting("ADS_STEPS", 300), () =>
        {
            child.CheckThatNothingFailed();
            child.CheckThatItStillDrives();
        });
        game.Quit();
    }

    // After each screen over the town something is due.
    private static void PlayTrick(Player game, Random random, WildPlayer child)
    {
        if (random.Next(10) > 0 || !game.Sees("Hud/Pause/Panel/Button") || game.Exists("Card(Clone)"))
        {
            child.TouchThing();
            return;
        }
        Pause(game);
    }

    private static void PassWarning(Player game)
    {
        game.WaitForObject("Splash");
        game.Tap("Splash");
        game.WaitForScreen("DialogPrompt");
        game.Run(0.5f);
        game.Press("Escape");
        game.WaitWithout("DialogPrompt");
    }

    private static void PassCard(Player game)
    {
        game.WaitForObject("Card(Clone)");
        game.Run(0.5f);
        game.Tap("Panel/Close");
        game.WaitForScreen("LandingPage");
    }

    private static void EnterTown(Player game)
    {
        game.WaitForObject("Splash");
        game.Tap("Splash");
        Towns.ConfirmNotice(game);
        Towns.EnterFromTitle(game);
    }

    // From then on the town asks for something every few seconds.
    private static void Pause(Player game)
    {
        game.Tap("Hud/Pause");
        game.WaitForScreen("PauseMenu");
        game.Run(0.5f);
        game.Tap("Continue");
        game.WaitWithout("PauseMenu");
    }

    /// <param name="rules">Null for none, as the game comes.</param>
    /// <param name="hasViews">With the screens that come before the title page.</param>
    private Player Start(string? rules, string option = "--driver", bool hasViews = false)
    {
        ProjectContent.CopyTo(_content);
        foreach (var file in Directory.EnumerateFiles(Path.Combine(ProjectContent.Folder, "..", "tests", "Play", "Advertising", "Content"), "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(_content, Path.GetRelativePath(Path.Combine(ProjectContent.Folder, "..", "tests", "Play", "Advertising", "Content"), file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
        if (rules is not null)
        {
            File.WriteAllText(Path.Combine(_content, "Configs", "AdvertisementHelper.json"), rules);
        }
        var flow = Path.Combine(_content, "XML", "Flow", "Flow.xml");
        File.WriteAllText(flow, !hasViews ? File.ReadAllText(flow) : File.ReadAllText(flow).Replace("""<action key="LEAVE_SPLASH" view="LANDING_PAGE" queue="true" />""", """
            <action key="LEAVE_SPLASH" view="ADVERTISEMENT_WARNING" queue="true" />
            <action key="GO_TO_ADVERTISEMENT_GATE" view="ADVERTISEMENT_GATE" queue="true" />
            <action key="GO_TO_MAIN_MENU" view="ADVERTISEMENT_INTRO" queue="true" />
            <view key="ADVERTISEMENT_WARNING" name="AdvertisementWarning" />
            <view key="ADVERTISEMENT_GATE" name="AdvertisementGate" />
            <view key="ADVERTISEMENT_INTRO" name="AdvertisementIntro" />
            """));
        return Player.StartOther(typeof(CardGame).Assembly.Location, "--content", _content, option);
    }
}

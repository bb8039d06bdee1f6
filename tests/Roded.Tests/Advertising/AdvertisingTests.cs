using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Advertising.Configurations;
using Roded.Advertising.Debugging;
using Roded.Advertising.Helpers;
using Roded.Advertising.Initialization;
using Roded.Advertising.Services;
using Roded.Analytics;
using Roded.Configurations;
using Roded.Ntp;
using Roded.Saving;
using static Roded.Advertising.Services.AdWrapper;

namespace Roded.Tests.Advertising;

/// <summary>A service that shows cards, under the most pushing configuration and under none.</summary>
public class AdvertisingTests : RodedTest
{
    private readonly List<string> _heard = [];

    public AdvertisingTests()
    {
        SaveManager.PrewarmInstance();
        // Built-in documents count as the server's answers.
        DataServerClient.IsOffline = true;
        DataServerClient.PrewarmInstance();
        CardHandler.Reset();
        new SceneObject("Console").AddComponent<AdvertisementConsole>();
    }

    [Fact]
    public void Without_a_configuration_nothing_shows_and_everybody_gets_an_answer()
    {
        Begin("""{ "Enabled": false }""", "");
        AdvertisementHelper.PreloadAdvertisement("Sandbox", false);
        AdvertisementHelper.ShowAdvertisement("Sandbox", 0, "", false);
        Assert.Equal(["preload False Sandbox", "failure", "result"], _heard);
        Assert.False(AdvertisementHelper.CanShowAdvertisement("Sandbox", false));
    }

    [Fact]
    public void A_card_shows_once_and_not_again_before_its_pause_is_over_and_the_log_says_why()
    {
        Begin("""{ "Enabled": true, "ListOfAdServices": ["Cards"], "CooldownIntervals": { "0": 600 } }""", """{ "Location": "Sandbox", "Id": "duck", "Enabled": true, "PaidFrequency": 1, "Type": "Interstitial" }""");
        AdvertisementHelper.PreloadAdvertisement("Sandbox", false);
        AdvertisementHelper.ShowAdvertisement("Sandbox", 0, "", false);
        // The second one waits until the first has ended.
        AdvertisementHelper.ShowAdvertisement("Sandbox", 0, "", false);
        Frames(10);
        Assert.Equal(["load duck", "show duck"], CardHandler.Calls);
        Assert.True(AdvertisementHelper.IsAdBeingDisplayed);
        CardHandler.Shown.Close();
        Frames(10);
        Assert.Equal(["preload True Sandbox", "success", "result", "failure", "result"], _heard);
        Assert.Single(CardHandler.Calls, static call => call == "show duck");
        Assert.Contains(AdvertisementConsole.Contents, static entry => entry.Log == "CARDS shows nothing at Sandbox: something was shown a short while ago");
        Assert.False(AdvertisementHelper.IsAttemptingToShowAd);
    }

    [Theory]
    [InlineData("""{ "Location": "Sandbox", "Enabled": true }""", eShowInterstitialResult.FREQUENCY_CHECK_FAILED)]
    [InlineData("""{ "Location": "Sandbox", "PaidFrequency": 1 }""", eShowInterstitialResult.NO_ADS_IN_LOCATION_ENABLED)]
    [InlineData("""{ "Location": "Sandbox", "Enabled": true, "PaidFrequency": 1, "LocationPrefix": "Night" }""", eShowInterstitialResult.LOCATION_PREFIX_UNDEFINED)]
    [InlineData("""{ "Location": "Sandbox", "Enabled": true, "PaidFrequency": 1, "RequiredKeys": { "Bridge": true } }""", eShowInterstitialResult.REQUIRED_KEY_CHECK_FAILED)]
    [InlineData("""{ "Location": "Sandbox", "Enabled": true, "PaidFrequency": 2 }""", eShowInterstitialResult.SUCCESS)]
    public void Each_rule_refuses_by_name(string entry, eShowInterstitialResult refused)
    {
        Begin("""{ "Enabled": true, "ListOfAdServices": ["Cards"], "CooldownIntervals": {} }""", entry);
        Assert.Equal(refused, AdvertisementHelper.GetAdWrapper<CardService>().CanShowInterstitial("Sandbox", "Day", 2, ignoreTimers: false));
    }

    [Fact]
    public void A_service_that_never_says_a_word_is_given_up()
    {
        Begin("""{ "Enabled": true, "ListOfAdServices": ["Cards"] }""", """{ "Location": "Sandbox", "Id": "silent", "Enabled": true, "PaidFrequency": 1 }""");
        AdvertisementHelper.PreloadAdvertisement("Sandbox", false);
        Frames(60 * 12);
        Assert.Equal(["preload False Sandbox"], _heard);
    }

    [Theory]
    [InlineData(23, false)]
    [InlineData(25, true)]
    public void Whoever_has_had_all_rewards_of_a_day_gets_others_on_the_next(int hours, bool isThere)
    {
        Begin("""{ "Enabled": true, "ListOfAdServices": ["Cards"] }""", """{ "Location": "Shop", "Id": "duck", "Enabled": true, "PaidFrequency": 1, "Type": "Reward", "MaxAdsPerDay": 3 }""");
        SaveManager.Instance.Save(AdWrapper.ADS_SHOWN_TODAY_COUNT, 3, allowICloud: true);
        SaveManager.Instance.Save(AdWrapper.FIRST_SHOWN_DAILY_AD, (float)(ValidatedTime.UtcTime.AddHours(-hours) - DateTime.UnixEpoch).TotalSeconds, allowICloud: true);
        AdvertisementHelper.PreloadAdvertisement("Shop", false);
        Frames(10);
        Assert.Equal([$"preload {isThere} Shop"], _heard);
    }

    [Fact]
    public void The_pause_grows_with_the_number_of_starts()
    {
        Begin("""{ "Enabled": true, "BaseTimedAdCooldown": 60, "CooldownIntervals": { "0": 5, "5": 90 } }""", "");
        Assert.Equal((5, 65), (AdvertisementHelper.Configuration.SecondsBetweenInterstitials, AdvertisementHelper.Configuration.TimedAdInterval));
        Assert.Equal(["DEFAULTSERVICE"], AdvertisementHelper.Configuration.AdServices);
    }

    [Theory]
    [InlineData(""" "7" """, 7, eShowInterstitialResult.SUCCESS)]
    [InlineData("7", 7, eShowInterstitialResult.SUCCESS)]
    [InlineData("8", 7, eShowInterstitialResult.REQUIRED_KEY_CHECK_FAILED)]
    [InlineData("true", 0, eShowInterstitialResult.REQUIRED_KEY_CHECK_FAILED)]
    public void What_a_place_needs_is_looked_for_in_the_saves(string wanted, int saved, eShowInterstitialResult refused)
    {
        SaveManager.Instance.Save("Treats", saved, allowICloud: true);
        Begin("""{ "Enabled": true, "ListOfAdServices": ["Cards"], "CooldownIntervals": {} }""", $$"""{ "Location": "Sandbox", "Enabled": true, "PaidFrequency": 1, "RequiredKeys": { "Treats": {{wanted}} } }""");
        Assert.Equal(refused, AdvertisementHelper.GetAdWrapper<CardService>().CanShowInterstitial("Sandbox", "", 0, ignoreTimers: false));
    }

    [Fact]
    public void A_place_with_odd_values_is_read_as_far_as_it_makes_sense()
    {
        Begin("""{ "Enabled": true }""", """
            { "Location": "Sandbox", "Id": 7, "Priority": "", "PaidFrequency": "3", "ShowCloseButton": "perhaps", "Enabled": true, "RequiredKeys": "none" }, "Map", { "Location": "Shop" }
            """);
        var rules = AdvertisementHelper.GetAdWrapper<CardService>().Configuration;
        Assert.Equal(["Sandbox", "Default", "Shop"], rules.Locations.Select(static entry => entry.Location));
        var entry = rules.Locations[0];
        Assert.Equal((null, 0, 3, true, null, "Interstitial"), (entry.Id, entry.Priority, entry.PaidFrequency, entry.ShowCloseButton, entry.RequiredKeys, entry.EntryPoint));
        rules.AddLocation(AdConfig.AdEntry.Empty with { Location = "Shop", Id = "late" });
        rules.AddLocation(AdConfig.AdEntry.Empty with { Location = "Beach" });
        Assert.Equal("Sandbox, Default, Shop, Beach", string.Join(", ", rules.Locations.Select(static place => place.Location)));
        Assert.Equal(rules.Locations[2], AdConfig.AdEntry.FromHashtable(rules.Locations[2].ToHashtable()) with { EntryPoint = "Interstitial" });
    }

    [Theory]
    [InlineData("", false)]
    [InlineData(""" "AdvertisementWarningEnabled": true, """, true)]
    [InlineData(""" "AdvertisementWarningEnabled": true, "AdvertisementWarningFrequency": 0, """, false)]
    [InlineData(""" "AdvertisementWarningEnabled": true, "AdvertisementWarningShowOnce": true, """, false)]
    public void A_grown_up_is_warned_as_often_as_the_configuration_wants(string rules, bool isWarned)
    {
        Begin($$"""{ {{rules}} "Enabled": true }""", "");
        Assert.Equal(isWarned, AdvertisementHelper.ShouldShowAdvertisementWarning());
    }

    [Fact]
    public void Who_sells_for_another_is_told_once()
    {
        AdvertisementHelper.SecondaryAdService = "POSTERS";
        Assert.Equal(("POSTERS", "CARDS"), Providers());
        Assert.Equal(("CARDS", null), Providers());

        static (string, string) Providers()
        {
            var told = AdvertisementTelemetry.GetTelemetryEvent(new("ADIMPRESSION", AdConfig.AdEntry.Empty, "CARDS", includeMediationData: true, "")).GetParameters;
            return (told["provider"], told.GetValueOrDefault("mediationService"));
        }
    }

    [Fact]
    public void What_is_for_every_third_attempt_shows_at_the_third()
    {
        Begin("""{ "Enabled": true, "ListOfAdServices": ["Cards"], "CooldownIntervals": {} }""", """{ "Location": "Sandbox", "Id": "duck", "Enabled": true, "PaidFrequency": 3, "Type": "Interstitial" }""");
        for (var attempt = 1; attempt <= 6; attempt++)
        {
            Assert.True(AdvertisementHelper.CanShowAdvertisement("Sandbox", false));
            AdvertisementHelper.PreloadAdvertisement("Sandbox", false);
            AdvertisementHelper.ShowAdvertisement("Sandbox", 0, "", false);
            Frames(10);
            Assert.Equal(attempt % 3 == 0, AdvertisementHelper.IsAdBeingDisplayed);
            if (attempt % 3 == 0)
            {
                CardHandler.Shown.Close();
                Frames(10);
            }
        }
    }

    [Fact]
    public void One_that_fails_makes_room_for_the_next_and_telemetry_hears_of_both()
    {
        var events = new Heard();
        RodedTelemetry.AddEventHandler(events);
        Begin("""{ "Enabled": true, "ListOfAdServices": ["Cards"] }""", """
            { "Location": "Sandbox", "Id": "broken", "Enabled": true, "PaidFrequency": 1, "Type": "Interstitial", "Priority": 1 },
            { "Location": "Sandbox", "Id": "odd", "Enabled": true, "PaidFrequency": 1, "Type": "Nobody knows it", "Priority": 2 },
            { "Location": "Sandbox", "Id": "duck", "Enabled": true, "PaidFrequency": 1, "Type": "Interstitial", "Priority": 3 }
            """);
        AdvertisementHelper.PreloadAdvertisement("Sandbox", false);
        Frames(10);
        Assert.Equal(["preload True Sandbox"], _heard);
        Assert.Equal(["load broken", "load duck"], CardHandler.Calls);
        Assert.Equal(["AdCacheFailed"], events.All.Where(static told => told.Name == "ADCACHEREQUEST").Select(static told => told.Parameters["error_code"]));

        AdvertisementHelper.ShowAdvertisement("Sandbox", 0, "", false);
        Frames(10);
        CardHandler.Shown.Close();
        // A second answer says nothing new.
        CardHandler.Shown.Close();
        Frames(10);
        Assert.Equal(["preload True Sandbox", "success", "result"], _heard);
        Assert.Contains("ADDISPLAYREQUEST.INTERSTITIAL.SANDBOX.CARDS", events.All.Select(static told => told.Name));
        Assert.Equal("FIRST_IMPRESSION", events.All.Last(static told => told.Name == "ADIMPRESSION").Parameters["previous_network"]);
        Assert.Equal(1, SaveManager.Instance.Load("INTERSTITIAL_WATCHED_COUNT", 0));
    }

    [Theory]
    [InlineData("WATERFALL", "CARDS, CARDS, CARDS")]
    [InlineData("cycle", "CARDS, POSTERS, CARDS")]
    public void Services_take_turns_where_the_configuration_wants_it(string priority, string shown)
    {
        Begin($$"""{ "Enabled": true, "ListOfAdServices": ["Cards", "Missing", "Posters"], "PriorityType": "{{priority}}", "CooldownIntervals": {} }""",
            """{ "Location": "Sandbox", "Id": "duck", "Enabled": true, "PaidFrequency": 1, "Type": "Interstitial" }""");
        AdWrapper.RegisterService<CardService>("POSTERS");
        Frames(2);
        List<string> served = [];
        for (var i = 0; i < 3; i++)
        {
            CardHandler.Loaded.Add("duck");
            AdvertisementHelper.ShowAdvertisement("Sandbox", 0, "", false);
            Frames(10);
            CardHandler.Shown.Close();
            Frames(10);
            served.Add(AdvertisementHelper.LastServedService);
        }
        Assert.Equal(shown, string.Join(", ", served));
    }

    [Fact]
    public void The_next_one_by_the_clock_is_due_a_while_after_the_last_was_closed()
    {
        Begin("""{ "Enabled": true, "ListOfAdServices": ["Cards"], "BaseTimedAdCooldown": 20, "CooldownIntervals": {} }""", """
            { "Location": "Sandbox", "Id": "duck", "Enabled": true, "PaidFrequency": 1, "Type": "Interstitial" },
            { "Location": "TimedAd", "Id": "hen", "Enabled": true, "PaidFrequency": 1, "Type": "Interstitial" }
            """);
        TimedAdService.TimedAdReady += location => _heard.Add("due " + location);
        Frames(60 * 30);
        Assert.Empty(_heard);
        CardHandler.Loaded.Add("duck");
        AdvertisementHelper.ShowAdvertisement("Sandbox", 0, "", false);
        Frames(10);
        CardHandler.Shown.Close();
        Frames(60 * 19);
        Assert.Equal(["success", "result"], _heard);
        Frames(60 * 2);
        Assert.Equal(["success", "result", "preload True TimedAd", "due TimedAd"], _heard);
    }

    [Fact]
    public void Who_loads_everything_anew_tries_all_and_ends_though_one_never_answers()
    {
        Begin("""{ "Enabled": true, "ListOfAdServices": ["Cards"] }""", """
            { "Location": "Sandbox", "Id": "duck", "Enabled": true, "Type": "Interstitial" }, { "Location": "Map", "Id": "duck", "Enabled": true, "Type": "Interstitial" },
            { "Location": "Sandbox", "Id": "silent", "Enabled": true, "Type": "Interstitial" }, { "Location": "Sandbox", "Id": "hen", "Enabled": true, "Type": "Interstitial" }
            """);
        AdvertisementHelper.RefreshCache();
        Assert.True(AdvertisementHelper.IsCacheRefreshing);
        Frames(60 * 7);
        Assert.Equal(["load duck", "load silent", "load hen"], CardHandler.Calls);
        Assert.False(AdvertisementHelper.IsCacheRefreshing);
    }

    [Theory]
    [InlineData(AdRewardInfo.RewardResult.None, AdRewardInfo.RewardResult.RewardFailed, "Skipped")]
    [InlineData(AdRewardInfo.RewardResult.RewardFailed, AdRewardInfo.RewardResult.RewardFailed, "Skipped")]
    [InlineData(AdRewardInfo.RewardResult.RewardSucces, AdRewardInfo.RewardResult.RewardSucces, "NotSkipped")]
    public void A_reward_is_given_to_who_has_looked_and_once(AdRewardInfo.RewardResult reported, AdRewardInfo.RewardResult told, string skipped)
    {
        var events = new Heard();
        RodedTelemetry.AddEventHandler(events);
        Begin("""{ "Enabled": true, "ListOfAdServices": ["Cards"] }""", """{ "Location": "Shop", "Id": "duck", "Enabled": true, "PaidFrequency": 1, "Type": "Reward", "CurrencyValue": 5, "CurrencyType": "Coins" }""");
        AdvertisementHelper.OnAdRewardResult += (result, _) => _heard.Add($"{result}");
        Assert.Equal((5, "Coins"), (AdvertisementHelper.GetRewardCurrencyValue("Shop"), AdvertisementHelper.GetRewardCurrencyType("Shop")));
        CardHandler.Loaded.Add("duck");
        AdvertisementHelper.ShowRewardAdvertisement("Shop", ignoreTimers: false);
        Frames(10);
        CardHandler.Shown.Close(reported);
        CardHandler.Shown.Close(reported);
        Frames(10);
        Assert.Equal([$"{told}", "success", "result"], _heard);
        Assert.Equal(skipped, events.All.Single(static heard => heard.Name == "CloseRewardedAd").Parameters["skippable_result"]);
    }

    [Theory]
    [InlineData("secret", true)]
    [InlineData("guess", false)]
    [InlineData("", false)]
    public void A_list_is_vouched_for_by_who_has_signed_it(string salt, bool isSigned)
    {
        Write("Settings/Ads.asset.json", $$"""{ "type": "AdvertisementHelperSettings", "_masterKeySalt": "{{salt}}" }""");
        WriteFrameworkSettings("Settings/Ads");
        var hash = AdKeyEncryption.SHA1HashStringForUTF8String("secret.CARDS", "duckhen");
        Write("MasterKeys/cards.json", $$"""{ "ids": ["duck", "hen"], "hash": "{{hash}}" }""");
        var key = new MasterKey("MasterKeys/cards");
        key.Load(AdvertisementHelperSettings.SaltOf("CARDS"));
        Assert.Equal((true, isSigned), (key.IsSupported, key.SecuritySignMatch()));
        Assert.False(new MasterKey("MasterKeys/posters").IsSupported);
    }

    private void Begin(string rules, string entry)
    {
        Write("Configs/AdvertisementHelper.json", rules);
        Write("Configs/Cards.json", $$"""{ "Enabled": true, "InterstitialsFirstRun": true, "AdHandlerWaitTime": 5, "Locations": [{{entry}}] }""");
        AdvertisementHelper.OnPreloadResult += (result, location) => _heard.Add($"preload {result} {location}");
        AdvertisementHelper.OnAdSuccess += () => _heard.Add("success");
        AdvertisementHelper.OnAdFailure += () => _heard.Add("failure");
        AdvertisementHelper.OnAdResult += () => _heard.Add("result");
        AdvertisementHelper.Initialize();
        AdWrapper.RegisterService<CardService>("CARDS");
        Frames(2);
    }

    private sealed class Heard : IEventHandler
    {
        public List<(string Name, Dictionary<string, string> Parameters)> All { get; } = [];

        public void OnEventLogged(string name, Dictionary<string, string> parameters, bool isWhitelisted) => All.Add((name, parameters));
    }

    public sealed class CardService : AdWrapper
    {
        public override bool IsAdsSDK() => false;

        public override void Initialize()
        {
            if (!Initialized)
            {
                base.Initialize();
                SetInitComplete();
            }
        }

        protected override void CreateInstance() => GetHandlerInstance<CardHandler>();

        protected override DynamicConfiguration GetWrapperConfiguration() => DataAsset.Create<CardConfiguration>();

        protected override bool? IsInterstitialLoaded(AdConfig.AdEntry entry) => CardHandler.Loaded.Contains(entry.Id);

        protected override bool? IsVideoAdLoaded(AdConfig.AdEntry entry) => IsInterstitialLoaded(entry);

        protected override bool? IsRewardAdLoaded(AdConfig.AdEntry entry) => IsInterstitialLoaded(entry);
    }

    public sealed class CardConfiguration : AdWrapperConfiguration
    {
        public override string Key => "Cards";
    }

    public sealed class CardHandler : AdHandler
    {
        public static List<string> Calls { get; } = [];

        public static HashSet<string> Loaded { get; } = [];

        public static CardHandler Shown { get; private set; }

        public static void Reset()
        {
            Calls.Clear();
            Loaded.Clear();
        }

        public void Close(AdRewardInfo.RewardResult result = AdRewardInfo.RewardResult.None) => AdShowSuccess(result);

        protected override void LoadInterstitialAd(string id)
        {
            Calls.Add("load " + id);
            if (id == "broken")
            {
                CacheFailed("");
            }
            else if (id != "silent")
            {
                Loaded.Add(id);
                CacheSuccess("");
            }
        }

        protected override void LoadVideoAd(string id) => LoadInterstitialAd(id);

        protected override void LoadRewardedAd(string id) => LoadInterstitialAd(id);

        protected override void CallService()
        {
            base.CallService();
            Calls.Add("show " + m_AdBeingProcessed.Id);
            Shown = this;
            Loaded.Remove(m_AdBeingProcessed.Id);
            PauseAudio();
            m_Listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayed);
        }
    }
}

using System;
using System.Collections.Generic;
using System.Linq;
using Roded.Advertising.Configurations;
using Roded.Advertising.Debugging;
using Roded.Advertising.Helpers;
using Roded.Advertising.Services;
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

        protected override DynamicConfiguration GetWrapperConfiguration() => Engine.Objects.DataAsset.Create<CardConfiguration>();

        protected override bool? IsInterstitialLoaded(AdConfig.AdEntry entry) => CardHandler.Loaded.Contains(entry.Id);

        protected override bool? IsVideoAdLoaded(AdConfig.AdEntry entry) => IsInterstitialLoaded(entry);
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

        public void Close() => AdShowSuccess(AdRewardInfo.RewardResult.None);

        protected override void LoadInterstitialAd(string id)
        {
            Calls.Add("load " + id);
            if (id != "silent")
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

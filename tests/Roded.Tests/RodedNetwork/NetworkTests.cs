/*
 * Checks the network's record of a player, its telemetry, the creatives catalogue, hub campaigns
 * and links to stores. Most tests start the service through the base class, load a JSON document
 * and look at what the configuration makes of it. Much of the state is static or saved, so a
 * phone's plugin is replaced before StartNetwork, and several tests build an object twice to see
 * what the saves carry over. Listener collects whatever the telemetry hands out.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.ABTesting;
using Roded.Analytics;
using Roded.Configurations;
using Roded.Platforms.Plugins;
using Roded.RodedNetwork;
using Roded.RodedNetwork.Apps;
using Roded.RodedNetwork.Creatives;
using Roded.RodedNetwork.Distribution;
using Roded.RodedNetwork.Extensions;
using Roded.RodedNetwork.Hub;
using Roded.RodedNetwork.Telemetry;
using Roded.Saving;
using Roded.UserData;

namespace Roded.Tests.RodedNetwork;

/// <summary>The base for the maker's other games: the record of a player's device, the catalogue, and the ways to their pages.</summary>
public sealed class NetworkTests : NetworkTest
{
    [Fact]
    public void Starts_are_counted_and_so_is_an_install_that_found_an_older_record()
    {
        // One user object counts the start and a fresh one reads the record back, so the checks
        // see what was saved and not what the first still held in memory.
        RodedNetworkTracking Begin()
        {
            new RodedNetworkUser().InitializeUserTelemetry("HSQ");
            return new RodedNetworkUser().UserTelemetry;
        }
        var record = Begin();
        Assert.Equal((1, 1, RodedNetworkTelemetry.Today, null), (record.TotalNbInstall, record.TotalNbLaunch, record.FirstTimeInstallDate, record.ReInstallDate));
        Assert.Equal(2, Begin().TotalNbLaunch);
        // Its saves are gone, the system's copy of the record isn't.
        SaveManager.Instance.Remove("RodedNetworkFirstInstall");
        record = Begin();
        // The record survived but the first-install mark didn't, so this start counts as a second
        // install. The launches simply go on: 1, 2, 3.
        Assert.Equal((2, 3, RodedNetworkTelemetry.Today), (record.TotalNbInstall, record.TotalNbLaunch, record.ReInstallDate));
        // A record that can't be parsed has to give an empty one with zero launches, not an
        // exception at start.
        SaveManager.Instance.Save("RodedNetwork", "{ broken", allowICloud: true);
        Assert.Equal(0, new RodedNetworkUser().UserTelemetry.TotalNbLaunch);
    }

    [Theory]
    [InlineData(false, 1, true, false)]
    [InlineData(false, 2, false, true)]
    // The result of an earlier run stays.
    [InlineData(true, 2, true, true)]
    public void Who_installs_the_game_again_is_no_new_player_for_a_test_of_two_ways(bool isKnown, int installs, bool isNew, bool isReinstall)
    {
        // The first instance leaves its result in the saves and the second finds it. That is why
        // two installs give a player who is both new and reinstalled in the last case, but not new
        // in the second, where nothing was saved.
        if (isKnown)
        {
            DataAsset.Create<ABTestConfiguration>().SetLocalValues();
        }
        var facts = DataAsset.Create<ABTestConfiguration>();
        facts.SetLocalValues();
        facts.SetNumberOfInstalls(installs);
        Assert.Equal((isNew, isReinstall), (facts.IsUserNew, facts.IsUserReinstall));
    }

    [Fact]
    public void Which_programs_somebody_has_is_known_here_and_told_nobody()
    {
        // The plugin must be in place before the network starts, since the list of installed games
        // is expected right after StartNetwork.
        Plugin.Replace(RodedNetworkNativeUtilities.JavaClassName, typeof(PhoneWithTwo));
        var listener = new Listener();
        RodedTelemetry.AddEventHandler(listener);
        RodedTelemetry.AddUserPropertyHandler(listener);
        StartNetwork();
        Assert.Equal("SKP", RodedNetworkService.UserTelemetry.ListOfInstalledApps);
        // "SK" is only the beginning of an installed code, so codes have to match whole.
        Assert.Equal((true, false, false), (AppFilter.IsAppInstalled("SKP"), AppFilter.IsAppInstalled("SK"), AppFilter.IsAppInstalled("TRY")));
        RodedNetworkService.User.BuildUserProperties();
        RodedNetworkService.User.LogInitEvents();
        UserActivity.CloseHub();
        DrawerUserActivity.OpenVNDrawer();
        DrawerUserActivity.CloseVNLandingPage();
        // FirstInstall is logged at once, but Launch comes behind the events that follow it here.
        // The list is complete only after some frames.
        Frames(150);
        Assert.Equal(["FirstInstall", "CloseHub", "OpenVNDrawer", "CloseLandingPage", "Launch"], listener.Events.Select(static heard => heard.Name));
        // The number of games owned may be told, their codes may not.
        Assert.Equal("1", listener.Events[2].Properties["nb_apps_owned"]);
        Assert.Equal(("false", "true"), (listener.Events[0].Properties["reinstall"], listener.Events[^1].Properties["launch_from_first_install"]));
        // Keys and values are joined and searched along with the user properties, so a code can't
        // slip through in either half.
        Assert.DoesNotContain(listener.Events.SelectMany(static heard => heard.Properties).Select(static property => property.Key + property.Value).Concat(listener.Facts), static told => told.Contains("SKP"));
        Assert.DoesNotContain("SKP", SaveManager.Instance.Load(RodedNetworkUser.TelemetrySaveKey, ""));
        // The status is kept on the device: code, day of install and state for each game, with
        // NotInstalled in place of a day for TRY.
        Assert.Equal($"SKP_{DateTime.Now:yyyy-MM-dd}_Installed;TRY_NotInstalled_NotInstalled", UserDataManager.LoadString(RodedNetworkAppInstallationStatus.SaveKey));

        // A return without a departure must not count as an absence of fifty years.
        ResumeLaunch.OnApplicationPaused(false);
        // This pair is a proper absence, but one of no length, and it brings no event either.
        ResumeLaunch.OnApplicationPaused(true);
        ResumeLaunch.OnApplicationPaused(false);
        Assert.DoesNotContain(listener.Events, static heard => heard.Name == "ResumeLaunch");
    }

    [Fact]
    public void The_catalogue_draws_by_weight_and_gives_countries_films_of_their_size()
    {
        StartNetwork();
        // France stands in both tiers. Zig comes first in the document, though not in the
        // alphabet, and wins, so the 720p in the film's name becomes 480p.
        Load<RodedNetworkCreativesConfiguration>("""
            {
              "Tiers": { "Zig": { "Resolution": "480p", "Countries": ["FR"] }, "Alp": { "Resolution": "1080p", "Countries": ["FR", "GB"] } },
              "Creatives": {
                "ZOO": { "VideoURI": [{ "URI": "ZOO_Trailer_720p.mkv" }], "IconURI": [{ "URI": "one.png", "Weight": 100 }, 7, { "URI": "three.png", "Weight": 300 }] },
                "ANT": { "ImageURI": "none", "Url": "https://ant.example" }
              }
            }
            """, country: "FR");
        Assert.Equal(["ZOO", "ANT"], RodedNetworkCreativesConfiguration.AppNames.Select(static app => app.Name));
        var app = RodedNetworkCreativesConfiguration.GetAppMetadata("ZOO");
        Assert.Equal("ZOO_Trailer_480p.mkv", app.SetWeightSelectedURI(app.VideoURIInfo));
        // The bare 7 is no entry and is left out, which leaves weights of 100 and 300: three.png
        // should come in 300 / 400 = 0.75 of the draws. With 2000 draws the spread is about 0.01,
        // so the bounds lie some five spreads away and chance hardly ever fails the test.
        var share = Enumerable.Range(0, 2000).Count(_ => app.SetWeightSelectedURI(app.IconURIInfo) == "three.png") / 2000f;
        Assert.InRange(share, 0.7f, 0.8f);
        // A text where a list belongs counts as no list at all, and an unknown game gives null.
        Assert.Null(RodedNetworkCreativesConfiguration.GetAppMetadata("ANT").ImageURI);
        Assert.Null(RodedNetworkCreativesConfiguration.GetAppMetadata("BEE"));
        Assert.Equal("https://cdn.example/prod/one.png", "one.png".BuildAssetUri());

        // Where the catalogue has sums, only files with one can come.
        var sum = new string('A', 64);
        Load<RodedNetworkCreativesConfiguration>($$"""{ "Creatives": {}, "Sums": { "one.png": "{{sum}}", "two.png": "AA" } }""");
        // The sum follows the address behind a "#". Two letters are not accepted as a sum and
        // three.png has none, so both get an empty address.
        Assert.Equal(["https://cdn.example/prod/one.png#" + sum, "", ""], new[] { "one.png", "two.png", "three.png" }.Select(UriExtensions.BuildAssetUri));
    }

    [Theory]
    [InlineData("""["CLF", "BKN", "TRY", "SKP", "DRF", "PBL"]""", "", "XX", "BKN,TRY,DRF,PBL,CLF")]
    [InlineData("""["CLF", "BKN", "TRY"]""", "", "XX", "BKN,TRY,CLF")]
    [InlineData("""["SKP", "BKN", "DRF", "TRY"]""", "\"ShowInstalledApps\": true,", "SE", "BKN,TRY,SKP")]
    [InlineData("""["SKP", "BKN", "DRF", "TRY"]""", "\"ShowInstalledApps\": true, \"ReprioritizeInstalledApps\": false,", "XX", "SKP,BKN,DRF,TRY")]
    public void A_campaign_leaves_out_what_one_has_and_what_may_not_be_shown(string apps, string options, string country, string expected)
    {
        Plugin.Replace(RodedNetworkNativeUtilities.JavaClassName, typeof(PhoneWithTwo));
        StartNetwork();
        DataServerClient.Locale.CountryCode = country;
        // Blocking takes two steps: DRF belongs to the brand Drum, and Drum may not be shown in
        // SE. With apps SKP, BKN, DRF, TRY that removes DRF, and the installed SKP moves to the
        // end: BKN, TRY, SKP.
        Write("Configs/RodedNetworkDistribution.json", """{ "APP_BRANDS": { "DRF": "Drum" }, "BRAND_BLOCKED": { "Drum": ["SE"] } }""");
        RodedNetworkDistributionUtility.LoadConfiguration();
        var campaigns = Load<RodedNetworkHubCampaignConfiguration>($$"""{ {{options}} "Campaigns": { "Hub": { "Apps": {{apps}} }, "Other": { "Apps": {{apps}} } } }""", country);
        // Only the place called Hub is kept; Other has to be dropped although its apps are the
        // same.
        Assert.Equal(expected, string.Join(',', Assert.Single(campaigns.Locations).Apps));
    }

    [Theory]
    [InlineData("resumecycle", "B,C,A,B", "C")]
    [InlineData("SessionCycle", "B,C,A,B", "A")]
    [InlineData("", "A,A,A,A", "A")]
    public void A_campaign_remembers_whose_turn_it_is(string cycle, string turns, string afterNextStart)
    {
        var document = $$"""{ "Campaigns": { "Hub": { "Apps": ["A", "B", "C"], "CycleType": "{{cycle}}" } } }""";
        var campaign = Load<RodedNetworkHubCampaignConfiguration>(document).Locations[0];
        var seen = Enumerable.Range(0, 4).Select(_ =>
        {
            // Saving moves the turn on by one, so the first game seen is B: places 1, 2, 0, 1 give
            // B, C, A, B.
            campaign.SaveAppCyclePosition();
            return campaign.GetApp();
        }).ToList();
        Assert.Equal(turns, string.Join(',', seen));
        campaign.SaveAppCyclePosition();
        // The fifth save moved the place to 2. A resume cycle finds C there after a new start,
        // while a session cycle begins with A again.
        Assert.Equal(afterNextStart, Load<RodedNetworkHubCampaignConfiguration>(document).Locations[0].GetApp());
        // One that has lost apps begins anew.
        Assert.Equal("A", Load<RodedNetworkHubCampaignConfiguration>(document.Replace(", \"B\", \"C\"", "")).Locations[0].GetApp());
    }

    [Fact]
    public void A_store_is_told_the_way_here_and_a_catalogue_leads_only_to_safe_pages()
    {
        // The "&" and "=" within the id are escaped, so x=1 stays part of the id and doesn't
        // become a parameter of its own.
        new GooglePlay().OpenProductPage("com.sisters&x=1", new() { ["utm_campaign"] = "VN_HSQ", ["utm_medium"] = "Ico", ["utm_source"] = "Drawer" });
        Assert.Throws<ArgumentNullException>(static () => new GooglePlay().OpenProductPage(null, []));
        // Only the https address may open. The others, the empty one included, are passed over
        // without an exception.
        foreach (var address in new[] { "http://plain.example", "file:///etc/passwd", "mailto:a@b.example", "calc.exe", "", "https://pebblepond.example/game" })
        {
            AppDistributor.OpenUrl(address);
        }
        Assert.Equal(["https://store.example/store/apps/details?id=com.sisters%26x%3D1&utm_campaign=VN_HSQ&utm_medium=Ico&utm_source=Drawer", "https://pebblepond.example/game"], Opened);
    }

    /// <summary>
    /// The name is cut at its last underscore: "ABC_Video" was seen, "720p.mp4" is the format.
    /// Without an underscore nothing is listed as seen and the format is Unknown.
    /// </summary>
    [Theory]
    [InlineData("ABC_Video_720p.mp4", "ABC_Video", "720p.mp4")]
    [InlineData("ABC.mp4", "", "Unknown")]
    public void A_popup_tells_what_was_seen_without_the_size_of_the_film(string name, string seen, string format)
    {
        var listener = new Listener();
        RodedTelemetry.AddEventHandler(listener);
        UserActivity.OpenInterstitial();
        UserActivity.CreativesDisplayed("ABC", name, clear: true);
        UserActivity.CloseInterstitial();
        UserActivity.OpenInterstitial();
        // Events[0] is the opening; the closing at 1 carries what was shown in between.
        var told = listener.Events[1].Properties;
        Assert.Equal((seen, format, "NoTap", "Play", "1"), (told["list_creatives_displayed"], told["creative_format"], told["list_download_tapped"], told["close_reason"], told["position_number_session"]));
        // The second opening has to start its counts from nothing.
        Assert.Equal("0", listener.Events[2].Properties["nb_icons_displayed"]);
    }

    private sealed class Listener : IEventHandler, IUserPropertyHandler
    {
        public List<(string Name, Dictionary<string, string> Properties)> Events { get; } = [];

        public List<string> Facts { get; } = [];

        /// <summary>
        /// Events without parameters get an empty table, so the searches over all properties need
        /// no null check.
        /// </summary>
        public void OnEventLogged(string eventName, Dictionary<string, string> parameters, bool isWhitelisted) => Events.Add((eventName, parameters ?? []));

        /// <summary>
        /// Key and value are kept as one text, because the tests only search for codes in it.
        /// </summary>
        public void OnUserPropertyUpdated(string key, string value) => Facts.Add(key + value);

        public void OnUserPropertyUpdated(string key, Dictionary<string, string> parameters) => Facts.Add(key + string.Join(',', parameters.Values));
    }
}

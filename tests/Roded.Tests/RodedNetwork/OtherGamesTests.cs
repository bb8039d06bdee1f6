/*
 * Checks which games the drawer and the hub button offer, in which order, and what their
 * configurations keep when a new document arrives. The constructor starts the network on a phone
 * that has SKP and loads a catalogue of six games, which the ordering tests build on. Further
 * tests cover the saved count of rounds, the start of advertising when there are no other games,
 * and the resizing of icons.
 */
using System.Collections;
using System.Linq;
using Engine.Assets;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Roded.Advertising.Helpers;
using Roded.Networking;
using Roded.Platforms.Plugins;
using Roded.RodedNetwork;
using Roded.RodedNetwork.Creatives;
using Roded.RodedNetwork.Drawer;
using Roded.RodedNetwork.HubButton;
using Roded.Saving;

namespace Roded.Tests.RodedNetwork;

/// <summary>Which of the maker's other games lie in the drawer and on the button, and in which order.</summary>
public sealed class OtherGamesTests : NetworkTest
{
    private const string Six = """["BKN", "TRY", "CLF", "SKP", "DRF", "PBL"]""";

    public OtherGamesTests()
    {
        // One of them is installed.
        Plugin.Replace(RodedNetworkNativeUtilities.JavaClassName, typeof(PhoneWithTwo));
        StartNetwork();
        // The drawer takes only games the catalogue knows, which is why NEW is missing from its
        // results.
        Load<RodedNetworkCreativesConfiguration>("""{ "Creatives": { "BKN": {}, "TRY": {}, "CLF": {}, "SKP": {}, "DRF": {}, "PBL": {} } }""");
    }

    /// <summary>
    /// From Six the installed SKP is left out and the pinned CLF goes last. A limit of 2 then
    /// leaves BKN and TRY.
    /// </summary>
    [Theory]
    [InlineData(Six, "", "BKN,TRY,DRF,PBL,CLF")]
    [InlineData("""["CLF", "TRY", "NEW", "BKN"]""", "", "TRY,BKN,CLF")]
    [InlineData(Six, "\"MaxNbIconToShow\": 2,", "BKN,TRY")]
    [InlineData("""["SKP", "BKN", "TRY"]""", "\"ShowInstalledApps\": true,", "BKN,TRY,SKP")]
    [InlineData("""["SKP", "BKN", "TRY"]""", "\"ShowInstalledApps\": true, \"ReprioritizeInstalledApps\": false,", "SKP,BKN,TRY")]
    [InlineData("""["BKN", "TRY", "DRF"]""", "\"CycleType\": \"resumecycle\",", "DRF,BKN,TRY")]
    [InlineData("""["BKN", "TRY"]""", "\"CycleType\": \"ResumeCycle\",", "BKN,TRY")]
    [InlineData("""["BKN", "TRY", "DRF"]""", "\"CycleType\": \"SessionCycle\",", "TRY,DRF,BKN")]
    public void The_drawer_holds_what_one_lacks_in_the_order_whose_turn_it_is(string apps, string options, string expected)
    {
        // A saved place of 2 makes a resume cycle begin with the third game: DRF, BKN, TRY. With
        // two games there is no such place and the order starts at BKN; a session cycle gives TRY
        // first instead.
        SaveManager.Instance.Save(CrossPromoConfiguration.Keys.APP_POSITION_SAVE_KEY, 2, allowICloud: false);
        var drawer = Load<CrossPromoConfiguration>($$"""{ {{options}} "AppDetails": {{apps}} }""");
        Assert.Equal(expected, string.Join(',', drawer.AppDetails.Keys));
    }

    [Fact]
    public void A_new_document_changes_the_rules_of_a_place_but_not_what_was_counted_there()
    {
        var drawer = Load<CrossPromoConfiguration>("""{ "Locations": { "LandingPage": { "MaxCountTrayOpenPerSession": 1 }, "Map": {} } }""");
        // One opening against a limit of 1 uses it up. The next document raises the limit to 2 and
        // the count must stay at 1, so the tray may open again.
        drawer.Locations["LandingPage"].CurrentCountTrayStartedOpen = 1;
        Assert.False(drawer.Locations["LandingPage"].TrayCanStartOpen);
        drawer.LoadFromJsonString("""{ "Locations": { "LandingPage": { "MaxCountTrayOpenPerSession": 2, "TrayOpenFrequency": 3, "TrayOrientation": "TOP" }, "Odd": 7 } }""");
        var place = drawer.Locations["LandingPage"];
        Assert.Equal((1, true, 3, CrossPromoUI.eScreenPosition.TOP), (place.CurrentCountTrayStartedOpen, place.TrayCanStartOpen, place.TrayOpenFrequency, place.TrayOrientation));
        // Map isn't in the second document but stays, and Odd is no table and is ignored.
        Assert.Equal(["LandingPage", "Map"], drawer.Locations.Keys.Order());
        // A grown-up is asked wherever nobody has said otherwise, once.
        Assert.Equal((true, true), (drawer.ShowAgeGate, drawer.SuppressExitGate));
    }

    [Theory]
    [InlineData(41, 42)]
    [InlineData(int.MaxValue - 1, 0)]
    public void Rounds_are_counted_for_ever(int before, int after)
    {
        // The count goes back to 0 where the next step would reach int.MaxValue, so it can never
        // overflow into negative numbers.
        SaveManager.Instance.Save(CrossPromoDrawer.GameLoopsCountKey, before, allowICloud: false);
        CrossPromoDrawer.GameLoopCompleted();
        Assert.Equal(after, SaveManager.Instance.Load(CrossPromoDrawer.GameLoopsCountKey, -1));
    }

    /// <summary>
    /// A code ends at the underscore, so SKP_x is the installed SKP. In a short list it moves to
    /// the end; with a limit of 3, four names are too many and it is dropped. Without reordering it
    /// keeps its place and the cut to two gives SKP, A. A negative maximum shows nothing.
    /// </summary>
    [Theory]
    [InlineData("""["SKP_x", "BKN_y", "CLF_z"]""", "", "BKN_y,CLF_z,SKP_x")]
    [InlineData("""["SKP", "A", "B", "C", "D", "E", "F"]""", "", "A,B,C,D,E,F")]
    [InlineData("""["SKP", "A", "B", "C"]""", "\"IconCountToReprioritizeInstalledApps\": 3,", "A,B,C")]
    [InlineData("""["SKP", "A", "B"]""", "\"ReprioritizeInstalledApps\": false, \"MaxNbIconToShow\": 2,", "SKP,A")]
    [InlineData("""["SKP", "A"]""", "\"MaxNbIconToShow\": -1,", "")]
    public void The_button_shows_what_one_has_last_and_only_among_few(string apps, string options, string expected)
        => Assert.Equal(expected, string.Join(',', Load<RodedNetworkHubButtonConfiguration>($$"""{ {{options}} "Apps": {{apps}} }""").Apps));

    [Fact]
    public void The_button_is_nowhere_unless_a_place_says_so()
    {
        var button = Load<RodedNetworkHubButtonConfiguration>("""{ "FetchFromServerInHours": -3 }""");
        // Minus three hours is raised to 1, so a bad document can't make the button fetch without
        // pause.
        Assert.Equal(1, button.FetchFromServerInHours);
        Assert.Equal([("InGame", false), ("MainMenu", false)], button.Locations.Select(static place => (place.Key, place.Value.EnabledForPaidUser)).Order());
        // Places in a document replace the earlier ones here, unlike in the drawer, so Sandbox
        // alone remains. "7" is read as a number, the missing delay becomes 10, and the 3 that is
        // no list gives the type Complex.
        button.LoadFromJsonString("""{ "Locations": { "Sandbox": { "EnabledForPaidUser": true, "AppCycleTimeInSecs": "7", "ButtonTypes": 3 }, "Odd": [] } }""");
        var entry = Assert.Single(button.Locations).Value;
        Assert.Equal((true, 7, 10, "Complex"), (entry.EnabledForPaidUser, entry.AppCycleTimeInSecs, entry.CycleStartDelayInSecs, Assert.Single(entry.ButtonTypes)));
        Assert.Equal(RodedNetworkHubButtonConfig.LocationEntry.Empty, RodedNetworkHubButtonConfig.LocationEntry.FromHashtable(new Hashtable()));
    }

    /// <summary>Where the maker has no others, as the game comes, advertising still begins, and nobody keeps the title page waiting.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("""{ "Creatives": {} }""")]
    public void Without_other_games_only_advertising_begins(string catalogue)
    {
        // Null leaves the game without a catalogue document; the other case has one that lists no
        // games.
        if (catalogue is not null)
        {
            Write("Configs/RodedNetworkCreatives.json", catalogue);
        }
        // The six games from the constructor would otherwise still be loaded, and the drawer would
        // have something to show.
        Load<RodedNetworkCreativesConfiguration>("""{ "Creatives": {} }""");
        Write("Configs/AdvertisementHelper.json", """{ "Enabled": true }""");
        Write("Modules/Network.asset.json", """{ "type": "RodedNetworkInitializer" }""");
        Write("Modules/Ads.asset.json", """{ "type": "AdvertisementHelperInitializer" }""");
        Write("Modules/Drawer.asset.json", """{ "type": "CrossPromoInitializer" }""");
        Write("Modules/All.asset.json", """
            { "type": "RodedNetworkCrossPromotionInitializer", "m_RodedNetworkInitializer": "Modules/Network", "m_AdvertisementHelperInitializer": "Modules/Ads", "_crossPromoInitializer": "Modules/Drawer" }
            """);
        var reachability = RodedInternetReachability.Instance;
        // The connection has to be down before Initialize, so that the first check shows
        // advertising waiting for it.
        reachability.NetworkReachability = NetworkReachability.NotReachable;
        Resources.Load<RodedNetworkCrossPromotionInitializer>("Modules/All").Initialize();
        Assert.Equal((false, false), (AdvertisementHelper.Initialized, CrossPromoDrawer.IsStarting));
        // Setting this is enough to start advertising: no frame runs before the check. The drawer
        // isn't starting and has no instance.
        reachability.NetworkReachability = NetworkReachability.ReachableViaLocalAreaNetwork;
        Assert.Equal((true, false, true), (AdvertisementHelper.Initialized, CrossPromoDrawer.IsStarting, CrossPromoDrawer.IsInstanceNull));
    }

    /// <summary>Half the nearest pixel, half a curve through all of them.</summary>
    [Fact]
    public void A_resized_icon_keeps_its_edges_and_loses_its_steps()
    {
        var icon = new Texture(4, 2);
        for (var i = 0; i < icon.Pixels.Length; i++)
        {
            // Two black columns on the left, two white ones on the right, the same in both rows.
            icon.Pixels[i] = i % 4 < 2 ? Color.Black : Color.White;
        }
        var same = new BicubicTexture2DProcessor { Size = new Vector2(4, 2) }.Process(icon);
        // In the third column the nearest pixel is 255 and the curve lies halfway up the step at
        // 127.5; half of each makes 191.
        Assert.Equal([0, 0, 191, 255, 0, 0, 191, 255], same.Pixels.Select(static pixel => (int)pixel.R));
        // A width of 9.7 is cut to 9, not rounded to 10.
        var large = BicubicTexture2DProcessor.SampleBicubic(icon, new Vector2(9.7f, 3));
        Assert.Equal((9, 3, 0, 255), (large.Width, large.Height, large.Pixels[0].R, large.Pixels[^1].R));
        // The curve must leave opacity alone, or the icon would turn translucent at its steps.
        Assert.All(large.Pixels, static pixel => Assert.Equal(255, pixel.A));
    }
}

/*
 * Prepares the surroundings shared by the tests of the maker's other games. The constructor sets
 * up saves and an offline data server, writes the settings assets and swaps the link opener for
 * one that only records. Derived tests may replace the phone's plugin, then call StartNetwork, and
 * feed configurations through Load.
 */
using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Objects;
using Roded.Configurations;
using Roded.RodedNetwork;
using Roded.Saving;
using Roded.Services;

namespace Roded.Tests.RodedNetwork;

/// <summary>A game whose maker has others. Built-in documents count as the server's answers, and no page opens.</summary>
public abstract class NetworkTest : RodedTest
{
    private const string Settings = "Initialization/RodedNetworkSettings";

    /// <summary>
    /// The opener is static, so it is kept here and put back in Dispose; later tests would
    /// otherwise write into this test's list.
    /// </summary>
    private readonly Func<Uri, bool> _opener = Links.Opener;

    protected NetworkTest()
    {
        SaveManager.PrewarmInstance();
        DataServerClient.IsOffline = true;
        DataServerClient.PrewarmInstance();
        Write("Initialization/ProjectSettings.asset.json", """{ "type": "ProjectSettingsAsset", "_projectShortCode": "HSQ" }""");
        Write("Initialization/PlatformsSettings.asset.json", """{ "type": "PlatformsSettings", "_storeHost": "store.example" }""");
        // The packages tie a program's name on the phone to a game's code. CLF is pinned, which
        // puts it last in the drawer and in campaigns.
        Write(Settings + ".asset.json", """
            { "type": "RodedNetworkSettings", "_contentHost": "cdn.example", "_pinnedApp": "CLF", "_packages": [{ "Name": "com.sisters.skypost", "App": "SKP" }, { "Name": "com.sisters.tinyrailyard", "App": "TRY" }] }
            """);
        WriteFrameworkSettings("Initialization/ProjectSettings", "Initialization/PlatformsSettings", Settings);
        Links.Opener = uri =>
        {
            Opened.Add(uri.AbsoluteUri);
            return true;
        };
    }

    /// <summary>Every page that should have opened.</summary>
    protected List<string> Opened { get; } = [];

    public override void Dispose()
    {
        Links.Opener = _opener;
        base.Dispose();
    }

    protected static void StartNetwork()
    {
        IRodedNetworkService service = new RodedNetworkService();
        CoreServices.Set(service);
        service.LoadProfile();
        service.Initialize();
    }

    protected static T Load<T>(string document, string country = "XX") where T : DynamicConfiguration, new()
    {
        // The country has to be set before the document is read, because blocked brands and film
        // sizes depend on it. It stays set after the call.
        DataServerClient.Locale.CountryCode = country;
        var configuration = DataAsset.Create<T>();
        configuration.LoadFromJsonString(document);
        return configuration;
    }

    /// <summary>A phone with a sister game and something else.</summary>
    internal static class PhoneWithTwo
    {
        /// <summary>
        /// The odd capitals check that package names are compared without regard to case: the
        /// second one still counts as SKP.
        /// </summary>
        public static string[] GetInstalledPackages() => ["com.others.diary", "COM.sisters.SkyPost"];

        public static string GetDeviceArchitecture() => "arm64";
    }
}

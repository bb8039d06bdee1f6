using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Frame;
using Engine.Objects;
using Roded.Analytics;
using Roded.Configurations;
using Roded.Json;

namespace Roded.ABTesting;

/// <summary>Compares variants of the game: describes the player to the configuration server, which answers with that player's variant.</summary>
public static class ABTest
{
    public const string DetailsSentTelemetry = "ABTest_DetailsSent";
    public const string DetailsUpdatedTelemetry = "ABTest_DetailsUpdated";

    private static ABTestConfiguration s_configuration;
    private static bool s_initialized;

    [AliveOrNull]
    public static ABTestConfiguration Configuration => IfAlive(s_configuration);

    public static bool IsInitialized => s_initialized;

    /// <summary>Lets configurations ask the server from now on. Further calls do nothing.</summary>
    public static void Initialize()
    {
        if (s_initialized)
        {
            return;
        }
        s_configuration = DataAsset.Create<ABTestConfiguration>();
        s_configuration.ServerResponseReceived += ServerResponseReceived;
        s_configuration.SetLocalValues();
        s_configuration.Load();
        s_initialized = true;
        DataServerClient.Existing?.Add(new ABTestParameterProvider());
        DataServerClient.ABTestingInitialized = true;
    }

    public static bool IsAbInformationAvailable() => Configuration is { IsComplete: true };

    public static void SetIsUserEligible(bool isEligible) => Configuration?.IsUserEligible = isEligible;

    /// <summary>Describes the player to the server by language and store, without saying who it is.</summary>
    public static string ParameterJsonContent(bool humanReadable, bool keysAlphabetical)
    {
        var facts = s_configuration;
        var group = facts.UserGroups.Count > 0 ? facts.UserGroups[0] : new ABTestUserGroup();
        var groups = new ArrayList();
        if (group.Name.Length > 0 && group.Variant.Length > 0 && group.ConfigsAffected.Count > 0)
        {
            groups.Add(new Hashtable { ["Name"] = group.Name, ["Variant"] = group.Variant, ["Configs"] = new ArrayList((ICollection)group.ConfigsAffected) });
        }
        var json = RodedJson.JSONEncode(new Hashtable
        {
            ["StoreLocation"] = facts.StoreLocation,
            ["Language"] = facts.Language,
            ["IsUserNew"] = facts.IsUserNew,
            ["IsUserEligible"] = facts.IsUserEligible,
            ["IsInternal"] = facts.IsInternal,
            ["IsUserReinstall"] = facts.IsUserReinstall,
            ["UserGroups"] = groups,
        }, humanReadable, keysAlphabetical);
        RodedTelemetry.LogEvent(DetailsSentTelemetry, new Dictionary<string, string>
        {
            ["StoreLocation"] = facts.StoreLocation,
            ["Language"] = facts.Language,
            ["IsUserNew"] = facts.IsUserNew.ToString(),
            ["IsUserEligible"] = facts.IsUserEligible.ToString(),
            ["IsInternal"] = facts.IsInternal.ToString(),
            ["IsUserReinstall"] = facts.IsUserReinstall.ToString(),
            ["UserGroupName"] = group.Name,
            ["UserGroupVariant"] = group.Variant,
            ["ConfigsAffected"] = string.Join(',', group.ConfigsAffected),
        }, ignoreWhitelist: true);
        return json;
    }

    /// <summary>The same, escaped for an address.</summary>
    public static string ParameterUriContent(bool humanReadable, bool keysAlphabetical) => Uri.EscapeDataString(ParameterJsonContent(humanReadable, keysAlphabetical));

    private static void ServerResponseReceived(DynamicConfiguration configuration)
    {
        s_configuration.InitialDataServerRequestReceived = true;
        s_configuration.ServerResponseReceived -= ServerResponseReceived;
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -50)]
    private static void Reset() => (s_configuration, s_initialized) = (null, false);

    private sealed class ABTestParameterProvider : IParameterProvider
    {
        public string Key => "ab";

        public string Value => Alive(s_configuration) ? ParameterUriContent(humanReadable: false, keysAlphabetical: false) : null;
    }
}

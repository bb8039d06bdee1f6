using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Configurations.Filtering;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Json;
using Roded.RodedNetwork.Distribution;
using Roded.RodedNetwork.Hub;
using Roded.RodedNetwork.Telemetry;

using UriExtensions = Roded.RodedNetwork.Extensions.UriExtensions;

namespace Roded.RodedNetwork.HubButton;

/// <summary>"RodedNetworkHubButton": which games take turns on the small button, and on which screens it is there.</summary>
public sealed class RodedNetworkHubButtonConfiguration : FilterableConfiguration
{
    public const string ConfigFileName = "RodedNetworkHubButton";

    private static readonly string[] s_simpleAnimations = ["Icon_Sparkle"];

    private List<string> m_Apps = [];

    public override string Key => ConfigFileName;

    /// <summary>Sent with the popup's entries. The popup asks for a grown-up before a store opens in any case.</summary>
    public bool ShowExitGate { get; private set; } = true;

    /// <summary>A grown-up is asked even before the games are shown.</summary>
    public bool UseButtonAgeGate { get; private set; }

    public int StandardImageResolution { get; private set; } = 128;

    public int FetchFromServerInHours { get; private set; } = 24;

    /// <summary>Games that the player has come last, or not at all where there are enough others.</summary>
    public bool ReprioritizeInstalledApps { get; private set; } = true;

    /// <summary>With at least so many other icons, installed games are left out.</summary>
    public int IconCountToReprioritizeInstalledApps { get; private set; } = 5;

    /// <summary>0 for any number.</summary>
    public int MaxNbIconToShow { get; private set; }

    public RodedNetworkHubCycle.eType CycleType { get; private set; }

    public string Mask { get; private set; } = "";

    public string Outline { get; private set; } = "";

    /// <summary>Codes, in the order in which they take turns.</summary>
    public IReadOnlyList<string> Apps => m_Apps;

    public IReadOnlyList<ButtonType> SimpleAnimations { get; private set; } = MakeTypes(s_simpleAnimations);

    public IReadOnlyDictionary<string, RodedNetworkHubButtonConfig.LocationEntry> Locations { get; private set; } = RodedNetworkHubButtonConfig.LOCATIONS;

    /// <summary>The addresses of all pictures.</summary>
    public IReadOnlyList<string> TextureUris => UriExtensions.BuildIconUris(m_Apps, Mask, Outline);

    public override void ApplyOverrides(JsonFile file, Hashtable overrides)
    {
        base.ApplyOverrides(file, overrides);
        if (Locations.Count == 0)
        {
            RodedNetworkHubButtonManager.RemoveRodedNetworkHubButton(clearCache: true);
        }
    }

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return;
        }
        var root = file.Values;
        ShowExitGate = root.GetValue("ShowExitGate", true);
        UseButtonAgeGate = root.GetValue("UseButtonAgeGate", false);
        StandardImageResolution = root.GetValue("StandardImageResolution", 128);
        FetchFromServerInHours = Math.Max(1, root.GetValue("FetchFromServerInHours", 24));
        ReprioritizeInstalledApps = root.GetValue("ReprioritizeInstalledApps", true);
        IconCountToReprioritizeInstalledApps = root.GetValue("IconCountToReprioritizeInstalledApps", 5);
        MaxNbIconToShow = root.GetValue("MaxNbIconToShow", 0);
        CycleType = RodedNetworkHubCycle.CycleType(root.GetValue("CycleType", nameof(RodedNetworkHubCycle.eType.NoCycle)));
        Mask = root.GetValue("Mask", "");
        Outline = root.GetValue("Outline", "");
        if (root["Apps"] is ArrayList apps)
        {
            m_Apps = ChooseApps([.. apps.OfType<string>()]);
        }
        if (root["SimpleAnimations"] is ArrayList animations)
        {
            SimpleAnimations = MakeTypes(animations.OfType<string>());
        }
        if (root.ContainsKey("ComplexAnimations"))
        {
            Devorni.LogError("Unsupported animation type, please switch to simple animation");
        }
        Locations = root["Locations"] is Hashtable places ? GetLocationEntries(places) : RodedNetworkHubButtonConfig.LOCATIONS;
    }

    private static ButtonType[] MakeTypes(IEnumerable<string> names) => [.. names.Select(static name => new ButtonType(name, isUsed: false))];

    private static Dictionary<string, RodedNetworkHubButtonConfig.LocationEntry> GetLocationEntries(Hashtable hashtable)
        => hashtable.Cast<DictionaryEntry>().Where(static entry => entry is { Key: string, Value: Hashtable })
            .ToDictionary(static entry => (string)entry.Key, static entry => RodedNetworkHubButtonConfig.LocationEntry.FromHashtable((Hashtable)entry.Value));

    private List<string> ChooseApps(List<string> apps)
    {
        var installed = UserActivity.ListOfInstalledApps.Split(',', StringSplitOptions.RemoveEmptyEntries);
        if (ReprioritizeInstalledApps)
        {
            var others = apps.FindAll(app => !installed.Contains(BaseCode(app)));
            apps = others.Count < IconCountToReprioritizeInstalledApps ? [.. others, .. apps.Except(others)] : others;
        }
        apps = apps.FindAll(RodedNetworkDistributionUtility.IsAppAvailable);
        return MaxNbIconToShow == 0 ? apps : [.. apps.Take(MaxNbIconToShow)];
    }

    /// <summary>The code of an app without the part from "_" on, which only tells its icons apart.</summary>
    internal static string BaseCode(string app) => app.Split('_')[0];
}

/// <summary>A way in which the button shows itself.</summary>
public sealed class ButtonType(string name, bool isUsed)
{
    public string Name { get; set; } = name;

    /// <summary>Whether it was shown already, so that the others come first.</summary>
    public bool IsUsed { get; set; } = isUsed;
}

/// <summary>Kinds of those ways. Both are served by the same ones.</summary>
public enum eAnimationType
{
    Simple = 0,
    Complex = 1,
}

using System.Collections.Generic;
using Roded.RodedNetwork.Telemetry;

namespace Roded.RodedNetwork.Apps;

/// <summary>Finds which other games of the maker are on this device.</summary>
public sealed class AppsQueryService
{
    private readonly AppsQueryInterop m_AppsQueryInterop = new();

    /// <summary>Codes with commas between them.</summary>
    public string GetListOfInstalledApps()
    {
        RodedNetworkAppInstallationStatus.Load();
        var apps = m_AppsQueryInterop.DetectInstalledApps();
        RodedNetworkAppInstallationStatus.Save();
        return apps;
    }

    public string QuerySchemeToAppAcronym(IReadOnlyDictionary<string, string> packages) => m_AppsQueryInterop.QuerySchemeToAppAcronym(packages);
}

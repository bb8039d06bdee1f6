/*
 * Turns the package names that the platform reports into the codes of a given table, joined by
 * commas. The first query of an instance that gets an answer also hands telemetry, for each code
 * but the authenticator's, whether it was found.
 */
using System.Collections.Generic;
using System.Linq;
using Roded.Platforms.Plugins;
using Roded.RodedNetwork.Telemetry;

namespace Roded.RodedNetwork.Apps;

/// <summary>Asks the system for its programs and picks the maker's. The others are forgotten at once.</summary>
public sealed class AppsQueryInterop
{
    private bool _appInstallationStatusUpdated;

    public string DetectInstalledApps() => QuerySchemeToAppAcronym(RodedNetworkSettings.Current.Packages);

    public string QuerySchemeToAppAcronym(IReadOnlyDictionary<string, string> packages)
    {
        // No answer gives an empty text and leaves the flag unset, so a later call can still
        // report.
        if (Plugin.CallStatic<string[]>(RodedNetworkNativeUtilities.JavaClassName, "GetInstalledPackages") is not { } installed)
        {
            return "";
        }
        // Distinct, because several packages may share one code.
        var apps = installed.Where(packages.ContainsKey).Select(package => packages[package]).Distinct().ToList();
        if (!_appInstallationStatusUpdated)
        {
            // Programs for the maker's own people aren't games.
            foreach (var app in packages.Where(static package => package.Key != RodedStudiosAndroidPackageIds.Authenticator).Select(static package => package.Value).Distinct())
            {
                RodedNetworkTelemetry.UpdateAppInstallationStatus(app, apps.Contains(app));
            }
            _appInstallationStatusUpdated = true;
        }
        return string.Join(',', apps);
    }
}

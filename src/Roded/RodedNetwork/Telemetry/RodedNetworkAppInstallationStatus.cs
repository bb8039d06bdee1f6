using Engine.Frame;
using Roded.Saving;
using Roded.UserData;

namespace Roded.RodedNetwork.Telemetry;

/// <summary>Saves which of the maker's other games are on this device, beside the player's id, which outlives the game's saves.</summary>
public static class RodedNetworkAppInstallationStatus
{
    public const string SaveKey = "DATE_INSTALL_PROXY_UNINSTALL_PROXY";

    private static string m_AppsInstallationStatus = "";

    public static void Load()
    {
        foreach (var entry in UserDataManager.LoadString(SaveKey).Split(';'))
        {
            if (entry.Split('_') is [var app, var install, var uninstall, ..])
            {
                SaveManager.Instance.Save($"DATE_{app}_INSTALL_PROXY", install, allowICloud: false);
                SaveManager.Instance.Save($"DATE_{app}_UNINSTALL_PROXY", uninstall, allowICloud: false);
            }
        }
    }

    public static void Save() => UserDataManager.SaveString(SaveKey, m_AppsInstallationStatus);

    public static void Add(string appAcronym, string installValue, string uninstallValue)
        => m_AppsInstallationStatus += $"{(m_AppsInstallationStatus.Length > 0 ? ";" : "")}{appAcronym}_{installValue}_{uninstallValue}";

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => m_AppsInstallationStatus = "";
}

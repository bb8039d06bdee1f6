namespace Roded.Platforms.Plugins;

/// <summary>No store brought the game to a desktop.</summary>
[PluginClass("com.roded.analytics.GooglePlayInstallReferrerClient")]
internal sealed class DesktopInstallReferrer
{
    private IInstallReferrerProxy _proxy;

    public void setProxy(IInstallReferrerProxy proxy) => _proxy = proxy;

    public bool isConnected() => false;

    public void connect() => _proxy.OnFeatureUnsupported();

    public void disconnect()
    {
    }

    public string getReferrerDetailsJSON() => "";
}

/// <summary>A desktop is nobody's test device.</summary>
[PluginClass("com.roded.authentication.legacy.AndroidDevice")]
internal static class DesktopDevice
{
    public static string GetDeviceName() => "";

    public static bool HasInternalFile(string folder, string fileName) => false;
}

/// <summary>Doesn't tell which other programs are installed, as that is private.</summary>
[PluginClass("com.roded.analytics.AndroidAppSecurity")]
internal static class DesktopPrograms
{
    public static string[] getInstalledPackageNames() => [];
}

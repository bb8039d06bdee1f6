using Engine.Device;

namespace Roded.Platforms.Plugins;

/// <summary>On a desktop, stores are pages of the browser.</summary>
[PluginClass("com.roded.RodedNetwork.RodedNetworkNativeUtilities")]
internal static class DesktopStores
{
    public static void OpenGoogleStoreWithURL(string url) => Links.Open(url);

    public static void OpenAmazonStoreWithURL(string url) => Links.Open(url);

    public static string GetDeviceArchitecture() => DeviceFacts.Model;

    public static float GetDeviceVolume() => 0;

    /// <summary>Null: which programs a desktop has is no business of a game.</summary>
    public static string[] GetInstalledPackages() => null;
}

using Roded.Platforms.Plugins;

namespace Roded.RodedNetwork;

/// <summary>Functions of the system for the maker's network of games: it opens stores, and describes the device.</summary>
public static class RodedNetworkNativeUtilities
{
    public const string JavaClassName = "com.roded.RodedNetwork.RodedNetworkNativeUtilities";

    public static void OpenGoogleStore(string url) => Open("OpenGoogleStoreWithURL", url);

    public static void OpenAmazonStore(string url) => Open("OpenAmazonStoreWithURL", url);

    public static string GetAndroidDeviceArchitecture() => Plugin.CallStatic<string>(JavaClassName, "GetDeviceArchitecture");

    public static float GetDeviceVolume() => Plugin.CallStatic<float>(JavaClassName, "GetDeviceVolume");

    private static void Open(string method, string url)
    {
        if (!string.IsNullOrEmpty(url))
        {
            Plugin.CallStatic(JavaClassName, method, url);
        }
    }
}

using Engine.Device;
using Engine.Objects;
using Roded.FrameHooks;

namespace Roded.Platforms.Plugins;

/// <summary>Tells an object of the game whenever the network comes or goes, and how it is at first.</summary>
[PluginClass("com.roded.networking.NetworkReachability")]
internal static class DesktopNetwork
{
    public static void InitializeReachabilityWrapper(string objectName)
    {
        NetworkReachability? told = null;
        UpdateRunner.UpdateCallback += () =>
        {
            var now = Network.Reachability;
            if (now != told)
            {
                told = now;
                Scenes.SendMessage(objectName, "InternetIsReachableCallback", now == NetworkReachability.NotReachable ? "false" : "true");
            }
        };
    }
}

using System;
using Engine;
using Engine.Device;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Roded.Patterns.Singleton;
using Roded.Platforms.Plugins;

namespace Roded.Networking;

/// <summary>
/// Says whether the internet can be reached, and tells when that changes. Developers can pretend another network, or
/// one that often fails, through the preferences.
/// </summary>
public sealed class RodedInternetReachability : SingletonComponent<RodedInternetReachability>
{
    private const string FailRateKey = "RodedInternetReachability:FailRate";
    private const string NetworkStatusKey = "RodedInternetReachability:NetworkStatus";

    private static bool s_isInternetReachable = true;

    public event Action<bool> ReachabilityChanged;

    /// <summary>How many questions are answered with no, 0 to 1.</summary>
    public static float FailRate
    {
        get => Preferences.GetFloat(FailRateKey);
        set => Preferences.SetFloat(FailRateKey, value);
    }

    public NetworkReachability NetworkReachability
    {
        get => (NetworkReachability)Preferences.GetInt(NetworkStatusKey, (int)Network.Reachability);
        set
        {
            Preferences.SetInt(NetworkStatusKey, (int)value);
            if (App.IsRunning)
            {
                InternetIsReachableCallback((value != NetworkReachability.NotReachable).ToString());
            }
        }
    }

    public bool IsInternetReachable
        => FailRate < SharedRandom.Value && (s_isInternetReachable || NetworkReachability != NetworkReachability.NotReachable);

    /// <summary>Hears "true" or "false" from whoever watches the connection.</summary>
    public void InternetIsReachableCallback(string status)
    {
        var isReachable = string.Equals(status, "true", StringComparison.OrdinalIgnoreCase);
        if (isReachable != s_isInternetReachable)
        {
            s_isInternetReachable = isReachable;
            Guard.Raise(ReachabilityChanged, isReachable);
        }
    }

    protected override void Initialize()
    {
        base.Initialize();
        s_isInternetReachable = false;
        Plugin.CallStatic("com.roded.networking.NetworkReachability", "InitializeReachabilityWrapper", SceneObject.Name);
    }

    protected override void Clear()
    {
        base.Clear();
        ReachabilityChanged = null;
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Start() => s_isInternetReachable = true;
}

using System.Net.NetworkInformation;

namespace Engine.Device;

/// <summary>The kind of network connection. The preferences store the numbers.</summary>
public enum NetworkReachability
{
    NotReachable = 0,
    ReachableViaCarrierDataNetwork = 1,
    ReachableViaLocalAreaNetwork = 2,
}

/// <summary>Whether the machine is connected. On a fixed clock it never is: nobody outside keeps that clock.</summary>
public static class Network
{
    private static readonly object s_gate = new();

    private static volatile bool s_isAvailable;
    private static bool s_isWatched;

    public static NetworkReachability Reachability
        => !App.Options.HasFixedClock && IsAvailable ? NetworkReachability.ReachableViaLocalAreaNetwork : NetworkReachability.NotReachable;

    // Asking the system takes far too long for every frame, so it tells of changes.
    private static bool IsAvailable
    {
        get
        {
            lock (s_gate)
            {
                if (!s_isWatched)
                {
                    s_isWatched = true;
                    NetworkChange.NetworkAvailabilityChanged += static (_, change) => s_isAvailable = change.IsAvailable;
                    s_isAvailable = NetworkInterface.GetIsNetworkAvailable();
                }
            }
            return s_isAvailable;
        }
    }
}

using Engine.Device;

namespace Roded.Hardware.Devices;

public sealed class GenericNetworkAdapter : INetworkAdapter
{
    /// <summary>Always true, as only a server's answer could tell.</summary>
    public bool IsInternetAvailable => true;

    public NetworkReachability Reachability => Network.Reachability;
}

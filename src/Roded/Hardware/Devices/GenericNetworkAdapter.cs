using Engine.Device;

namespace Roded.Hardware.Devices;

public sealed class GenericNetworkAdapter : INetworkAdapter
{
    /// <summary>Only a server's answer could tell, so it is taken for granted.</summary>
    public bool IsInternetAvailable => true;

    public NetworkReachability Reachability => Network.Reachability;
}

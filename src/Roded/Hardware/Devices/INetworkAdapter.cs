/*
 * Tells whether the internet is available and what reachability the engine reports.
 */
using Engine.Device;

namespace Roded.Hardware.Devices;

public interface INetworkAdapter : IHardwareDevice
{
    bool IsInternetAvailable { get; }

    NetworkReachability Reachability { get; }
}

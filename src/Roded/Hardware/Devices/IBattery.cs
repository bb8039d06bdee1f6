using Engine.Device;

namespace Roded.Hardware.Devices;

public interface IBattery : IHardwareDevice
{
    /// <summary>From 0 to 1, and -1 without a battery.</summary>
    float Level { get; }

    BatteryStatus Status { get; }
}

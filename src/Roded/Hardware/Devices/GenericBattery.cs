/*
 * Passes on the engine's battery level and status at each read.
 */
using Engine.Device;

namespace Roded.Hardware.Devices;

public sealed class GenericBattery : IBattery
{
    public float Level => DeviceFacts.BatteryLevel;

    public BatteryStatus Status => DeviceFacts.BatteryStatus;
}

using System.Collections.Generic;
using Engine.Device;
using Engine.Numbers;

namespace Roded.Hardware.Devices;

/// <summary>Feels how the device is shaken and held.</summary>
public interface IAccelerometer : IHardwareDevice
{
    /// <summary>In multiples of the earth's pull.</summary>
    Vector3 Acceleration { get; }

    int EventCount { get; }

    /// <summary>The measurements since the last frame.</summary>
    IReadOnlyList<AccelerationEvent> Events { get; }

    AccelerationEvent GetEvent(int index);
}

using System.Collections.Generic;
using Engine.Device;
using Roded.Hardware.Devices;

namespace Roded.Hardware;

/// <summary>Describes the device on which the game runs, and gives access to its parts by their interfaces.</summary>
public interface IHardwareService
{
    string DeviceModel { get; }

    string DeviceName { get; }

    DeviceType DeviceType { get; }

    /// <summary>In megabytes, never negative.</summary>
    int SystemMemorySize { get; set; }

    /// <summary>Adds a device to its kind, once.</summary>
    void AddDevice<T>(T device) where T : class, IHardwareDevice;

    /// <summary>Null when there are fewer.</summary>
    T GetDevice<T>(int index = 0) where T : class, IHardwareDevice;

    /// <summary>Null when there is none of that kind.</summary>
    IEnumerable<T> GetDevices<T>() where T : class, IHardwareDevice;

    bool TryGetDevice<T>(out T device, int index = 0) where T : class, IHardwareDevice;
}

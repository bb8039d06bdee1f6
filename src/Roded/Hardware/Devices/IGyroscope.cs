using Engine.Numbers;

namespace Roded.Hardware.Devices;

/// <summary>Feels how the device lies and turns in space.</summary>
public interface IGyroscope : IHardwareDevice
{
    Quaternion Attitude { get; }

    bool IsEnabled { get; set; }

    Vector3 Gravity { get; }

    Vector3 RotationRate { get; }

    Vector3 RotationRateUnbiased { get; }

    /// <summary>In seconds.</summary>
    float UpdateInterval { get; }

    Vector3 UserAcceleration { get; }
}

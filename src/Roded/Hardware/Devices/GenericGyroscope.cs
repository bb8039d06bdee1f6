/*
 * Passes on the readings of one engine gyroscope, which must be there when the object is built,
 * and stores none of them.
 */
using System;
using Engine.Device;
using Engine.Numbers;

namespace Roded.Hardware.Devices;

public sealed class GenericGyroscope : IGyroscope
{
    private readonly Gyroscope _gyroscope;

    public GenericGyroscope(Gyroscope gyroscope)
    {
        ArgumentNullException.ThrowIfNull(gyroscope);
        _gyroscope = gyroscope;
    }

    public Quaternion Attitude => _gyroscope.Attitude;

    public bool IsEnabled
    {
        // Kept by the engine's gyroscope, not here, so a change reaches everybody who reads the
        // same one.
        get => _gyroscope.IsEnabled;
        set => _gyroscope.IsEnabled = value;
    }

    public Vector3 Gravity => _gyroscope.Gravity;

    public Vector3 RotationRate => _gyroscope.RotationRate;

    public Vector3 RotationRateUnbiased => _gyroscope.RotationRateUnbiased;

    public float UpdateInterval => _gyroscope.UpdateInterval;

    public Vector3 UserAcceleration => _gyroscope.UserAcceleration;
}

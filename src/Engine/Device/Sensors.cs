using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Device;

/// <summary>How a device is moved and held. A desktop has none of these: the layer below a phone or a tablet fills them.</summary>
public static class Sensors
{
    public static bool HasAccelerometer => false;

    public static bool HasGyroscope => false;

    /// <summary>In multiples of the earth's gravity.</summary>
    public static Vector3 Acceleration => default;

    /// <summary>All measurements since the last frame.</summary>
    public static IReadOnlyList<AccelerationEvent> Accelerations => [];

    public static Compass Compass { get; } = new();

    public static Gyroscope Gyroscope { get; } = new();
}

/// <summary>One measurement, with the seconds since the one before.</summary>
public readonly record struct AccelerationEvent(Vector3 Acceleration, float DeltaTime);

/// <summary>The direction of north in degrees.</summary>
public sealed class Compass
{
    public bool IsEnabled { get; set; }

    /// <summary>Negative when it can't be relied on.</summary>
    public float HeadingAccuracy { get; internal set; } = -1;

    public float MagneticHeading { get; internal set; }

    public Vector3 RawVector { get; internal set; }

    /// <summary>The time of the last measurement, in seconds.</summary>
    public double Timestamp { get; internal set; }

    public float TrueHeading { get; internal set; }
}

/// <summary>How the device lies and turns in space.</summary>
public sealed class Gyroscope
{
    public bool IsEnabled { get; set; }

    public Quaternion Attitude { get; internal set; } = Quaternion.Identity;

    public Vector3 Gravity { get; internal set; }

    public Vector3 RotationRate { get; internal set; }

    public Vector3 RotationRateUnbiased { get; internal set; }

    /// <summary>In seconds.</summary>
    public float UpdateInterval { get; set; }

    public Vector3 UserAcceleration { get; internal set; }
}

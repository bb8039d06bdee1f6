using Engine.Numbers;

namespace Roded.Hardware.Devices;

/// <summary>Knows where north is. Headings are in degrees.</summary>
public interface ICompass : IHardwareDevice
{
    /// <summary>Negative when it can't be relied on.</summary>
    float HeadingAccuracy { get; }

    bool IsEnabled { get; set; }

    float MagneticHeading { get; }

    Vector3 RawVector { get; }

    /// <summary>Of the last measurement, in seconds.</summary>
    double Timestamp { get; }

    float TrueHeading { get; }
}

using Engine.Numbers;

namespace Roded.Hardware.Devices;

/// <summary>A pen that the screen feels.</summary>
public interface IStylus : IHardwareDevice
{
    /// <summary>Between pen and screen, in radians: half of pi when it stands upright.</summary>
    float AltitudeAngle { get; }

    /// <summary>The direction in which the pen leans, in radians from 0 to two pi.</summary>
    float AzimuthAngle { get; }

    Vector2 Position { get; }

    float Pressure { get; }

    /// <summary>How far the pen leans, and in which direction: at a length of 1 it lies flat.</summary>
    Vector2 Tilt { get; }
}

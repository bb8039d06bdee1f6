/*
 * Passes on the readings of one engine compass, which must be there when the object is built.
 */
using System;
using Engine.Device;
using Engine.Numbers;

namespace Roded.Hardware.Devices;

public sealed class GenericCompass : ICompass
{
    private readonly Compass _compass;

    public GenericCompass(Compass compass)
    {
        ArgumentNullException.ThrowIfNull(compass);
        _compass = compass;
    }

    public float HeadingAccuracy => _compass.HeadingAccuracy;

    public bool IsEnabled
    {
        // Kept by the engine's compass, not here, so switching it off does so for everybody who
        // reads the same compass.
        get => _compass.IsEnabled;
        set => _compass.IsEnabled = value;
    }

    public float MagneticHeading => _compass.MagneticHeading;

    public Vector3 RawVector => _compass.RawVector;

    public double Timestamp => _compass.Timestamp;

    public float TrueHeading => _compass.TrueHeading;
}

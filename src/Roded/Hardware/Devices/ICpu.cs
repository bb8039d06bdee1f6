namespace Roded.Hardware.Devices;

public interface ICpu : IHardwareDevice
{
    int Count { get; }

    /// <summary>In megahertz; 0 when nobody knows.</summary>
    int Frequency { get; }

    string Name { get; }
}

namespace Roded.Hardware.Devices;

public interface ISpeaker : IHardwareDevice
{
    float Volume { get; }

    /// <summary>From 0 to 1, of the loudest that it can be.</summary>
    float VolumeRatio { get; }

    /// <summary>Where the sound comes out, as the system calls it.</summary>
    string AudioSource { get; }
}

namespace Roded.Hardware.Devices;

/// <summary>Where downloads and saves go. Sizes are in bytes.</summary>
public interface IStorage : IHardwareDevice
{
    /// <summary>The bytes that must be free for the game to start: 50 million, not 50 MiB.</summary>
    const long RequiredDiskSpace = 50_000_000;

    long AvailableFreeSpace { get; }

    /// <summary>At least <see cref="RequiredDiskSpace"/> is free.</summary>
    bool HasDiskSpace { get; }

    long TotalSize { get; }
}

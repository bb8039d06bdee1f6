namespace Roded.Hardware.Devices.iOS;

/// <summary>This system doesn't tell how much is free.</summary>
public sealed class iOSStorage : IStorage
{
    public long AvailableFreeSpace => 0;

    public bool HasDiskSpace => false;

    public long TotalSize => 0;
}

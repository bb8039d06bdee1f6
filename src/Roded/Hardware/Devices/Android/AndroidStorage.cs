/*
 * Asks a platform class for the free and the total space, with a new static call at each read.
 */
using Roded.Platforms.Plugins;

namespace Roded.Hardware.Devices.Android;

public sealed class AndroidStorage : IStorage
{
    private const string ClassName = "com.roded.hardware.AndroidStorage";

    public long AvailableFreeSpace => Plugin.CallStatic<long>(ClassName, "getAvailableFreeSpace");

    /// <summary>
    /// Calls the platform again each time; exactly 50,000,000 free bytes are enough.
    /// </summary>
    public bool HasDiskSpace => AvailableFreeSpace >= IStorage.RequiredDiskSpace;

    public long TotalSize => Plugin.CallStatic<long>(ClassName, "getTotalDeviceSpace");
}

/*
 * Reports the space on one drive, asking the drive anew at each read.
 */
using System;
using System.IO;

namespace Roded.Hardware.Devices;

/// <summary>One of the drives that the system lists.</summary>
public sealed class GenericStorage : IStorage
{
    private readonly DriveInfo _driveInfo;

    public GenericStorage(DriveInfo driveInfo)
    {
        ArgumentNullException.ThrowIfNull(driveInfo);
        _driveInfo = driveInfo;
    }

    /// <summary>
    /// What the current user may still fill, which quotas can make less than the drive's free
    /// space. A drive that isn't ready throws an IOException.
    /// </summary>
    public long AvailableFreeSpace => _driveInfo.AvailableFreeSpace;

    public bool HasDiskSpace => AvailableFreeSpace >= IStorage.RequiredDiskSpace;

    public long TotalSize => _driveInfo.TotalSize;
}

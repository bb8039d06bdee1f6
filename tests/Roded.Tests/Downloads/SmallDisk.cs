/*
 * Gives the hardware service a single fake disk, whose free space is whatever a test last set.
 */
using System.Collections.Generic;
using Roded.Hardware;
using Roded.Hardware.Devices;

namespace Roded.Tests.Downloads;

/// <summary>A machine whose disk has as much room as a test says.</summary>
internal sealed class SmallDisk() : HardwareService(new PermissionsService())
{
    private static readonly Disk s_disk = new();

    /// <summary>
    /// Static, so one value serves all instances and stays in place until it is set again.
    /// </summary>
    public static long FreeSpace { set => s_disk.AvailableFreeSpace = value; }

    protected override IEnumerable<IStorage> DetectStorage() => [s_disk];

    private sealed class Disk : IStorage
    {
        public long AvailableFreeSpace { get; set; }

        public bool HasDiskSpace => true;

        public long TotalSize => long.MaxValue;
    }
}

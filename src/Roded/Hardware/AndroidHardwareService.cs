using System.Collections.Generic;
using Roded.Hardware.Devices;
using Roded.Hardware.Devices.Android;

namespace Roded.Hardware;

/// <summary>Gets values from the system's plug-ins that .NET doesn't know.</summary>
public sealed class AndroidHardwareService(IPermissionsService permissions) : HardwareService(permissions)
{
    protected override IEnumerable<ISpeaker> DetectSpeakers() => [new AndroidSpeaker()];

    protected override IEnumerable<IStorage> DetectStorage() => [new AndroidStorage()];

    protected override IEnumerable<IPhotoLibrary> DetectPhotoLibrary() => new List<IPhotoLibrary> { new AndroidPhotoLibrary() };
}

/*
 * Supplies the base HardwareService with one speaker, one storage and one photo library for iOS,
 * by overriding the methods that detect them.
 */
using System.Collections.Generic;
using Roded.Hardware.Devices;
using Roded.Hardware.Devices.iOS;

namespace Roded.Hardware;

public sealed class iOSHardwareService(IPermissionsService permissions) : HardwareService(permissions)
{
    protected override IEnumerable<ISpeaker> DetectSpeakers() => [new iOSSpeaker()];

    protected override IEnumerable<IStorage> DetectStorage() => [new iOSStorage()];

    protected override IEnumerable<IPhotoLibrary> DetectPhotoLibrary() => new List<IPhotoLibrary> { new iOSPhotoLibrary() };
}

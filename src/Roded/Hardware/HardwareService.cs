/*
 * Keeps the devices of the machine by kind, under the interface they are asked for. The
 * constructor fills every kind through virtual Detect methods, which the classes of other systems
 * can override, and then listens for changes. A change of displays or of the camera or microphone
 * permission runs the detection of that kind again and replaces its entry. Callers read through
 * GetDevice, TryGetDevice and GetDevices, and can add devices of their own with AddDevice.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine.Device;
using Roded.Hardware.Devices;

namespace Roded.Hardware;

/// <summary>Finds the devices of the machine. The systems that are no desktop have classes of their own.</summary>
public class HardwareService : IHardwareService
{
    // For each kind an array of its devices, a list once one was added, or null if there is none.
    private readonly Dictionary<Type, IEnumerable<IHardwareDevice>> _devices = [];

    /// <summary>
    /// Also tells OnPermissionUpdated which permission is the camera's and which the microphone's.
    /// </summary>
    private readonly IPermissionsService _permissions;
    private int _systemMemorySize;

    public HardwareService(IPermissionsService permissions)
    {
        ArgumentNullException.ThrowIfNull(permissions);
        _permissions = permissions;
        // These calls reach overrides before the constructor body of a derived class has run. An
        // override mustn't rely on fields set there, and gets the permissions as an argument
        // instead.
        Set(DetectAccelerometers());
        Set(DetectBatteries());
        Set(DetectCameras(permissions));
        Set(DetectCompasses());
        Set(DetectDisplays());
        Set(DetectGyroscopes());
        Set(DetectMicrophones(permissions));
        Set(DetectSpeakers());
        Set(DetectStorage());
        Set(DetectPhotoLibrary());
        DeviceType = DeviceFacts.Type;
        _systemMemorySize = DeviceFacts.MemoryMegabytes;
        Display.Changed += OnDisplaysChanged;
        permissions.Updated += OnPermissionUpdated;
    }

    public string DeviceModel => DeviceFacts.Model;

    public string DeviceName => DeviceFacts.Name;

    public DeviceType DeviceType { get; }

    public int SystemMemorySize
    {
        get => _systemMemorySize;
        // Negative sizes become 0.
        set => _systemMemorySize = Math.Max(value, 0);
    }

    public void AddDevice<T>(T device) where T : class, IHardwareDevice
    {
        ArgumentNullException.ThrowIfNull(device);
        var devices = GetDevices<T>();
        // What was detected may have a fixed size, so the first addition copies it into a list and
        // stores that; later additions find the list and extend it. Detected devices keep their
        // places: after one speaker, an added one gets index 1.
        if (devices is not List<T> list)
        {
            list = [.. devices ?? []];
            Set(list);
        }
        if (!list.Contains(device))
        {
            list.Add(device);
        }
    }

    public T GetDevice<T>(int index = 0) where T : class, IHardwareDevice
    {
        if (index < 0)
        {
            throw new ArgumentException("There is no device before the first.", nameof(index));
        }
        // An index past the end gives null, as does a kind without devices: with two displays,
        // index 2 is null. Only a negative index throws.
        return GetDevices<T>() is IReadOnlyList<T> devices && index < devices.Count ? devices[index] : null;
    }

    /// <summary>
    /// Finds only the exact type used as the key. Ask for IDisplay, as GenericDisplay has no entry
    /// of its own. The result is null, not empty, when there are no devices.
    /// </summary>
    public IEnumerable<T> GetDevices<T>() where T : class, IHardwareDevice => (IEnumerable<T>)_devices.GetValueOrDefault(typeof(T));

    /// <summary>
    /// A negative index throws here too, as GetDevice does the lookup.
    /// </summary>
    public bool TryGetDevice<T>(out T device, int index = 0) where T : class, IHardwareDevice
        => Alive(device = GetDevice<T>(index));

    protected virtual IEnumerable<IAccelerometer> DetectAccelerometers() => Sensors.HasAccelerometer ? [new GenericAccelerometer()] : null;

    protected virtual IEnumerable<IBattery> DetectBatteries() => DeviceFacts.IsMobile ? [new GenericBattery()] : null;

    protected virtual IEnumerable<ICamera> DetectCameras(IPermissionsService permissions) => null;

    protected virtual IEnumerable<ICompass> DetectCompasses() => DeviceFacts.IsMobile ? [new GenericCompass(Sensors.Compass)] : null;

    /// <summary>
    /// Collected at once. A lazy query would build new displays, each registered for every frame,
    /// whenever somebody went through it.
    /// </summary>
    protected virtual IEnumerable<IDisplay> DetectDisplays() => [.. Display.All.Select(static display => new GenericDisplay(display))];

    protected virtual IEnumerable<IGyroscope> DetectGyroscopes() => Sensors.HasGyroscope ? [new GenericGyroscope(Sensors.Gyroscope)] : null;

    protected virtual IEnumerable<IMicrophone> DetectMicrophones(IPermissionsService permissions) => null;

    protected virtual IEnumerable<ISpeaker> DetectSpeakers() => [new GenericSpeaker()];

    protected virtual IEnumerable<IStorage> DetectStorage() => [.. DriveInfo.GetDrives().Select(static drive => new GenericStorage(drive))];

    /// <summary>
    /// Already a list, so AddDevice extends it without a copy.
    /// </summary>
    protected virtual IEnumerable<IPhotoLibrary> DetectPhotoLibrary() => new List<IPhotoLibrary> { new GenericPhotoLibrary() };

    private void Set<T>(IEnumerable<T> devices) where T : class, IHardwareDevice => _devices[typeof(T)] = devices;

    private void OnDisplaysChanged()
    {
        // Read before Set replaces the entry, as the old limits and profiles would be out of reach
        // afterwards.
        var before = GetDevices<IDisplay>()?.OfType<GenericDisplay>().ToArray() ?? [];
        Set(DetectDisplays());
        // Displays that were handed out before must have the same limits.
        foreach (var display in GetDevices<IDisplay>()?.OfType<GenericDisplay>() ?? [])
        {
            // Matched by the engine's display, not by position. If a third one is plugged in, the
            // first two get their old settings back and the new one keeps its defaults.
            if (Array.Find(before, display.ShowsSameAs) is { } old)
            {
                display.TakeOver(old);
            }
        }
    }

    private void OnPermissionUpdated(Permission permission)
    {
        ArgumentNullException.ThrowIfNull(permission);
        // Other permissions change nothing. Detection here finds no cameras or microphones, so
        // only a class that overrides it gains devices by this.
        if (permission == _permissions.Camera)
        {
            Set(DetectCameras(_permissions));
        }
        else if (permission == _permissions.Microphone)
        {
            Set(DetectMicrophones(_permissions));
        }
    }
}

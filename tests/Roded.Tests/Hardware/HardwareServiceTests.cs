/*
 * Brings up the permission and hardware modules and checks which devices the registered
 * IHardwareService then gives. Start runs the modules in the order they need and takes the service
 * from CoreServices, while Run makes a single module and tells whether it finished. The test of
 * disk space puts TestSpace and TestDialog in place of two plugin classes, then runs the platform
 * and storage modules. Both hold static state that outlives a test, so it is set or cleared before
 * use.
 */
using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Objects;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Platforms;
using Roded.Platforms.Plugins;
using Roded.Services;

namespace Roded.Tests.Hardware;

public sealed class HardwareServiceTests : RodedTest
{
    [Fact]
    public void The_running_system_has_its_devices_by_kind()
    {
        var service = Start();
        Assert.True(service.TryGetDevice<IDisplay>(out var display));
        Assert.True(display.IsMain);
        Assert.True(service.GetDevice<IStorage>().HasDiskSpace);
        Assert.InRange(service.GetDevice<IStorage>().AvailableFreeSpace, 1, service.GetDevice<IStorage>().TotalSize);
        Assert.Equal(1, service.GetDevice<ISpeaker>().VolumeRatio);
        Assert.False(service.TryGetDevice<ICamera>(out _));
        // An index past the last device gives null, while a negative one is an error of the caller
        // and throws.
        Assert.Null(service.GetDevice<IDisplay>(1));
        Assert.Equal("index", Assert.Throws<ArgumentException>(() => service.GetDevice<IDisplay>(-1)).ParamName);
        // A negative size is raised to 0.
        service.SystemMemorySize = -5;
        Assert.Equal(0, service.SystemMemorySize);
    }

    [Fact]
    public void A_device_is_added_once_behind_those_that_were_found()
    {
        var service = Start();
        var found = service.GetDevice<IStorage>();
        var camera = new TestCamera();
        var card = new TestStorage();
        service.AddDevice<IStorage>(card);
        // The second call with the same card changes nothing, so the list holds it once, behind
        // the storage found at the start. The camera is alone in its list, as the running system
        // has none.
        service.AddDevice<IStorage>(card);
        service.AddDevice<ICamera>(camera);
        Assert.Equal([found, card], service.GetDevices<IStorage>());
        Assert.Equal([camera], service.GetDevices<ICamera>());
    }

    /// <summary>
    /// The type must match exactly. A platform without a service gives null, and the check of its
    /// storages then runs over an empty list.
    /// </summary>
    [Theory]
    [InlineData(RuntimePlatform.IPhonePlayer, typeof(iOSHardwareService))]
    [InlineData(RuntimePlatform.LinuxEditor, typeof(HardwareService))]
    [InlineData(RuntimePlatform.WindowsPlayer, null)]
    public void Each_system_has_a_service_of_its_own(RuntimePlatform platform, Type expected)
    {
        var service = HardwareInitializer.CreateService(platform, new PermissionsService());
        Assert.Equal(expected, service?.GetType());
        Assert.All(service?.GetDevices<IStorage>() ?? [], storage => Assert.Equal(platform == RuntimePlatform.LinuxEditor, storage is GenericStorage));
    }

    /// <summary>
    /// No PermissionsInitializer has run here, so the hardware module can't finish. The storage
    /// module fails after it, and no service is registered.
    /// </summary>
    [Fact]
    public void Without_permissions_there_is_no_hardware_and_the_start_ends()
    {
        Assert.False(Run<HardwareInitializer>());
        Assert.False(Run<StorageInitializer>());
        Assert.False(CoreServices.TryGet<IHardwareService>(out _));
    }

    /// <summary>
    /// 50,000,000 is the least that lets the start go on, and one less stops it.
    /// </summary>
    [Theory]
    [InlineData(50_000_000, true)]
    [InlineData(49_999_999, false)]
    public void Too_little_space_stops_the_start_with_a_question_that_nobody_can_close(long free, bool starts)
    {
        TestSpace.Free = free;
        TestDialog.Calls.Clear();
        // Both classes are replaced before any module runs, so the first module that reaches for
        // them already gets the test's own.
        Plugin.Replace("com.roded.hardware.AndroidStorage", typeof(TestSpace));
        Plugin.Replace("com.roded.platforms.android.AndroidDialog", typeof(TestDialog));
        Start();
        Assert.True(Run<PlatformsInitializer>());

        Assert.Equal(starts, Run<StorageInitializer>());

        Assert.Equal(starts ? [] : ["StorageInitializer: Insufficient disk space."], Complaints);
        // The order of the calls counts. The dialog gets no buttons and may be neither cancelled
        // nor dismissed, so the player has no way past it.
        Assert.Equal(starts ? [] : ["setCancelable False", "setMessage ERROR_STORAGE_02", "setTitle ERROR_STORAGE_01", "setDismissable False", "run"], TestDialog.Calls);
    }

    private static IHardwareService Start()
    {
        Assert.True(Run<PermissionsInitializer>());
        Assert.True(Run<HardwareInitializer>());
        return CoreServices.Get<IHardwareService>();
    }

    /// <summary>
    /// Reads the state right after Initialize without letting a frame pass, so a module that
    /// finishes later would count as failed.
    /// </summary>
    private static bool Run<T>() where T : Roded.Initialization.ModuleInitializer, new()
    {
        var module = DataAsset.Create<T>();
        module.Initialize();
        return module.IsInitialized;
    }

    private sealed class TestStorage : IStorage
    {
        public long AvailableFreeSpace => 1;
        public bool HasDiskSpace => false;
        public long TotalSize => 1;
    }

    private sealed class TestCamera : ICamera
    {
        public IReadOnlyList<Engine.Numbers.Vector2Int> AvailableResolutions => [];
        public string DepthCameraName => null;
        public bool IsAutoFocusPointSupported => false;
        public bool IsFrontFacing => false;
        public CameraKind Kind => CameraKind.WideAngle;
        public string Name => "Test";
    }

    /// <summary>
    /// Answers in place of the plugin class for storage. The method is found by its name, so it
    /// must keep its spelling.
    /// </summary>
    private static class TestSpace
    {
        public static long Free { get; set; }

        public static long getAvailableFreeSpace() => Free;
    }
}

/// <summary>Notes the calls that the game makes to the system's dialog.</summary>
internal sealed class TestDialog
{
    /// <summary>
    /// Static, because the game makes the dialog itself and the test never holds that object. The
    /// calls of all dialogs gather here until a test clears them.
    /// </summary>
    public static List<string> Calls { get; } = [];

    public static IDialogProxy Proxy { get; private set; }

    /// <summary>
    /// Leaves no entry in Calls, so a proxy that is set doesn't show in the expected list.
    /// </summary>
    public void setProxy(IDialogProxy proxy) => Proxy = proxy;
    public void setCancelable(bool value) => Calls.Add($"setCancelable {value}");
    public void setDismissable(bool value) => Calls.Add($"setDismissable {value}");
    public void setMessage(string text) => Calls.Add($"setMessage {text}");
    public void setTitle(string text) => Calls.Add($"setTitle {text}");
    public void setButtons(string labels, string delimiter) => Calls.Add($"setButtons {labels} {delimiter}");
    public void run() => Calls.Add("run");
    public void dismiss() => Calls.Add("dismiss");
}

using System.Collections.Generic;
using System.Reflection;
using Engine.Device;
using Engine.Drawing;
using Roded.Cameras;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Services;
using ZARQ.Hardware;
using eDeviceType = ZARQ.Hardware.DeviceInfo.eDeviceType;
using eScreenRatio = ZARQ.Hardware.DeviceInfo.eScreenRatio;

namespace ZARQ.Tests.Hardware;

public sealed class GameDeviceTests : GameTest
{
    public override void Dispose()
    {
        ZARQHardwareManager.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Without_hardware_there_are_no_facts_but_the_memory()
    {
        Assert.Equal((0, 0, false, DeviceType.Unknown),
            (ZARQHardwareManager.AspectRatio, ZARQHardwareManager.DeviceScreenSize, ZARQHardwareManager.IsTablet, ZARQHardwareManager.DeviceType));
        Assert.Equal(DeviceFacts.MemoryMegabytes, ZARQHardwareManager.DeviceMemory);
    }

    [Theory]
    [InlineData(2000, 6, true, false, false)]
    [InlineData(2001, 6.01f, false, true, false)]
    [InlineData(4000, 7, false, true, true)]
    public void Small_memories_and_large_screens_are_known(int memory, float inches, bool isWeak, bool isTablet, bool isTabletSized)
    {
        CoreServices.Set<IHardwareService>(new TestHardware { SystemMemorySize = memory, Inches = inches });
        Assert.Equal(isWeak, ZARQHardwareManager.IsActualMemoryWorstOrEqualThen(2000));
        Assert.Equal(isTablet, ZARQHardwareManager.IsTablet);
        Assert.Equal(isTabletSized, DeviceInfo.IsTabletSizedScreen(out var answer));
        Assert.Equal(isTabletSized, answer);
    }

    [Theory]
    [InlineData(2000, eScreenRatio.ratio_18_9, eDeviceType.IPHONE, true, false)]
    [InlineData(1786, eScreenRatio.iPhone_16_9, eDeviceType.IPHONE, true, false)]
    [InlineData(1785, eScreenRatio.iPhone_16_9, eDeviceType.IPHONE, false, false)]
    [InlineData(1769, eScreenRatio.ratio_16_9, eDeviceType.IPHONE, false, false)]
    [InlineData(1400, eScreenRatio.iPad_4_3, eDeviceType.IPAD, false, true)]
    public void The_shape_of_the_screen_has_a_name(int width, eScreenRatio ratio, eDeviceType type, bool isWide, bool isTablet)
    {
        Window.Resize(width, 1000);
        CameraManager.Instance.RegisterCamera("GUICamera", Make<Camera>(), applyAspect: false);
        Assert.Equal((ratio, type, isWide, isTablet), (DeviceInfo.ScreenRatio, DeviceInfo.DeviceType, DeviceInfo.IsWideScreen, DeviceInfo.IsTablet));
    }

    private sealed class TestHardware : IHardwareService
    {
        public float Inches { get; init; }
        public string DeviceModel => "";
        public string DeviceName => "";
        public DeviceType DeviceType => DeviceType.Handheld;
        public int SystemMemorySize { get; set; }

        public void AddDevice<T>(T device) where T : class, IHardwareDevice
        {
        }

        public IEnumerable<T> GetDevices<T>() where T : class, IHardwareDevice => [];

        public T GetDevice<T>(int index = 0) where T : class, IHardwareDevice
        {
            var display = DispatchProxy.Create<T, OneNumber>();
            ((OneNumber)(object)display).Number = Inches;
            return display;
        }

        public bool TryGetDevice<T>(out T device, int index = 0) where T : class, IHardwareDevice => Alive(device = GetDevice<T>());
    }

    /// <summary>Answers every question with the same number.</summary>
    public class OneNumber : DispatchProxy
    {
        public float Number { get; set; }

        protected override object Invoke(MethodInfo method, object[] arguments) => Number;
    }
}

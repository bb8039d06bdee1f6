using Engine.Device;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Services;

namespace ZARQ.Hardware;

/// <summary>Facts about the device from the framework's hardware service; 0 if the service doesn't know them.</summary>
public static class ZARQHardwareManager
{
    /// <summary>The diagonal in inches from which a device counts as a tablet.</summary>
    private const float TABLET_MIN_SIZE = 6;

    private static IHardwareService m_HardwareService;
    private static IDisplay m_Display;

    /// <summary>In megabytes.</summary>
    public static int DeviceMemory => GetActualMemory();

    public static float AspectRatio => HasDisplay ? m_Display.AspectRatio : 0;

    /// <summary>Inches across.</summary>
    public static float DeviceScreenSize => HasDisplay ? m_Display.PhysicalSize : 0;

    public static DeviceType DeviceType => HasService ? m_HardwareService.DeviceType : DeviceType.Unknown;

    public static bool IsTablet => DeviceScreenSize > TABLET_MIN_SIZE;

    private static bool HasService => Alive(m_HardwareService) || TryCacheHardwareInfo();

    private static bool HasDisplay => Alive(m_Display) || TryCacheHardwareInfo();

    public static void Initialize() => TryCacheHardwareInfo();

    public static void Dispose()
    {
        m_Display = null;
        m_HardwareService = null;
    }

    /// <summary>The device has at most that many megabytes.</summary>
    public static bool IsActualMemoryWorstOrEqualThen(int memorySize) => memorySize >= GetActualMemory();

    private static int GetActualMemory()
        => DeviceType == DeviceType.Unknown ? DeviceFacts.MemoryMegabytes : m_HardwareService.SystemMemorySize;

    private static bool TryCacheHardwareInfo()
    {
        m_HardwareService = CoreServices.Get<IHardwareService>();
        if (!Alive(m_HardwareService))
        {
            return false;
        }
        m_Display = m_HardwareService.GetDevice<IDisplay>();
        return Alive(m_Display);
    }
}

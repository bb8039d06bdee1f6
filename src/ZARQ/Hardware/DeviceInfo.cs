using Engine.Device;
using Roded.Cameras;

namespace ZARQ.Hardware;

/// <summary>The shape of the screen, as the camera of the interface sees it. Ask only while there is one.</summary>
public static class DeviceInfo
{
    /// <summary>Inches across.</summary>
    private const float MIN_TABLET_SCREEN_SIZE_IN_INCHES = 7;

    private const float MAX_TABLET_ASPECT_RATIO = 1.4f;

    /// <summary>Above 16:9.</summary>
    private const float WidestUsualAspect = 1.785f;

    public enum eScreenRatio
    {
        NONE = -1,
        iPhone_16_9 = 0,
        ratio_16_10 = 1,
        iPhone_3_2 = 2,
        iPad_4_3 = 3,
        iPhone_X = 4,
        ratio_18p5_9 = 5,
        ratio_18_9 = 6,
        ratio_16_9 = 7,
    }

    public enum eDeviceType
    {
        NONE = 0,
        IPAD = 1,
        IPHONE = 2,
    }

    public static eScreenRatio ScreenRatio => Aspect switch
    {
        >= 2.16f => eScreenRatio.iPhone_X,
        >= 2.05f => eScreenRatio.ratio_18p5_9,
        >= 2 => eScreenRatio.ratio_18_9,
        >= 1.77f => eScreenRatio.iPhone_16_9,
        >= 1.7f => eScreenRatio.ratio_16_9,
        >= 1.59f => eScreenRatio.ratio_16_10,
        >= 1.49f => eScreenRatio.iPhone_3_2,
        _ => eScreenRatio.iPad_4_3,
    };

    public static bool IsWideScreen => Aspect > WidestUsualAspect;

    public static eDeviceType DeviceType => ScreenRatio == eScreenRatio.iPad_4_3 ? eDeviceType.IPAD : eDeviceType.IPHONE;

    public static bool IsTablet => Aspect <= MAX_TABLET_ASPECT_RATIO;

    private static float Aspect => CameraManager.Instance.GUICamera.Aspect;

    /// <summary>In inches across. False, and -1, when the screen doesn't tell how dense it is.</summary>
    public static bool GetPhysicalScreenSize(out float screenPhysicalSize)
    {
        var isKnown = Window.Dpi > 0;
        screenPhysicalSize = isKnown ? ZARQHardwareManager.DeviceScreenSize : -1;
        return isKnown;
    }

    /// <summary>Both answers are the same; a screen that doesn't tell how dense it is counts as small.</summary>
    public static bool IsTabletSizedScreen(out bool isTabletSizedScreen)
        => isTabletSizedScreen = GetPhysicalScreenSize(out var size) && size >= MIN_TABLET_SCREEN_SIZE_IN_INCHES;
}

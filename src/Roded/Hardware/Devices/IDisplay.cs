using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;

namespace Roded.Hardware.Devices;

/// <summary>The screen the game draws into. Areas are in pixels from the bottom left, an aspect is width over height.</summary>
public interface IDisplay : IHardwareDevice
{
    event Action<IDisplay> AspectRatioChanged;

    float AspectRatio { get; }

    float Brightness { get; }

    /// <summary>Null when cameras draw straight into the window.</summary>
    RenderTexture ColorBuffer { get; }

    /// <summary>The largest centred area whose aspect the game supports; pages fill it.</summary>
    Rect ContentArea { get; }

    float ContentAspectRatio { get; }

    /// <summary>The diagonal of <see cref="ContentArea"/> in inches; 0 when nobody knows.</summary>
    float ContentPhysicalSize { get; }

    /// <summary>The part of <see cref="ContentArea"/> that no notch hides.</summary>
    Rect ContentSafeArea { get; }

    IReadOnlyList<Rect> Cutouts { get; }

    float DensityDpi { get; }

    /// <summary>3 from 400 dots an inch, 2 from 326, 1 up to 163, and 0 between those.</summary>
    float DensityScale { get; }

    /// <summary>Null when cameras draw straight into the window.</summary>
    RenderTexture DepthBuffer { get; }

    FullScreenMode FullScreenMode { get; set; }

    bool IsActive { get; }

    bool IsFullScreen { get; set; }

    bool IsLandscape { get; }

    bool IsMain { get; }

    bool IsPortrait { get; }

    float MaxAspectRatio { get; set; }

    float MinAspectRatio { get; set; }

    float NativeAspectRatio { get; }

    /// <summary>The whole screen's, also when the game has only a window on it.</summary>
    Vector2Int NativeResolution { get; }

    ScreenOrientation Orientation { get; }

    /// <summary>The diagonal in inches; 0 when nobody knows.</summary>
    float PhysicalSize { get; }

    Vector2Int Resolution { get; set; }

    Rect SafeArea { get; }

    /// <summary>Seconds without a touch until the screen goes dark. -1 keeps it on, -2 uses the system's setting.</summary>
    int SleepTimeout { get; set; }

    /// <summary>Applied when the window shrinks to a part of the screen.</summary>
    IScreenAspectProfile SplitScreenAspectProfile { get; set; }

    /// <summary>Adds a profile to choose from when the game fills the screen. The first that fits is applied.</summary>
    void AddProfile(IScreenAspectProfile profile);
}

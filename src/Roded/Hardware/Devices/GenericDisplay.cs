/*
 * Describes one engine display and watches it for changes of size. Sizes come from that display,
 * while brightness, cutouts, safe area, density and full screen come from static engine classes
 * and are the same for all instances. The constructor registers OnUpdate with the player loop, and
 * Dispose takes it out again. OnUpdate compares the sizes with those of the last frame, applies a
 * matching aspect profile, and raises AspectRatioChanged once a new size has held for a frame. The
 * content area is worked out at each read from the aspect ratio, its limits and the resolution.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Engine.Drawing;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Roded.FrameHooks;

namespace Roded.Hardware.Devices;

/// <summary>One of the engine's displays. It checks its size in every frame until it is disposed.</summary>
public sealed class GenericDisplay : IDisplay, IDisposable
{
    private readonly List<IScreenAspectProfile> _aspectProfiles = [];
    private readonly Display _display;
    /// <summary>
    /// Kept so that Dispose hands back the same delegate that the constructor registered.
    /// </summary>
    private readonly Action _update;
    private float _maxAspectRatio = float.MaxValue;
    private float _minAspectRatio;
    /// <summary>
    /// Both sizes start at zero, so the first frame of a real display counts as a change and can
    /// already apply a profile.
    /// </summary>
    private Vector2Int _renderingSize;
    private Vector2Int _systemSize;

    public GenericDisplay(Display display)
    {
        ArgumentNullException.ThrowIfNull(display);
        _display = display;
        _update = OnUpdate;
        // Set before the first frame, so that the starting aspect isn't reported as a change.
        AspectRatio = GetAspect(_display.RenderingSize);
        PlayerLoopHooks.AddSubsystem<UpdatePhase>(typeof(GenericDisplay), _update);
    }

    public event Action<IDisplay> AspectRatioChanged;

    /// <summary>
    /// Runs behind Resolution after a resize: OnUpdate sets it only when two frames in a row had
    /// the same size.
    /// </summary>
    public float AspectRatio { get; private set; }

    public float Brightness
    {
        get => ScreenControl.Brightness;
        set => ScreenControl.Brightness = value;
    }

    /// <summary>Null, as cameras draw straight into the window.</summary>
    public RenderTexture ColorBuffer => null;

    /// <summary>
    /// With a maximum aspect of 2, a screen of 2340 by 1080 gets an area of 2160 by 1080 that
    /// starts at x = 90.
    /// </summary>
    public Rect ContentArea => GetRectWithAspect(ContentAspectRatio, Resolution.X, Resolution.Y);

    public float ContentAspectRatio
        => AspectRatio < MinAspectRatio ? MinAspectRatio
            : AspectRatio > MaxAspectRatio ? MaxAspectRatio
            : AspectRatio;

    public float ContentPhysicalSize => PixelsToInches(ContentArea.Size.Length, DensityDpi);

    /// <summary>
    /// If the content starts at x = 90, a notch 80 pixels wide on the left takes nothing from it,
    /// but one of 120 moves the left edge to 120.
    /// </summary>
    public Rect ContentSafeArea => GetIntersection(ContentArea, SafeArea);

    public IReadOnlyList<Rect> Cutouts => ScreenControl.Cutouts;

    public float DensityDpi => Window.Dpi;

    public float DensityScale => GetDensityScale(DensityDpi);

    /// <inheritdoc cref="ColorBuffer"/>
    public RenderTexture DepthBuffer => null;

    public FullScreenMode FullScreenMode
    {
        get => IsFullScreen ? FullScreenMode.FullScreenWindow : FullScreenMode.Windowed;
        // Every mode other than Windowed switches full screen on, and is read back as
        // FullScreenWindow.
        set => IsFullScreen = value is not FullScreenMode.Windowed;
    }

    public bool IsActive => _display.IsActive;

    public bool IsFullScreen
    {
        get => Window.IsFullscreen;
        set => Window.IsFullscreen = value;
    }

    public bool IsLandscape => GetIsLandscape(Orientation);

    public bool IsMain => _display == Display.Main;

    /// <summary>
    /// A portrait orientation isn't enough: a window that is square or wider doesn't count.
    /// </summary>
    public bool IsPortrait => GetIsPortrait(Orientation) && AspectRatio < 1;

    public float MaxAspectRatio
    {
        get => _maxAspectRatio;
        // Negative limits become 0. The starting value, float.MaxValue, leaves the aspect without
        // an upper limit.
        set => _maxAspectRatio = MathF.Max(value, 0);
    }

    public float MinAspectRatio
    {
        get => _minAspectRatio;
        set => _minAspectRatio = MathF.Max(value, 0);
    }

    public float NativeAspectRatio => GetAspect(NativeResolution);

    public Vector2Int NativeResolution => _display.SystemSize;

    public ScreenOrientation Orientation => ScreenControl.Orientation;

    public float PhysicalSize => PixelsToInches(((Vector2)Resolution).Length, DensityDpi);

    public Vector2Int Resolution
    {
        get => _display.RenderingSize;
        set => _display.RenderingSize = value;
    }

    public Rect SafeArea => Window.SafeArea;

    public int SleepTimeout
    {
        get => ScreenControl.SleepTimeout;
        set => ScreenControl.SleepTimeout = value;
    }

    public IScreenAspectProfile SplitScreenAspectProfile { get; set; }

    /// <summary>
    /// An unknown density of 0 gives 0 inches instead of infinity. A diagonal of 2203 pixels at 96
    /// dots an inch is about 22.9 inches.
    /// </summary>
    public static float PixelsToInches(float pixels, float dpi) => dpi > 0 ? pixels / dpi : 0;

    /// <summary>
    /// The arms are tried from the top, so 400 must come before 326, or a density of 420 would give
    /// 2.
    /// </summary>
    public static float GetDensityScale(float dpi) => dpi switch
    {
        >= 400 => 3,
        >= 326 => 2,
        <= 163 => 1,
        _ => 0,
    };

    public static bool GetIsLandscape(ScreenOrientation orientation)
        => orientation is ScreenOrientation.LandscapeLeft or ScreenOrientation.LandscapeRight;

    public static bool GetIsPortrait(ScreenOrientation orientation)
        => orientation is ScreenOrientation.Portrait or ScreenOrientation.PortraitUpsideDown;

    /// <summary>The largest area of that aspect, in the middle of a larger one.</summary>
    public static Rect GetRectWithAspect(float aspect, float maxWidth, float maxHeight)
    {
        // Only one side shrinks: the height if the wanted aspect is wider than the space, the
        // width if it is narrower. If they are equal, the whole space is used.
        float width = maxWidth, height = maxHeight, maxAspect = maxWidth / maxHeight;
        if (aspect > maxAspect)
        {
            height = maxWidth / aspect;
        }
        else if (aspect < maxAspect)
        {
            width = maxHeight * aspect;
        }
        return new Rect((maxWidth - width) / 2, (maxHeight - height) / 2, width, height);
    }

    /// <summary>The common part of two rectangles. If there is none, its width or height is negative.</summary>
    public static Rect GetIntersection(Rect a, Rect b) => Rect.FromCorners(Vector2.Max(a.Min, b.Min), Vector2.Min(a.Max, b.Max));

    /// <summary>The first that fits the aspect.</summary>
    public static bool TryGetAspectProfile(IReadOnlyList<IScreenAspectProfile> profiles, float aspect, out IScreenAspectProfile profile)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(aspect);
        // The order of the list decides when several fit. Null entries are skipped, and without a
        // match the result is false and the profile null.
        profile = profiles.FirstOrDefault(profile => profile?.IsApplicable(aspect) == true);
        return profile is not null;
    }

    /// <summary>
    /// Only stores the profile, once. OnUpdate looks through the list when the system size changes,
    /// so one added later waits for the next such change.
    /// </summary>
    public void AddProfile(IScreenAspectProfile profile)
    {
        ArgumentNullException.ThrowIfNull(profile);
        if (!_aspectProfiles.Contains(profile))
        {
            _aspectProfiles.Add(profile);
        }
    }

    public void Dispose() => PlayerLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(GenericDisplay), _update);

    /// <summary>Goes on with the limits and profiles that another one was given for the same display.</summary>
    internal void TakeOver(GenericDisplay other)
    {
        (MinAspectRatio, MaxAspectRatio, SplitScreenAspectProfile) = (other.MinAspectRatio, other.MaxAspectRatio, other.SplitScreenAspectProfile);
        // Added without a check for duplicates, so this display's own list should still be empty,
        // as it is for one just detected.
        _aspectProfiles.AddRange(other._aspectProfiles);
    }

    internal bool ShowsSameAs(GenericDisplay other) => _display == other._display;

    /// <summary>
    /// Without the cast the integer division would make 1 of 1920 by 1080, instead of about 1.78.
    /// </summary>
    private static float GetAspect(Vector2Int size) => (float)size.X / size.Y;

    private void OnUpdate()
    {
        // When a window goes from 1920 by 1080 to 1000 by 1000, the first frame stores the size
        // and may apply a profile. The second finds it unchanged, sets AspectRatio to 1 and raises
        // the event. While a window is being dragged to a new size in every frame, the event
        // waits.
        var size = _display.RenderingSize;
        if (size == _renderingSize)
        {
            // Not in the frame that changed the size: by now everybody else has seen it too.
            var aspect = GetAspect(size);
            // A resize that keeps the aspect, as from 1280 by 720 to 1920 by 1080, raises nothing.
            if (!Maths.Approximately(aspect, AspectRatio))
            {
                // Set before the event, since listeners get this display and may read the new
                // value from it.
                AspectRatio = aspect;
                Guard.Raise(AspectRatioChanged, this);
            }
            return;
        }
        _renderingSize = size;
        var system = _display.SystemSize;
        if (system != _systemSize)
        {
            _systemSize = system;
            // Profiles from the list are for a game that fills the whole screen; a window leaves
            // them alone.
            if (size == system && TryGetAspectProfile(_aspectProfiles, GetAspect(size), out var profile))
            {
                profile.Apply();
            }
        }
        else if (size.X < system.X && size.Y < system.Y)
        {
            SplitScreenAspectProfile?.Apply();
        }
    }
}

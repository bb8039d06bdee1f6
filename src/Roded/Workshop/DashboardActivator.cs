using System;
using Engine;
using Engine.Device;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Roded.AgeGates;
using BuildInfo = Roded.Debugging.BuildInfo;

namespace Roded.Workshop;

/// <summary>Opens the dashboard with F1, or with three quick taps at the middle of the upper edge: the corners have the game's own buttons.</summary>
public sealed class DashboardActivator : SceneComponent
{
    private const float LongestPause = 0.4f;
    private const int Taps = 3;

    // Shares of the screen's width and height.
    private static readonly Vector2 _hitZone = new(0.1f, 0.1f);

    private static bool s_accessCodeUsedThisSession;
    private static bool s_isInitialized;
    private static DashboardConfiguration s_configuration;

    private int _tapCount;
    private double _timeAtLastTap = double.NegativeInfinity;

    public static void Initialize()
    {
        if (s_isInitialized)
        {
            return;
        }
        s_isInitialized = true;
        s_configuration = DataAsset.Create<DashboardConfiguration>();
        s_configuration.Updated += static _ => Dashboard.UpdateConfiguration(s_configuration);
        s_configuration.Load();
        Dashboard.UpdateConfiguration(s_configuration);
        var thing = new SceneObject(nameof(Dashboard));
        thing.KeepAcrossScenes();
        thing.AddComponent<Dashboard>();
        thing.AddComponent<DashboardActivator>();
        Dashboard.Prewarm();
    }

    /// <summary>Opens the dashboard. In the same run no code is asked for again.</summary>
    public static void ActivateDashboard()
    {
        s_accessCodeUsedThisSession = true;
        Dashboard.Activate();
    }

    protected override void OnFrame()
    {
        if (Input.WasPressed(Key.F1))
        {
            if (Dashboard.IsOpen && !Dashboard.IsLocked)
            {
                Dashboard.Deactivate();
            }
            else
            {
                TryActivate();
            }
        }
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase == TouchPhase.Ended && IsInside(touch.Position))
            {
                InputOccurred();
            }
        }
    }

    private static bool IsInside(Vector2 point)
        => MathF.Abs(point.X - Window.Width / 2f) <= _hitZone.X * Window.Width / 2 && point.Y >= Window.Height * (1 - _hitZone.Y);

    private void InputOccurred()
    {
        _tapCount = Clock.Now <= _timeAtLastTap + LongestPause ? _tapCount + 1 : 1;
        if (_tapCount == Taps)
        {
            _tapCount = 0;
            if (!TryActivate())
            {
                return;
            }
        }
        _timeAtLastTap = Clock.Now;
    }

    // In a released game the dashboard opens only on our own test devices, if the configuration allows it, and with the code.
    private static bool TryActivate()
    {
        if (!BuildInfo.IsDevelopmentBuild && !(s_configuration.Enabled && DashboardInitializer.IsDeviceAuthenticated))
        {
            return false;
        }
        if (BuildInfo.IsDevelopmentBuild || s_accessCodeUsedThisSession || Dashboard.IsLocked)
        {
            ActivateDashboard();
        }
        else
        {
            AccessCodeAgeGate.Show(ActivateDashboard);
        }
        return true;
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => (s_configuration, s_accessCodeUsedThisSession, s_isInitialized) = (null, false, false);
}

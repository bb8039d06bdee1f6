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
    private static DashboardConfiguration s_configuration;

    private int _tapCount;
    private double _timeAtLastTap = double.NegativeInfinity;

    public static void Initialize()
    {
        if (Alive(s_configuration))
        {
            return;
        }
        s_configuration = DataAsset.Create<DashboardConfiguration>();
        s_configuration.Updated += static _ => Dashboard.UpdateConfiguration(s_configuration);
        s_configuration.Load();
        var thing = new SceneObject(nameof(Dashboard));
        thing.KeepAcrossScenes();
        thing.AddComponent<Dashboard>();
        thing.AddComponent<DashboardActivator>();
        Dashboard.Prewarm();
    }

    protected override void OnFrame()
    {
        if (Input.WasPressed(Key.F1))
        {
            Toggle();
        }
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase == TouchPhase.Ended && IsInside(touch.Position))
            {
                Count();
            }
        }
    }

    private static bool IsInside(Vector2 point)
        => System.MathF.Abs(point.X - Window.Width / 2f) <= _hitZone.X * Window.Width / 2 && point.Y >= Window.Height * (1 - _hitZone.Y);

    private static void Toggle()
    {
        if (Dashboard.IsOpen && !Dashboard.IsLocked)
        {
            Dashboard.Deactivate();
            return;
        }
        if (BuildInfo.IsDevelopmentBuild)
        {
            Dashboard.Activate();
        }
        else if (s_configuration.Enabled && DashboardInitializer.IsDeviceAuthenticated)
        {
            if (s_accessCodeUsedThisSession || Dashboard.IsLocked)
            {
                Dashboard.Activate();
            }
            else
            {
                AccessCodeAgeGate.Show(static () =>
                {
                    s_accessCodeUsedThisSession = true;
                    Dashboard.Activate();
                });
            }
        }
    }

    private void Count()
    {
        _tapCount = Clock.Now <= _timeAtLastTap + LongestPause ? _tapCount + 1 : 1;
        _timeAtLastTap = Clock.Now;
        if (_tapCount == Taps)
        {
            _tapCount = 0;
            Toggle();
        }
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => (s_configuration, s_accessCodeUsedThisSession) = (null, false);
}

using System;
using Engine.Frame;
using Roded.Platforms.Plugins;

namespace Roded.Platforms.Android;

/// <summary>Hears when the system takes a touch away, as it does when a palm rests on the screen.</summary>
public sealed class ActivityTouchEventProxy
{
    private static ActivityTouchEventProxy s_instance;
    private static Action s_touchCancelled;

    private ActivityTouchEventProxy()
    {
    }

    /// <summary>May be raised on the system's own thread.</summary>
    public static event Action TouchCancelled
    {
        add
        {
            Install();
            s_touchCancelled += value;
        }
        remove => s_touchCancelled -= value;
    }

    public static bool IsPalmRejectionEnabled { get; set; } = true;

    /// <summary>Called by the system; true tells it that the touch is dealt with.</summary>
    public bool OnTouchCancelled()
    {
        if (!IsPalmRejectionEnabled)
        {
            return false;
        }
        s_touchCancelled?.Invoke();
        return true;
    }

    private static void Install()
    {
        if (s_instance is null)
        {
            s_instance = new ActivityTouchEventProxy();
            PlayerActivity.Current.mTouchEventProxy = s_instance;
        }
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Reset()
    {
        s_instance = null;
        s_touchCancelled = null;
        IsPalmRejectionEnabled = true;
    }
}

using System;
using Engine;
using Engine.Frame;
using Engine.Objects;

namespace Roded.FrameHooks;

/// <summary>Ticks the timers that run by themselves, before anything else in the update phase.</summary>
public static class TimingPlayerLoop
{
    private static Action s_updated;
    private static bool s_isHooked;

    /// <summary>Takes each handler once.</summary>
    public static event Action Updated
    {
        add
        {
            Hook();
            s_updated -= value;
            s_updated += value;
        }
        remove => s_updated -= value;
    }

    private static void Hook()
    {
        if (s_isHooked)
        {
            return;
        }
        s_isHooked = true;
        if (PlayerLoopHooks.GetSubsystemIndex<UpdatePhase>(FrameLoop.Current) < 0)
        {
            EngineLog.Error($"[TimingPlayerLoop] Could not find type '{nameof(UpdatePhase)}' in DefaultPlayerLoop. AutoTimer will not work.");
            return;
        }
        PlayerLoopHooks.InsertSubsystem<UpdatePhase>(typeof(TimingPlayerLoop), 0, static () => Guard.Raise(s_updated));
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Reset()
    {
        s_updated = null;
        s_isHooked = false;
    }
}

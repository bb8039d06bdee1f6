using Engine;
using Engine.Frame;
using Roded.Debugging;

namespace ZARQ.Services;

/// <summary>
/// Who calls the pups takes turns with all else that happens by itself: he waits until the joke is over, nobody speaks and the last
/// call is a while ago. Gifts wait until he is done.
/// </summary>
public static class CallTurns
{
    // In seconds: until a face is in its corner and has said what it wants.
    private const float CALL_DURATION = 6;

    // In seconds, from one call to the next, whoever it is.
    private const float REST = 25;

    private static double s_calledAt = double.NegativeInfinity;

    /// <summary>Somebody calls just now.</summary>
    public static bool IsSomebodyCalling => Clock.Now < s_calledAt + CALL_DURATION;

    public static bool CanCall => Clock.Now >= s_calledAt + REST && !VOController.IsPlaying && Locator.Get<SandboxCameraService>()?.Spotlight is not { IsThingAtWork: true };

    /// <summary>Said by whoever begins to call; the log of a development game lists them all.</summary>
    public static void Take(string who)
    {
        s_calledAt = Clock.Now;
        Devorni.LogFormat("Calls", "{0} calls at {1:0} s", who, Clock.Now);
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset() => s_calledAt = double.NegativeInfinity;
}

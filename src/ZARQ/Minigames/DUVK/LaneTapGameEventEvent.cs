using ZARQ.Utilities;

namespace ZARQ.Minigames.DUVK;

/// <summary>The player wants the boat in this lane, counted from 1 at the left.</summary>
public sealed class LaneTapGameEventEvent : BaseGameEvent
{
    private LaneTapGameEventEvent()
    {
    }

    public int Lane { get; private init; }

    public static void SendEvent(int lane) => GameEventDispatcher.DispatchEvent(new LaneTapGameEventEvent { Lane = lane });
}

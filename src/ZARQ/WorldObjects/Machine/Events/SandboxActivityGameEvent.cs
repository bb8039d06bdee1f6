using ZARQ.WorldObjects;

namespace ZARQ.Utilities;

/// <summary>An activity of the town began or ended.</summary>
public sealed class SandboxActivityGameEvent : BaseGameEvent
{
    public enum eSandboxActivityStatus
    {
        NONE = 0,
        STARTED = 1,
        ENDED = 2,
    }

    /// <summary>Why it ended.</summary>
    public enum eCompleteDetail
    {
        NONE = 0,
        TREATS = 1,
        EXIT_AREA = 2,
        BACK_BUTTON = 3,
        LOST_VS_AI = 4,
        FINAL_STAGE = 6,
    }

    private SandboxActivityGameEvent()
    {
    }

    public WorldObjectData WorldObjectData { get; private init; }

    public eSandboxActivityStatus Status { get; private init; }

    public eCompleteDetail CompleteDetail { get; private init; }

    public bool PopupEnabled { get; private init; }

    public bool ForceEnd { get; private init; }

    public int PercentScore { get; private init; }

    public static void SendEvent(WorldObjectData worldObjectData, eSandboxActivityStatus status, eCompleteDetail completeDetail, bool popupEnabled, bool forceEnd, int percentScore)
        => GameEventDispatcher.DispatchEvent(new SandboxActivityGameEvent
        {
            WorldObjectData = worldObjectData, Status = status, CompleteDetail = completeDetail,
            PopupEnabled = popupEnabled, ForceEnd = forceEnd, PercentScore = percentScore
        });
}

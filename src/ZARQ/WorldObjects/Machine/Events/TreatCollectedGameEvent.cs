using ZARQ.WorldObjects;

namespace ZARQ.Utilities;

/// <summary>A treat lies somewhere new, or was collected.</summary>
public sealed class TreatCollectedGameEvent : BaseGameEvent
{
    private TreatCollectedGameEvent()
    {
    }

    public TreatController TreatController { get; private init; }

    public bool IsCollected { get; private init; }

    public static void SendEvent(TreatController treatController, bool isCollected)
        => GameEventDispatcher.DispatchEvent(new TreatCollectedGameEvent { TreatController = treatController, IsCollected = isCollected });
}

using Engine.Objects;
using ZARQ.EditorTools;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup cheer when a repair is done.</summary>
[EndsActivity]
public class RepairingBehaviour : WorldObjectBehavior, ISpeaker
{
    [Authored]
    protected string m_RepairCompleteVO = "KESTAN_REACTIONS_PRAISE_RANDOM";

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        ZARQAudioManager.Existing?.PlaySFXWithMusicDucking("ZARQ_UI_RequestComplete", 0, 2, 1);
        VOController.PlayVoiceOver(m_RepairCompleteVO);
        if (CurrentWorldObject?.WorldObjectData is not { } data)
        {
            return;
        }
        data.SetActivityCompleted(true);
        SendActivityEvent(data, SandboxActivityGameEvent.eSandboxActivityStatus.STARTED);
        SendActivityEvent(data, SandboxActivityGameEvent.eSandboxActivityStatus.ENDED);
    }

    private static void SendActivityEvent(WorldObjectData data, SandboxActivityGameEvent.eSandboxActivityStatus status)
        => SandboxActivityGameEvent.SendEvent(data, status, SandboxActivityGameEvent.eCompleteDetail.NONE, popupEnabled: false, forceEnd: false, percentScore: 0);
}

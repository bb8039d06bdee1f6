/*
 * Celebrates and reports a repair when the behaviour is deactivated, not when it is triggered.
 * Separately, Validate stores the list of voice lines that GetValue hands out under its key; until
 * then that list is empty.
 */
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.EditorTools;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Cheers when a repair is done.</summary>
public class RepairingBehaviour : WorldObjectBehavior, IValidator
{
    [Authored]
    protected string m_RepairCompleteVO = "KESTAN_REACTIONS_PRAISE_RANDOM";

    private List<VOData> _voData = [];

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        ZARQAudioManager.Existing?.PlaySFXWithMusicDucking("ZARQ_UI_RequestComplete", 0, 2, 1);
        VOController.PlayVoiceOver(m_RepairCompleteVO);
        // Without data nothing is marked or reported, though the sound and the voice have already
        // been started.
        if (CurrentWorldObject?.WorldObjectData is not { } data)
        {
            return;
        }
        data.SetActivityCompleted(true);
        // Both events go out back to back, after the activity is marked completed, so a receiver
        // sees no time between start and end.
        SendActivityEvent(data, SandboxActivityGameEvent.eSandboxActivityStatus.STARTED);
        SendActivityEvent(data, SandboxActivityGameEvent.eSandboxActivityStatus.ENDED);
    }

    public virtual void Validate(bool verbose) => _voData = GetVODataList();

    public virtual object GetValue(string key) => key == PrefabVOData.VODataKey ? _voData : null;

    public virtual List<VOData> GetVODataList() => PrefabVOData.ListOf(m_RepairCompleteVO);

    private static void SendActivityEvent(WorldObjectData data, SandboxActivityGameEvent.eSandboxActivityStatus status)
        => SandboxActivityGameEvent.SendEvent(data, status, SandboxActivityGameEvent.eCompleteDetail.NONE, popupEnabled: false, forceEnd: false, percentScore: 0);
}

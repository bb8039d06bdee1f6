using Engine.Objects;
using ZARQ.Progression;
using ZARQ.WorldObjects;

namespace ZARQ.Missions;

/// <summary>Sends the squad on a mission, unless a pup is at work.</summary>
public class HeroMissionBehaviour : WorldObjectBehavior
{
    private const string EntryPoint = "town";

    [Authored, Needed]
    protected HeroMissionData m_HeroMission;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (ItemProgressionService.PayoffInProgress(checkTreatReachedMeter: true) || WorldObjectInteractionController.IsPupAtWorkElsewhere(CurrentWorldObject))
        {
            CurrentWorldObject?.ForceRestartContext();
            return;
        }
        HeroModeService.StartMission(m_HeroMission, EntryPoint);
    }
}

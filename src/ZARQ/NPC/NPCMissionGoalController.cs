using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Flow;
using ZARQ.Culling;
using ZARQ.Entity;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>The thing that a resident has lost or waits for. It changes its place, but never while it can be seen.</summary>
public class NPCMissionGoalController : WorldObjectBaseController, IMissionRole
{
    public static readonly Vector3 HIDDEN_POSITION = new(9999, 9999, 9999);

    [Authored]
    protected eNPCMissionGoalType m_MissionGoalType;

    [Authored]
    protected ParticleEmitter m_MissionGoalFoundParticle;

    [Authored]
    protected TimelinePlayer m_NPCIndicatorTimeline;

    [Authored]
    protected CullingGroupHandler m_CullingGroupHandler;

    private NPCMissionEntityData m_AssignedEntityData;

    public eNPCMissionGoalType MissionGoalType => m_MissionGoalType;

    [AliveOrNull]
    public ParticleEmitter MissionGoalFoundParticle => IfAlive(m_MissionGoalFoundParticle);

    public bool IsVisible => WorldObject is { } thing && thing.IsVisibleOnScreen(allVisible: true);

    /// <summary>The place of the thing.</summary>
    public NPCMissionEntityData AssignedEntityData => m_AssignedEntityData;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        SetNPCIndicatorStatus(false);
        if (Alive(m_CullingGroupHandler))
        {
            m_CullingGroupHandler.OnBecomeInvisible += OnInvisible;
            AtEnd(() => m_CullingGroupHandler.OnBecomeInvisible -= OnInvisible);
        }
        Hear<NPCMissionGameEvent>(OnMissionEvent);
        UpdatePlace();
    }

    public void SetNPCIndicatorStatus(bool show) => NPCController.SetIndicatorStatus(m_NPCIndicatorTimeline, show);

    public void SetWorldState(NPCMissionEntityData place)
    {
        if (place is not null)
        {
            WorldObject?.Transform.SetPose(place.WorldPosition, Quaternion.FromEuler(place.EulerAngles));
            m_AssignedEntityData = place;
        }
    }

    public void HideObject()
    {
        WorldObject?.Transform.Position = HIDDEN_POSITION;
        m_AssignedEntityData = null;
    }

    public void UnloadObject() => Locator.Get<NPCMissionService>()?.UnloadGoalObject(m_MissionGoalType);

    private void OnInvisible(CullingGroupHandler group) => UpdatePlace();

    private void OnMissionEvent(NPCMissionGameEvent mission)
    {
        if (mission.MissionGoalType == m_MissionGoalType)
        {
            UpdatePlace();
        }
    }

    private void UpdatePlace()
    {
        // A thing that has just been loaded has no place yet.
        if ((IsVisible && m_AssignedEntityData is not null) || !Alive(FlowManager.Existing) || Locator.Get<NPCMissionService>() is not { } missions)
        {
            return;
        }
        var progress = missions.ProgressionManager.GetDataWithGoal(m_MissionGoalType);
        switch (progress?.MissionProgressionState)
        {
            case eMissionProgressionState.NOT_READY or eMissionProgressionState.STANDBY:
                HideObject();
                UnloadObject();
                break;
            case eMissionProgressionState.ACTIVE:
                if (!missions.IsMissionPayoff)
                {
                    SetWorldState(progress.MissionGoalEntityData);
                }
                break;
            case null or eMissionProgressionState.CANCELLED:
                if (Locator.Get<LocationService>()?.GetNPCEntityData(eNPCType.NONE, m_MissionGoalType, NPCMissionEntity.eDataType.DEFAULT, Location.None) is { } place)
                {
                    SetWorldState(place);
                }
                else
                {
                    HideObject();
                }
                UnloadObject();
                break;
        }
    }
}

using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using ZARQ.NPC;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A resident of the town who gives missions: the places for the pup beside the resident, and the resident's states.</summary>
public class NPCController : WorldObjectBaseController, IMissionRole
{
    [Authored]
    protected eNPCType m_NPCType;

    [Authored]
    protected bool m_StartDeactivated;

    [Authored]
    protected CameraZone m_CalloutCameraZone;

    [Authored]
    protected CameraZone m_MissionBriefingCameraZone;

    [Authored]
    protected CameraZone m_CompleteMissionCameraZone;

    /// <summary>The pup's place when the resident thanks it.</summary>
    [Authored]
    protected Transform m_MissionCharacterAnchor;

    /// <summary>The place of the missing thing at that moment.</summary>
    [Authored]
    protected Transform m_MissionGoalAnchor;

    /// <summary>The pup's place when the resident explains the problem.</summary>
    [Authored]
    protected Transform m_MissionBriefingAnchor;

    [Authored]
    protected Transform m_LightingAnchor;

    [Authored]
    protected Transform m_CameraLookAt;

    [Authored]
    protected ParticleEmitter m_MissionGiverIdleParticle;

    /// <summary>Over his head while he calls.</summary>
    [Authored]
    protected TimelinePlayer m_NPCIndicatorTimeline;

    [Authored]
    protected WorldObjectState m_MissionBriefingState;

    [Authored]
    protected WorldObjectState m_RescueMissionPayoffState;

    [Authored]
    protected WorldObjectState m_SelfDestructState;

    /// <summary>He holds it when he says thank you.</summary>
    [Authored]
    protected SceneObject m_OptionalGoalObject;

    /// <summary>The key of a line that he says instead of that of the errand.</summary>
    [Authored]
    protected string m_MissionBriefingVOOverride = eVoiceOverData.NONE;

    public eNPCType NPCType => m_NPCType;

    public bool StartDeactivated => m_StartDeactivated;

    [AliveOrNull]
    public CameraZone CalloutCameraZone => IfAlive(m_CalloutCameraZone);

    [AliveOrNull]
    public CameraZone MissionBriefingCameraZone => IfAlive(m_MissionBriefingCameraZone);

    [AliveOrNull]
    public CameraZone CompleteMissionCameraZone => IfAlive(m_CompleteMissionCameraZone);

    [AliveOrNull]
    public Transform MissionCharacterAnchor => IfAlive(m_MissionCharacterAnchor);

    [AliveOrNull]
    public Transform MissionGoalAnchor => IfAlive(m_MissionGoalAnchor);

    [AliveOrNull]
    public Transform MissionBriefingAnchor => IfAlive(m_MissionBriefingAnchor);

    [AliveOrNull]
    public Transform LightingAnchor => IfAlive(m_LightingAnchor);

    [AliveOrNull]
    public Transform CameraLookAt => IfAlive(m_CameraLookAt);

    [AliveOrNull]
    public ParticleEmitter MissionGiverIdleParticle => IfAlive(m_MissionGiverIdleParticle);

    public string MissionBriefingVOOverride
    {
        get => m_MissionBriefingVOOverride;
        set => m_MissionBriefingVOOverride = value;
    }

    /// <summary>The whole resident is in the picture.</summary>
    public bool IsVisible => WorldObject is { } resident && resident.IsVisibleOnScreen(allVisible: true);

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        CalloutCameraZone?.SetEnabled(false);
        MissionBriefingCameraZone?.SetEnabled(false);
        CompleteMissionCameraZone?.SetEnabled(false);
        SetNPCIndicatorStatus(false);
        if (m_StartDeactivated)
        {
            worldObject.SetObjectActive(false);
        }
        if (worldObject.GetController<AnimationController>() is { Animator: not null } moves)
        {
            moves.KeepAnimatorControllerStateOnDisable = true;
        }
        Hear<CutsceneGameEvent>(OnCutscene);
    }

    public void SetNPCIndicatorStatus(bool show) => SetIndicatorStatus(m_NPCIndicatorTimeline, show);

    public void GoToMissionBriefingState() => GoTo(m_MissionBriefingState);

    public void GoToRescueMissionPayoffState() => GoTo(m_RescueMissionPayoffState);

    public void GoToSelfDestructState() => GoTo(m_SelfDestructState);

    public void SetOptionalGoalObjectEnabled(bool enabled) => IfAlive(m_OptionalGoalObject)?.SetActive(enabled);

    /// <summary>Whether he and the signs over him answer while touches are restricted.</summary>
    public void SetAllowableTouchesStatus(bool allowed)
    {
        if (WorldObject is not { } resident)
        {
            return;
        }
        if (allowed)
        {
            resident.WorldObjectTouchReceiver?.AddToAllowableTouches();
        }
        else
        {
            resident.WorldObjectTouchReceiver?.RemoveFromAllowableTouches();
        }
        resident.GetController<MissionCalloutUIController>()?.SetAllowableTouchesStatus(allowed);
        resident.GetController<MissionGoalUIController>()?.SetAllowableTouchesStatus(allowed);
    }

    internal static void SetIndicatorStatus(TimelinePlayer indicator, bool show)
    {
        if (!Alive(indicator))
        {
            return;
        }
        if (show)
        {
            indicator.SceneObject.SetActive(true);
            indicator.Play();
        }
        else
        {
            indicator.Stop();
            indicator.SceneObject.SetActive(false);
        }
    }

    private void GoTo(WorldObjectState state)
    {
        if (Alive(state))
        {
            WorldObject?.Context?.SetState(state);
        }
    }

    private void OnCutscene(CutsceneGameEvent cutscene)
    {
        if (cutscene.Data.State != CutsceneGameEvent.eCutsceneState.NONE && WorldObject?.GetController<VisualController>() is { IsInitialized: true } visuals)
        {
            visuals.SetVisualContainerActive(cutscene.Data.State == CutsceneGameEvent.eCutsceneState.END);
        }
    }
}

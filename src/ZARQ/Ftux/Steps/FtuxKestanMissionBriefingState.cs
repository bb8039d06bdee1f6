using Engine.Motion;
using Engine.Objects;
using Roded.Audio;
using Roded.Saving;
using Roded.Touches;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.Ftux;

/// <summary>Kestan misses his button, and dots lead to it.</summary>
public sealed class FtuxKestanMissionBriefingState : FtuxState
{
    private const string RADAR_DOTS_LOOP_SFX_TAG = "FtuxRadarDots";
    private const string TIMER_ID = "FtuxKestanMissionBriefingStateTimer";
    private const float RADAR_DOTS_PLAYING_DURATION = 1;

    /// <summary>Shows who has run off with Kestan's button.</summary>
    [Authored]
    private TimelinePlayer m_Timeline;

    // Takes no finger; while it is the only one allowed, nothing answers.
    private readonly TouchHandler m_AllowableTouchHandler = new();

    public override void InitializeGameToThisState()
    {
        base.InitializeGameToThisState();
        SaveManager.Existing?.Save(FtuxService.FTUX_INTRO_DONE_SAVE_KEY, true);
        Locator.Get<Characters.CharacterService>()?.ResetCharacterWorldStates();
        Progression?.ResetTreatCounts();
    }

    public override void OnBegin()
    {
        base.OnBegin();
        SaveManager.Existing?.Save(FtuxService.FTUX_INTRO_DONE_SAVE_KEY, true);
        Hear<NPCMissionGameEvent>(OnMissionEvent);
        Locator.Get<NPCMissionService>()?.StartFtuxMission();
        // This event makes the button vanish from its place.
        NPCMissionGameEvent.SendEvent(NPCMissionGameEvent.eGameEventType.MISSION_BRIEFING_STARTED, eNPCType.Kestan, eNPCMissionGoalType.NONE);
        Locator.Get<WorldObjectService>()?.GetNPC(eNPCType.Kestan)?.GoToMissionBriefingState();
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_CALLPAD_MISSION_INTRO);
        Allow(m_AllowableTouchHandler);
        Locator.Get<RadarService>()?.PlayDotsSFX = false;
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp)
        {
            Locator.Get<RadarService>()?.PlayDotsSFX = true;
        }
    }

    private void OnMissionEvent(NPCMissionGameEvent mission)
    {
        if (mission.GameEventType != NPCMissionGameEvent.eGameEventType.MISSION_BRIEFING_DONE)
        {
            return;
        }
        GameEventDispatcher.RemoveEventHandler<NPCMissionGameEvent>(OnMissionEvent);
        AudioManager.Instance?.PlayLoopingSFX(RADAR_DOTS_LOOP_SFX_TAG, "ZARQ_UI_PathDots_START", "ZARQ_UI_PathDots_LOOP", null, 1, fadeIn: false);
        AtEnd(StopDots);
        StartTimer(TIMER_ID, RADAR_DOTS_PLAYING_DURATION, StopDots);
        if (!Alive(m_Timeline))
        {
            OnTimelineStopped(null);
            return;
        }
        m_Timeline.Stopped += OnTimelineStopped;
        AtEnd(() => IfAlive(m_Timeline)?.Stopped -= OnTimelineStopped);
        m_Timeline.Play();
    }

    private static void StopDots() => AudioManager.Existing?.StopLoopingSFX(RADAR_DOTS_LOOP_SFX_TAG, fadeOut: true);

    private void OnTimelineStopped(TimelinePlayer timeline)
    {
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_CALLPAD_MISSION_HINT_DOT);
        OnEnd();
    }
}

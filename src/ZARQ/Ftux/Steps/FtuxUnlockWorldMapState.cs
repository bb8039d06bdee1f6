using Engine.Objects;
using ZARQ.Characters;
using ZARQ.GameScene;
using ZARQ.Missions;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;

namespace ZARQ.Ftux;

/// <summary>Kestan thanks for the mission, and gives his blue button to the child: it opens the globe.</summary>
public class FtuxUnlockWorldMapState : FtuxState
{
    private const float END_STATE_DELAY = 1.5f;
    private const string TIMER_ID = "FtuxUnlockWorldMapStateTimer";
    private const int ShownPriority = 20;

    /// <summary>The step with the mission, to which a player returns who hasn't done it.</summary>
    [Authored]
    protected FtuxState m_PreviousState;

    public override void InitializeGameToThisState()
    {
        base.InitializeGameToThisState();
        PreparePups();
        ReadyPayoffOr(m_PreviousState);
    }

    public override void OnBegin()
    {
        base.OnBegin();
        Hear<NPCMissionGameEvent>(OnMissionEvent);
        Progression?.HeroMissionPayoffTreatOverride = 0;
        SetPayoffCamera(ShownPriority);
        VOController.SetVOTypeEnabled(eVOType.HERO_MISSION_PAYOFF_REWARD, false);
    }

    protected virtual void PreparePups()
    {
        if (Locator.Get<CharacterService>() is not { } pups)
        {
            return;
        }
        if (IfAlive(Lesson?.GetState(nameof(eFtuxStep.MIREL_MISSION)) as FtuxMirelMissionState)?.LirraLoadAnchor is { } place)
        {
            pups.OverrideSerializedData(CharacterName.LIRRA, place.Position, place.Euler);
        }
        pups.InitialCurrentCharacterName = CharacterName.LIRRA;
    }

    protected virtual void OnThanked()
    {
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp)
        {
            VOController.SetVOTypeEnabled(eVOType.HERO_MISSION_PAYOFF_REWARD, true);
            Progression?.HeroMissionPayoffTreatOverride = -1;
        }
    }

    private void OnMissionEvent(NPCMissionGameEvent mission)
    {
        if (mission.GameEventType != NPCMissionGameEvent.eGameEventType.TREAT_GIVEN)
        {
            return;
        }
        GameEventDispatcher.RemoveEventHandler<NPCMissionGameEvent>(OnMissionEvent);
        OnThanked();
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_CALLPAD_APPEARS);
        SetTouches(false);
        GetFtuxController<FtuxController>()?.BringButton(eUIHandlerType.WORLD_MAP);
        if (Display(eUIHandlerType.WORLD_MAP) is WorldMapUIHandler map)
        {
            map.PlayFTUXScaleUp(() => map.PlayFTUXGoToDefaultAnchor(OnButtonThere));
        }
        else
        {
            OnButtonThere();
        }
    }

    private void OnButtonThere()
    {
        SetPayoffCamera(0);
        if (IsRunning)
        {
            StartTimer(TIMER_ID, END_STATE_DELAY, OnEnd);
        }
    }

    private static void SetPayoffCamera(int priority)
    {
        if (Locator.Get<HeroModeService>()?.PayoffCamera is { } camera)
        {
            camera.Priority = priority;
        }
    }
}

using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Missions;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Ftux;

/// <summary>Kestan thanks for the first mission, and a badge shows what Lirra can do.</summary>
public sealed class FtuxLirraBadgeState : FtuxState
{
    private const float ON_END_DELAY = 2;
    private const string DELAY_TIMER_ID = "FtuxUnlockBoostPadsStateTimer";
    private const int INDEX_UNLOCKED_BEFORE_THIS_STATE = 2;

    /// <summary>The step with the mission, to which a player returns who hasn't done it.</summary>
    [Authored]
    private FtuxState m_PreviousState;

    /// <summary>Where Lirra waits until she is needed.</summary>
    [Authored, Needed]
    private Transform m_LirraStands;

    private bool m_IsBadgeShown;

    public override void InitializeGameToThisState()
    {
        base.InitializeGameToThisState();
        // Kestan begins to thank as soon as the town is there: the usual lines must be off by then.
        SetTalk(false);
        Locator.Get<CharacterService>()?.ResetCharacterWorldStates();
        ReadyPayoffOr(m_PreviousState);
        UnlockPrizeLevel(INDEX_UNLOCKED_BEFORE_THIS_STATE, -1);
        Locator.Get<CharacterService>()?.OverrideSerializedData(CharacterName.LIRRA, m_LirraStands.Position, m_LirraStands.Euler);
    }

    public override void OnBegin()
    {
        base.OnBegin();
        SetTalk(false);
        Progression?.DoubleTreatRadius = true;
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_HERO_MISSION_PAYOFF_PRAISE);
        Locator.Get<HeroModeService>()?.DisableService();
        Hear<NPCMissionGameEvent>(OnMissionEvent);
        SetTouches(false);
        // The badge lies in an area that isn't loaded from here.
        m_IsBadgeShown = false;
        Locator.Get<SandboxAreaService>()?.KeepAreas(Lesson, Location.PetSalon);
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (!m_IsBadgeShown && GetWorldObjectwithTag(eWorldObjectTag.FTUX_LIRRA_BOOST_PAD_BADGE)?.GetController<LockBadgeController>() is { IsInitialized: true } badge)
        {
            m_IsBadgeShown = true;
            badge.Show();
        }
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp)
        {
            SetTalk(true);
            Progression?.DoubleTreatRadius = false;
        }
    }

    private static void SetTalk(bool isOn)
    {
        VOController.SetVOTypeEnabled(eVOType.HERO_MISSION_PAYOFF, isOn);
        VOController.SetVOTypeEnabled(eVOType.PRIZE_ITEM_PAYOFF, isOn);
        VOController.SetVOTypeEnabled(eVOType.REACTIONS, isOn);
    }

    private void OnMissionEvent(NPCMissionGameEvent mission)
    {
        SetTouches(false);
        if (mission.GameEventType == NPCMissionGameEvent.eGameEventType.TREAT_GIVEN)
        {
            GameEventDispatcher.RemoveEventHandler<NPCMissionGameEvent>(OnMissionEvent);
            StartTimer(DELAY_TIMER_ID, ON_END_DELAY, OnThanked);
        }
    }

    private void OnThanked()
    {
        if (Display(eUIHandlerType.TREAT_COUNTER) is TreatCounterUIHandler meter)
        {
            // The box wiggles once.
            meter.PlayGiftBoxWiggle();
            meter.StopGiftBoxWiggle();
        }
        OnEnd();
    }
}

using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A field with a ball, a goalkeeper and a row of dots for the goals. It is played for as long as a pup is on it.</summary>
public class SoccerGameBehavior : GoalGameBehavior
{
    /// <summary>The trigger for the prop that shows the score.</summary>
    public const string TRIGGER = "Stage_0{0}";

    public const float RESPAWN_TIME_LAST = 5;

    [Authored]
    protected int m_ScoreToCompleteActivity = 3;

    [Authored]
    protected string m_ScoreBoardSpriteName = "Minigame_Soccerball";

    [Authored]
    protected eInteractionType m_InteractionType;

    [Authored, Needed]
    protected BallBehavior m_SoccerBall;

    /// <summary>The lock of the ball. Nobody can play before it is won.</summary>
    [Authored]
    protected LockedItemController m_SoccerBallLockedController;

    protected MinigameUIHandler m_MinigameScoreboard;
    protected bool m_IsDoingPayoff;
    private bool m_SoccerUnlocked;
    private bool m_DidZoneUpdate;
    private bool m_InInsideSoccerField;
    private bool m_HasPendingTreatPostPayoff;
    private ItemProgressionService m_CharacterProgressionService;
    private TreatPayoffBehaviour m_TreatPayoffBehaviour;

    private bool IsBallUnlocked => !Alive(m_SoccerBallLockedController) || !m_SoccerBallLockedController.IsLocked;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_SoccerBall.OnGoal += OnGoal;
        AtEnd(() => m_SoccerBall.OnGoal -= OnGoal);
        m_MinigameScoreboard = Scoreboard.Find();
        Hear<CharacterChangeGameEvent>(OnCharacterChanged);
    }

    public override void Dispose()
    {
        StopWatchingScoreboard();
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (!m_IsDoingPayoff)
        {
            return;
        }
        (m_PlayedIntroVO, m_IsDoingPayoff, m_HasPendingTreatPostPayoff) = (false, false, true);
        m_CharacterProgressionService = Locator.Get<CharacterProgressionService>();
        m_TreatPayoffBehaviour = CurrentWorldObject?.GetBehaviour<TreatPayoffBehaviour>();
        if (!IsPlayedPupInZone)
        {
            // It has left during the joke, when nobody listened.
            ResetGame(null);
        }
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        TryEnter(caster);
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        WaitForTreats();
        if (!m_SoccerUnlocked)
        {
            m_SoccerUnlocked = IsBallUnlocked;
        }
        else if (!m_DidZoneUpdate && !m_HasPendingTreatPostPayoff)
        {
            TryEnter(caster);
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        ResetGame(caster);
    }

    public override void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
        base.OnZoneCancelled(caster);
        ResetGame(caster);
    }

    /// <summary>Brings it back after something else has been shown.</summary>
    public void ResetScoreboard()
    {
        if (m_InInsideSoccerField)
        {
            ShowOnlyScoreBoard();
        }
    }

    /// <summary>The whole game is won.</summary>
    protected void Win(int percentScore)
    {
        HideScoreboard();
        IfAlive(m_UIService)?.GetUIHandler(eUIHandlerType.TREAT_COUNTER)?.Show(snap: false);
        m_IsDoingPayoff = true;
        m_SoccerBall.SetRespawnTime(RESPAWN_TIME_LAST);
        m_ScoreCount = 0;
        MarkCompleted(true);
        Tell(SandboxActivityGameEvent.eSandboxActivityStatus.ENDED, SandboxActivityGameEvent.eCompleteDetail.TREATS, percentScore);
    }

    protected void FillDots() => IfAlive(m_MinigameScoreboard)?.FillDots(m_ScoreCount);

    private void OnGoal()
    {
        CountGoal();
        FillDots();
        Celebrate(m_SoccerBall, string.Format(TRIGGER, m_ScoreCount));
        if (m_ScoreCount < m_ScoreToCompleteActivity)
        {
            m_SoccerBall.SetRespawnTime(RESPAWN_TIME_DEFAULT);
        }
        else
        {
            VOController.PlayVoiceOver(Victory);
            ZARQAudioManager.Existing?.PlaySFXWithMusicDucking("ZARQ_Jingle_ACWinner");
            Win(percentScore: 100);
            IfAlive(m_LeftRightBehaviour)?.SetSpeed(m_LeftRightBehaviour.DefaultSpeed);
            HideMarkers();
            CurrentWorldObject?.ForceEndCurrentState();
        }
        CurrentWorldObject?.SaveState();
    }

    private void TryEnter(ZoneDetectionCasterController caster)
    {
        if (Locator.Get<InteractionService>()?.IsInteractionTypeEnabled(m_InteractionType) is false)
        {
            return;
        }
        m_SoccerUnlocked = IsBallUnlocked;
        if (!m_SoccerUnlocked || !Alive(caster.Character) || !ReferenceEquals(caster.Character, PupToCome))
        {
            return;
        }
        m_DidZoneUpdate = m_InInsideSoccerField = true;
        ShowOnlyScoreBoard();
        TryChangeLirraHeight(isUp: false);
        if (Locator.Get<HintService>() is { } hints)
        {
            Hold(hints.AreaHintsOff);
        }
        Tell(SandboxActivityGameEvent.eSandboxActivityStatus.STARTED, SandboxActivityGameEvent.eCompleteDetail.NONE, 0);
        PlayIntro();
    }

    private void ShowOnlyScoreBoard()
    {
        Scoreboard.ShowOnly(m_MinigameScoreboard, m_ScoreToCompleteActivity, m_ScoreCount, m_ScoreBoardSpriteName);
        if (m_DidZoneUpdate && Alive(m_MinigameScoreboard))
        {
            StopWatchingScoreboard();
            m_MinigameScoreboard.StatusChangeAction += OnScoreboardStatusChanged;
        }
    }

    // If something has hidden the score, it is shown again with the next goal.
    private void OnScoreboardStatusChanged(EliteUIPanel.ePanelStatus status)
    {
        if (status is EliteUIPanel.ePanelStatus.HIDDEN or EliteUIPanel.ePanelStatus.HIDING)
        {
            StopWatchingScoreboard();
            m_DidZoneUpdate = false;
        }
    }

    private void StopWatchingScoreboard() => IfAlive(m_MinigameScoreboard)?.StatusChangeAction -= OnScoreboardStatusChanged;

    private void HideScoreboard()
    {
        StopWatchingScoreboard();
        IfAlive(m_MinigameScoreboard)?.Hide(snap: false);
        m_DidZoneUpdate = false;
    }

    // The scoreboard gives way to the treats of the game before.
    private void WaitForTreats()
    {
        if (!m_HasPendingTreatPostPayoff || IfAlive(m_CharacterProgressionService)?.HasPendingTreat() == true || IfAlive(m_TreatPayoffBehaviour)?.IsInstantiatingTreats == true)
        {
            return;
        }
        m_HasPendingTreatPostPayoff = false;
        (m_CharacterProgressionService, m_TreatPayoffBehaviour) = (null, null);
        ResetScoreboard();
    }

    private void ResetGame(ZoneDetectionCasterController caster)
    {
        // Others come and go while the player's pup plays on.
        if (!m_InInsideSoccerField || (Alive(caster) && Alive(caster.Character) && !caster.Character.IsCurrentCharacter))
        {
            return;
        }
        (m_InInsideSoccerField, m_HasPendingTreatPostPayoff) = (false, false);
        HideScoreboard();
        IfAlive(m_UIService)?.ShowDefaults(snap: false);
        TryChangeLirraHeight(isUp: true);
        if (Locator.Get<HintService>() is { } hints)
        {
            GiveBack(hints.AreaHintsOff);
        }
        if (m_ScoreCount < m_ScoreToCompleteActivity)
        {
            MarkCompleted(false);
            Tell(SandboxActivityGameEvent.eSandboxActivityStatus.ENDED, SandboxActivityGameEvent.eCompleteDetail.EXIT_AREA, (int)(100f * m_ScoreCount / m_ScoreToCompleteActivity));
        }
    }

    private void OnCharacterChanged(CharacterChangeGameEvent change)
    {
        if (!m_InInsideSoccerField)
        {
            return;
        }
        // The next one may stand elsewhere, and begins anew where it stands in the field.
        ResetGame(null);
        if (Locator.Get<CharacterService>()?.CurrentCharacter is { CharacterName: CharacterName.LIRRA } flier)
        {
            TryChangeLirraHeight(isUp: true, flier);
        }
    }
}

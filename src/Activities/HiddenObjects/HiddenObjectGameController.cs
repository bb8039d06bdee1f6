using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>A ride along the shore by surfboard, to look for hidden things. After every few finds the pup does a trick.</summary>
public class HiddenObjectGameController : WorldObjectBaseController
{
    private const int DOTS_AT_REST = 2;

    [Authored]
    protected string m_CounterSpriteName = "Minigame_Bar_MeteorSoccer";

    [Authored, Needed]
    protected HiddenObjectDifficultyData m_DifficultyData;

    [Authored, Needed]
    protected ViewportMovementBehaviour m_MovementBehaviour;

    [Authored, Needed]
    protected ViewportSpawningBehaviour m_SpawningBehaviour;

    [Authored]
    protected WorldObjectBehavior m_WinLoadingScreenBehaviour;

    [Authored]
    protected eAnimationEvent m_SurfTrickEvent = eAnimationEvent.PUP_TRICK;

    /// <summary>A trick at each so many points.</summary>
    [Authored]
    protected int m_ScoreMultipleOf = 4;

    [Authored]
    protected string m_LoadState = "LoadState";

    [Authored]
    protected string m_GameplayState = "GameplayState";

    [Authored]
    protected List<string> m_CleanupStates = ["CompletedState", "CancelState"];

    protected MinigameUIHandler m_MinigameUIHandler;
    protected CharacterAnimationController m_CurrentCharacterAnimationController;
    protected bool m_GameStarted;
    protected int m_ScoreChecked;

    public HiddenObjectDifficultyData DifficultyData => m_DifficultyData;

    /// <summary>How many pieces of the shore have come so far.</summary>
    public int ObjectsSpawned => m_SpawningBehaviour.ObjectsSpawned;

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (!m_GameStarted || !Alive(m_MinigameUIHandler))
        {
            return;
        }
        if (m_MinigameUIHandler.ScoreFillPercentage >= 1)
        {
            m_GameStarted = false;
            m_DifficultyData.SaveCompletionCount();
            IfAlive(m_WinLoadingScreenBehaviour)?.TriggerBehavior();
            return;
        }
        var score = m_MinigameUIHandler.Score;
        if (score % m_ScoreMultipleOf == 0 && score != m_ScoreChecked)
        {
            m_ScoreChecked = score;
            IfAlive(m_CurrentCharacterAnimationController)?.TriggerAnimationEvent(m_SurfTrickEvent);
        }
    }

    public void CacheCharacterAnimController() => m_CurrentCharacterAnimationController = Pup?.GetCharacterController<CharacterAnimationController>();

    protected override void OnStateBegin(string state)
    {
        if (state == m_LoadState)
        {
            Prepare();
        }
        else if (state == m_GameplayState)
        {
            m_GameStarted = true;
        }
        else if (m_CleanupStates.Contains(state))
        {
            m_GameStarted = false;
            SetBar(DOTS_AT_REST);
            (m_MinigameUIHandler, m_CurrentCharacterAnimationController) = (null, null);
            m_DifficultyData.ClearLoadedDifficulty();
        }
    }

    private void Prepare()
    {
        m_DifficultyData.ClearLoadedDifficulty();
        var difficulty = m_DifficultyData.GetDifficulty();
        m_MovementBehaviour.CurrentSpeed = difficulty.WorldScrollingSpeed;
        m_MinigameUIHandler = Locator.Get<UIService>()?.GetUIHandler<MinigameUIHandler>();
        IfAlive(m_MinigameUIHandler)?.SetIconSprite(m_CounterSpriteName);
        SetBar(difficulty.MaxCollectibles);
        m_ScoreChecked = 0;
        CacheCharacterAnimController();
    }

    private void SetBar(int dots)
    {
        IfAlive(m_MinigameUIHandler)?.SetTileCount(dots);
        IfAlive(m_MinigameUIHandler)?.FillDots(0);
    }
}

using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Pausing;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Runs the game in which whales are washed, and counts the clean ones.</summary>
public sealed class GRIQMinigameContext : MinigameContext
{
    public const string PLAYED_MISSION_COUNT_SAVE_KEY = "GRIQCount";

    private const string DotSound = "ZARQ_UI_LastMissionDot";

    [Authored, Needed]
    private WhaleSpawnController m_WhaleSpawnController;

    [Authored, Needed]
    private GRIQRaycastController m_GRIQRaycastController;

    [Authored, Needed]
    private GRIQTambloController m_GRIQTambloController;

    [Authored, Needed]
    private GRIQObstaclesController m_GRIQObstaclesController;

    [Authored]
    private List<GRIQParalaxController> m_GRIQParalaxControllers = [];

    [Authored, Needed]
    private GRIQTambloDifficultyData m_GRIQTambloDifficultyData;

    /// <summary>Grows with the game.</summary>
    [Authored]
    private GrowingMusic m_Music;

    /// <summary>A player who has washed all whales within this number of seconds gets one more.</summary>
    [Authored]
    private float m_QuickRound = 60;

    [Authored]
    private string m_MoreVO = "";

    private MinigameUIHandler m_MinigameScoreboard;
    private int m_WhalesLeftToWash;
    private int m_TotalWhalesToWash;
    private float m_WashTime;
    private bool m_HasMore;

    public WhaleSpawnController WhaleSpawnController => m_WhaleSpawnController;

    public GRIQRaycastController GRIQRaycastController => m_GRIQRaycastController;

    public GRIQTambloController GRIQTambloController => m_GRIQTambloController;

    public GRIQObstaclesController GRIQObstaclesController => m_GRIQObstaclesController;

    public GRIQTambloDifficultyData GRIQTambloDifficultyData => m_GRIQTambloDifficultyData;

    public GRIQTambloDifficultyData.DifficultySetting Difficulty => m_GRIQTambloDifficultyData.GetDifficulty();

    public int TotalWhalesToWash => m_TotalWhalesToWash;

    /// <summary>The whale that is being washed is the last one, unless a quick player gets one more.</summary>
    public bool IsLastWhale => m_WhalesLeftToWash == 1 && m_TotalWhalesToWash > 1;

    /// <summary>How much faster than the first whale the one that comes now is.</summary>
    public float Hurry => Maths.Lerp(1, Difficulty.m_FasterAtEnd, (float)(m_TotalWhalesToWash - m_WhalesLeftToWash) / Math.Max(1, m_TotalWhalesToWash - 1));

    /// <summary>Seconds until a whale washes herself.</summary>
    public float PatienceForWhale => MathF.Min(m_GRIQTambloDifficultyData.m_TimeBeforeAutoComplete, m_GRIQTambloDifficultyData.m_TimeForAllWhales / m_TotalWhalesToWash);

    public override void Initialize(Dictionary<string, object> initializationParameters)
    {
        base.Initialize(initializationParameters);
        SelectDifficulty();
        SetMinigameScoreboard();
        m_WhaleSpawnController.Initialize(this);
        m_GRIQRaycastController.Initialize(this);
        m_GRIQTambloController.Initialize();
        m_GRIQObstaclesController.Initialize(this);
        m_GRIQParalaxControllers.ForEach(static layer => layer.Initialize());
    }

    public override void UpdateContext(float deltaTime)
    {
        base.UpdateContext(deltaTime);
        if (PauseManager.Instance.IsPaused)
        {
            return;
        }
        m_WashTime += CurrentMinigameState is GRIQGameplayState ? deltaTime : 0;
        m_WhaleSpawnController.ManualUpdate(deltaTime);
        m_GRIQRaycastController.ManualUpdate(deltaTime);
        m_GRIQTambloController.ManualUpdate(deltaTime);
        m_GRIQObstaclesController.ManualUpdate(deltaTime);
        m_GRIQParalaxControllers.ForEach(layer => layer.ManualUpdate(deltaTime));
    }

    /// <summary>A whale is clean, whether the player or the whale itself has washed it.</summary>
    public void OnWhaleWashGameplayDone()
    {
        m_WhalesLeftToWash--;
        if (m_WhalesLeftToWash == 0 && m_WashTime < m_QuickRound && !m_HasMore)
        {
            m_HasMore = true;
            m_WhalesLeftToWash++;
            m_TotalWhalesToWash++;
            IfAlive(m_MinigameScoreboard)?.SetTileCount(m_TotalWhalesToWash);
            VOController.PlayVoiceOver(m_MoreVO);
        }
        IfAlive(m_MinigameScoreboard)?.FillDots(m_TotalWhalesToWash - m_WhalesLeftToWash);
        AudioManager.Existing?.PlaySFX(DotSound);
        IfAlive(m_Music)?.SetProgress(1 - (float)m_WhalesLeftToWash / m_TotalWhalesToWash);
        if (m_WhalesLeftToWash == 0)
        {
            Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.PAUSE)?.Hide(false);
        }
    }

    /// <summary>She has left: the next one comes, or the end.</summary>
    public void OnWhalePayoffDone(GRIQGameplayInnerState state)
    {
        if (m_WhalesLeftToWash > 0)
        {
            state.OnEnd();
            return;
        }
        OnAllWhalesWashDone();
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_WhaleSpawnController)?.Dispose();
        IfAlive(m_GRIQRaycastController)?.Dispose();
        IfAlive(m_GRIQTambloController)?.Dispose();
        IfAlive(m_GRIQObstaclesController)?.Dispose();
        m_MinigameScoreboard = null;
    }

    private void OnAllWhalesWashDone()
    {
        m_GRIQTambloDifficultyData.SaveMinigameCompletion();
        CurrentMinigameState?.OnEnd();
    }

    private void SelectDifficulty()
    {
        m_GRIQTambloDifficultyData.PreloadDifficulty();
        var count = Difficulty.m_WhaleCount;
        m_WhalesLeftToWash = m_TotalWhalesToWash = count.Min < count.Max ? SharedRandom.Range(count.Min, count.Max) : count.Min;
    }

    private void SetMinigameScoreboard()
    {
        m_MinigameScoreboard = Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.COUNTER) as MinigameUIHandler;
        IfAlive(m_MinigameScoreboard)?.SetTileCount(m_TotalWhalesToWash);
        IfAlive(m_MinigameScoreboard)?.FillDots(0);
    }
}

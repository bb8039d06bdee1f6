using System;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Minigames.QELT;

/// <summary>The street passes by until nobody has found a cow for a while.</summary>
public sealed class QELTGameplayIdleState : QELTGameplayInnerState
{
    // How much of the time for a cow passes before one is shown, and how many seconds at least.
    private const float OfItsTime = 0.45f;
    private const float ShortestWait = 1;

    [Authored, Needed]
    private QELTDifficultyData m_DifficultyData;

    private readonly ManualUpdateTimer m_HintTimer = new(0) { IsHandlingPauseManager = true };

    public QELTGameplayIdleState() => Run(m_HintTimer, OnEnd);

    public override void OnBegin()
    {
        base.OnBegin();
        var difficulty = m_DifficultyData.GetDifficulty();
        m_HintTimer.Start(Math.Clamp(CurrentMinigameContext.TimeForNextCow * OfItsTime, ShortestWait, m_DifficultyData.m_SlowdownHintDelay));
        CurrentMinigameContext.SetSpeed(difficulty.m_WorldScrollingSpeed * Maths.Lerp(1, difficulty.m_FasterAtEnd, (float)CurrentMinigameContext.CowsSpotted / CurrentMinigameContext.MaxCow));
    }
}

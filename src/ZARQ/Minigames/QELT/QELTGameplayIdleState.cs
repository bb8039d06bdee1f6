using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Characters;
using ZARQ.StateMachines;
using ZARQ.Utilities;

namespace ZARQ.Minigames.QELT;

/// <summary>The street passes by until nobody has found a cow for a while.</summary>
public sealed class QELTGameplayIdleState : QELTGameplayInnerState
{
    [Authored, Needed]
    private QELTDifficultyData m_DifficultyData;

    private readonly ManualUpdateTimer m_HintTimer = new(0) { IsHandlingPauseManager = true };

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_HintTimer.OnDone = OnEnd;
    }

    public override void OnBegin()
    {
        base.OnBegin();
        var difficulty = m_DifficultyData.GetDifficulty();
        var found = Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<CowSpottingController>()?.CowsSpotted ?? 0;
        m_HintTimer.Start(m_DifficultyData.m_SlowdownHintDelay);
        CurrentMinigameContext.SetSpeed(difficulty.m_WorldScrollingSpeed * Maths.Lerp(1, difficulty.m_FasterAtEnd, (float)found / difficulty.m_MaxCowsToSpot));
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        m_HintTimer.UpdateTimer(deltaTime);
    }

    public override void OnEnd()
    {
        m_HintTimer.Stop();
        base.OnEnd();
    }

    public override void OnCancel()
    {
        base.OnCancel();
        m_HintTimer.Stop();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_HintTimer.Stop();
        m_HintTimer.OnDone = null;
    }
}

using Engine.Objects;
using ZARQ.Services;
using ZARQ.Services.Minigames;
using ZARQ.UI;

namespace ZARQ.Minigames.QELT;

/// <summary>The street nearly stands still, and a hand shows where the cow is.</summary>
public sealed class QELTGameplaySlowdownState : QELTGameplayInnerState
{
    private const string HintLine = "QELT_LIRRA_HINT_A";

    [Authored, Needed]
    private QELTDifficultyData m_QELTDifficultyData;

    [AliveOrNull]
    private static HandHintUIHandler Hand => Locator.Get<UIService>()?.Hand;

    public override void OnBegin()
    {
        base.OnBegin();
        if (CurrentMinigameContext.HintCow?.GetController<CowObjectController>() is not { } cow)
        {
            OnEnd();
            return;
        }
        AtEnd(OnStateExit);
        cow.AttractAttention();
        CurrentMinigameContext.SetSpeed(m_QELTDifficultyData.m_SlowdownSpeed);
        VOController.PlayVoiceOver(HintLine);
        Hand?.PlayHintUnderTransform(cow.TapHintTransform, Locator.Get<MinigameCameraService>()?.MainCamera);
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (CurrentMinigameContext.HintCow is not { } cow || QELTGameplayContext.HasPassed(cow.Transform))
        {
            OnEnd();
        }
    }

    private void OnStateExit()
    {
        Hand?.StopHint();
        CurrentMinigameContext.HintCow = null;
    }
}

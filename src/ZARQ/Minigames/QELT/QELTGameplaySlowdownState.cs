using System;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Services.Minigames;
using ZARQ.UI;

namespace ZARQ.Minigames.QELT;

/// <summary>The street nearly stands still, and a hand shows where the cow is. Who still doesn't find her gets help from Lirra.</summary>
public sealed class QELTGameplaySlowdownState : QELTGameplayInnerState
{
    private const string HintLine = "QELT_LIRRA_HINT_A";

    // Seconds until Lirra has found her herself, and how much of the time for a cow that may be.
    private const float ShortestPatience = 2.5f;
    private const float LongestPatience = 6;
    private const float OfItsTime = 0.35f;

    [Authored, Needed]
    private QELTDifficultyData m_QELTDifficultyData;

    private float _patience;

    [AliveOrNull]
    private static HandHintUIHandler Hand => Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.HAND_HINT) as HandHintUIHandler;

    public override void OnBegin()
    {
        base.OnBegin();
        _patience = Math.Clamp(CurrentMinigameContext.GetTimeForNextCow(m_QELTDifficultyData) * OfItsTime, ShortestPatience, LongestPatience);
        if (CurrentMinigameContext.HintCow?.GetController<CowObjectController>() is not { } cow)
        {
            OnEnd();
            return;
        }
        cow.AttractAttention();
        CurrentMinigameContext.SetSpeed(m_QELTDifficultyData.m_SlowdownSpeed);
        VOController.PlayVoiceOver(HintLine);
        Hand?.PlayHintUnderTransform(cow.TapHintTransform, Locator.Get<MinigameCameraService>()?.MainCamera);
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        _patience -= deltaTime;
        if (CurrentMinigameContext.HintCow is not { } cow || QELTGameplayContext.HasPassed(cow.Transform))
        {
            OnEnd();
        }
        else if (_patience <= 0)
        {
            _patience = LongestPatience;
            cow.GetController<CowObjectController>()?.Find();
        }
    }

    public override void OnEnd()
    {
        base.OnEnd();
        OnStateExit();
    }

    public override void OnCancel()
    {
        base.OnCancel();
        OnStateExit();
    }

    private void OnStateExit()
    {
        Hand?.StopHint();
        CurrentMinigameContext.HintCow = null;
    }
}

using Engine.Objects;
using ZARQ.EditorTools;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Says what a pizza still lacks, and shakes the checkmark once there is anything on it.</summary>
public class PizzaCheckmarkHintBehaviour : WorldObjectBehavior, ISpeaker
{
    private const float DEFAULT_VO_HINT_DELAY = 8;

    [Authored]
    private DrawController m_DrawController;

    [Authored]
    private StampController m_StampController;

    [Authored]
    private string m_VOWhenFlavourAmountLimitReached = "NONE";

    [Authored]
    private string m_VOTapCheckmark = "NONE";

    [Authored]
    private string m_VOAddSomething = "NONE";

    private readonly ManualUpdateTimer m_HintTimer = new(DEFAULT_VO_HINT_DELAY) { IsHandlingPauseManager = true };

    public PizzaCheckmarkHintBehaviour() => Run(m_HintTimer, OnHintTimerDone);

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        IfAlive(m_DrawController)?.OnDrawingAction += OnDrawing;
        IfAlive(m_StampController)?.OnStampingAction += OnStamping;
        if (IsSet(m_VOWhenFlavourAmountLimitReached))
        {
            IfAlive(m_StampController)?.OnAmountLimitReachedAction += OnAmountLimitReached;
        }
        AtEnd(StopListening);
        m_HintTimer.Start();
    }

    private static bool IsSet(string line) => !string.IsNullOrEmpty(line) && line != "NONE";

    private static void ShakeCheckmark() => Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.CHECKMARK_BUTTON)?.Shake(loop: true);

    private void OnDrawing()
    {
        m_DrawController.OnDrawingAction -= OnDrawing;
        ShakeCheckmark();
    }

    private void OnStamping()
    {
        m_StampController.OnStampingAction -= OnStamping;
        ShakeCheckmark();
    }

    private void OnAmountLimitReached()
    {
        m_StampController.OnAmountLimitReachedAction -= OnAmountLimitReached;
        VOController.PlayVoiceOver(m_VOWhenFlavourAmountLimitReached);
    }

    private void OnHintTimerDone()
    {
        if (m_DrawController is { IsEmpty: true } && Alive(m_DrawController) || m_StampController is { Count: 0 } && Alive(m_StampController))
        {
            if (IsSet(m_VOAddSomething))
            {
                VOController.PlayVoiceOver(m_VOAddSomething);
            }
        }
        else if (IsSet(m_VOTapCheckmark) && (Alive(m_DrawController) || Alive(m_StampController)))
        {
            VOController.TryPlayPerSessionVO(m_VOTapCheckmark, maxTimesPlayed: 1);
        }
        m_HintTimer.Start();
    }

    private void StopListening()
    {
        IfAlive(m_DrawController)?.OnDrawingAction -= OnDrawing;
        IfAlive(m_StampController)?.OnStampingAction -= OnStamping;
        IfAlive(m_StampController)?.OnAmountLimitReachedAction -= OnAmountLimitReached;
    }
}

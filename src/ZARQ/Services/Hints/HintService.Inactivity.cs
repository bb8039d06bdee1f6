using System;
using Engine.Motion;
using Engine.Numbers;
using ZARQ.UI;
using ZARQ.Utilities;

namespace ZARQ.Services;

// During an activity, a player who does nothing is shown what to do, or the way out.
public partial class HintService
{
    public enum eInactivityHintType
    {
        NONE = 0,
        TAP_HINT = 1,
        CIRCLE_HINT = 2,
        VO_ONLY_HINT = 3,

        /// <summary>The caller shows a hand of its own.</summary>
        CUSTOM_TAP_HINT = 4,
    }

    public const float INACTIVITY_DURATION = 8;
    public const int LEAVING_ACTIVITY_HINT_THRESHOLD = 3;
    public const float LEAVING_ACTIVITY_HINT_SHAKE_DURATION = 1.5f;

    public static readonly Vector3 DEFAULT_INACTIVITY_HINT_POSITION = Vector3.Zero;
    public static readonly Vector3 LEAVING_ACTIVITY_HINT_SHAKE_STRENGTH = new(5, 5, 0);

    private readonly ManualUpdateTimer m_InactivityHintTimer = new(INACTIVITY_DURATION) { IsHandlingPauseManager = true };
    private eInactivityHintType m_InactivityHintType;
    private Vector3 m_InactivityHintPosition;
    private bool m_IsInactivityHintWorldPosition;
    private bool m_IsTryingToTriggerLeavingActivityHint;
    private string m_InactivityHintVO;
    private Action m_InactivityCallback;
    private int m_InactivityCount;
    private Tween m_LeavingActivityHintTweener;

    /// <summary>Shows one hint after a while without a touch. For more hints, call this again from the callback.</summary>
    /// <param name="voiceOver">The spoken line of the hint; null for none.</param>
    /// <param name="isTryingTriggerLeavingActivityHint">Every third hint shows the way out instead.</param>
    public void StartInactivityHint(eInactivityHintType type, Vector3 position, bool isWorldPosition, string voiceOver, Action callback, bool isTryingTriggerLeavingActivityHint, float inactivityDuration = INACTIVITY_DURATION)
    {
        (m_InactivityHintType, m_InactivityHintPosition, m_IsInactivityHintWorldPosition) = (type, position, isWorldPosition);
        (m_InactivityHintVO, m_InactivityCallback, m_IsTryingToTriggerLeavingActivityHint) = (voiceOver, callback, isTryingTriggerLeavingActivityHint);
        m_InactivityHintTimer.Start(inactivityDuration);
    }

    public void StopInactivityHint()
    {
        m_InactivityHintTimer.Stop();
        ResetInactivityHintValues();
    }

    /// <summary>Only the hint that calls this back: by now it may be somebody else's.</summary>
    public void StopInactivityHint(Action callback)
    {
        if (m_InactivityCallback == callback)
        {
            StopInactivityHint();
        }
    }

    public void ResetInactivityHintValues() => (m_InactivityHintVO, m_InactivityHintType, m_InactivityCallback, m_InactivityCount) = (null, eInactivityHintType.NONE, null, 0);

    private void OnInactivityHintTimerDone()
    {
        m_InactivityCount++;
        // Where there is no way out nobody is shown one.
        if (m_IsTryingToTriggerLeavingActivityHint && m_InactivityCount % LEAVING_ACTIVITY_HINT_THRESHOLD == 0 && Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.CANCEL) is not { IsLocked: true })
        {
            PlayLeavingActivityHint();
        }
        else
        {
            PlayInactivityHint();
            if (!string.IsNullOrEmpty(m_InactivityHintVO))
            {
                VOController.PlayVoiceOver(m_InactivityHintVO);
            }
        }
        m_InactivityCallback?.Invoke();
    }

    private void PlayInactivityHint()
    {
        if (Locator.Get<UIService>() is not { } screen)
        {
            return;
        }
        if (m_InactivityHintType == eInactivityHintType.CIRCLE_HINT)
        {
            if (screen.GetUIHandler(eUIHandlerType.SPINNING_WHEEL) is LoadableUIHandler { LoadedUIHandler: SpinTheWheelUIHandler wheel })
            {
                wheel.PlayCircleHint();
            }
        }
        else if (m_InactivityHintType == eInactivityHintType.TAP_HINT && screen.Hand is { } hand)
        {
            if (m_IsInactivityHintWorldPosition)
            {
                hand.PlayHintAtWorldPosition(m_InactivityHintPosition, null);
            }
            else
            {
                hand.PlayHintAtUIPosition(m_InactivityHintPosition);
            }
        }
    }

    private void PlayLeavingActivityHint()
    {
        if (Locator.Get<UIService>() is { } screen && IfAlive(screen.GetUIHandler(eUIHandlerType.CANCEL))?.UIButton is { } cancel && screen.Hand is { } hand)
        {
            hand.PlayHintAtUIPosition(cancel.Transform.Position);
            // To its end, so that the next one starts from its place.
            m_LeavingActivityHintTweener?.Kill(complete: true);
            m_LeavingActivityHintTweener = cancel.Transform.ShakePosition(LEAVING_ACTIVITY_HINT_SHAKE_DURATION, LEAVING_ACTIVITY_HINT_SHAKE_STRENGTH);
        }
    }
}

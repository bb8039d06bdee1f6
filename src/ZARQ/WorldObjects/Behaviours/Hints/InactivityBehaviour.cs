using Engine.Objects;
using Roded.Touches;
using ZARQ.Hints;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Shows a hint when nothing has been touched for a while, and repeats it until the next touch.</summary>
public class InactivityBehaviour : WorldObjectTouchableBehavior
{
    [Authored]
    private bool m_ShowHintOnActivate;

    /// <summary>Seconds before it begins to wait.</summary>
    [Authored]
    private float _delayHintStart;

    [Authored]
    private HintService.eInactivityHintType m_InactivityHintType;

    [Authored]
    private Transform m_DefaultHintPosition;

    [Authored]
    private TapHint _customTapHint;

    /// <summary>The position is a place in the world; otherwise one on the screen.</summary>
    [Authored]
    private bool m_IsWorldPosition;

    [Authored]
    private string m_InactivityVO = "";

    /// <summary>Hints without a word between two with one.</summary>
    [Authored]
    private int m_InactivityVOCooldownCycle;

    /// <summary>Every third hint shows the way out.</summary>
    [Authored]
    private bool m_IsTryingTriggerLeavingActivityHint;

    [Authored]
    private float m_InactivityTimerDuration = HintService.INACTIVITY_DURATION;

    [Authored]
    private bool m_RepeatInactivityHint = true;

    /// <summary>Touches elsewhere don't count.</summary>
    [Authored]
    private bool m_SpecificObjectTouchOnly;

    [Authored]
    private WorldObjectBehavior m_TriggerWhenInactive;

    private readonly ManualUpdateTimer _delayTimer = new(0) { IsHandlingPauseManager = true };
    private bool m_HintPlayed;
    private int m_VOPlayedCounter;

    public InactivityBehaviour() => Run(_delayTimer, StartFirstWait);

    public string InactivityVO
    {
        get => m_InactivityVO;
        set => m_InactivityVO = value;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_HintPlayed = false;
        AtEnd(Leave);
        if (!m_SpecificObjectTouchOnly && TouchManager.Instance is { } touches)
        {
            touches.OnTouchBegan += OnAnyTouchBegan;
            touches.OnTouchEnded += OnAnyTouchEnded;
        }
        if (_delayHintStart > 0)
        {
            _delayTimer.Start(_delayHintStart);
        }
        else
        {
            StartFirstWait();
        }
    }

    public override void OnTouchBegan()
    {
        if (m_SpecificObjectTouchOnly)
        {
            StopInactivityTimer();
        }
    }

    public override void OnTouchEnded()
    {
        if (m_SpecificObjectTouchOnly)
        {
            StartInactivityTimer(m_InactivityTimerDuration);
        }
    }

    private void OnAnyTouchBegan(TouchEvent touch) => StopInactivityTimer();

    private void OnAnyTouchEnded(TouchEvent touch) => StartInactivityTimer(m_InactivityTimerDuration);

    private void StartFirstWait() => StartInactivityTimer(m_ShowHintOnActivate ? 0 : m_InactivityTimerDuration);

    private void StartInactivityTimer(float duration)
    {
        if (m_HintPlayed)
        {
            return;
        }
        var speaks = m_VOPlayedCounter >= m_InactivityVOCooldownCycle;
        m_VOPlayedCounter = (m_VOPlayedCounter + 1) % (m_InactivityVOCooldownCycle + 1);
        var place = Alive(m_DefaultHintPosition) ? m_DefaultHintPosition.Position : HintService.DEFAULT_INACTIVITY_HINT_POSITION;
        Locator.Get<HintService>()?.StartInactivityHint(m_InactivityHintType, place, m_IsWorldPosition, speaks ? m_InactivityVO : null, OnInactivityTimerDone, m_IsTryingTriggerLeavingActivityHint, duration);
    }

    private void StopInactivityTimer()
    {
        Locator.Get<HintService>()?.StopInactivityHint();
        IfAlive(_customTapHint)?.Stop();
    }

    private void OnInactivityTimerDone()
    {
        m_HintPlayed = !m_RepeatInactivityHint;
        IfAlive(m_TriggerWhenInactive)?.TriggerBehavior();
        if (m_RepeatInactivityHint)
        {
            StartInactivityTimer(m_InactivityTimerDuration);
        }
        if (m_InactivityHintType != HintService.eInactivityHintType.CUSTOM_TAP_HINT || !Alive(_customTapHint))
        {
            return;
        }
        if (Alive(m_DefaultHintPosition))
        {
            _customTapHint.Play(m_DefaultHintPosition.Position);
        }
        else
        {
            _customTapHint.Play();
        }
    }

    private void Leave()
    {
        if (TouchManager.Existing is { } touches)
        {
            touches.OnTouchBegan -= OnAnyTouchBegan;
            touches.OnTouchEnded -= OnAnyTouchEnded;
        }
        Locator.Get<HintService>()?.StopInactivityHint(OnInactivityTimerDone);
        IfAlive(_customTapHint)?.Stop();
    }
}

using Engine.Objects;
using ZARQ.Hints;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Shows what to do when nobody has touched anything for a while.</summary>
public class InactivityBehaviour : WorldObjectTouchableBehavior
{
    [Authored]
    protected bool m_ShowHintOnActivate;

    [Authored]
    protected float _delayHintStart;

    [Authored]
    protected HintService.eInactivityHintType m_InactivityHintType;

    [Authored]
    protected Transform m_DefaultHintPosition;

    [Authored]
    protected TapHint _customTapHint;

    [Authored]
    protected bool m_IsWorldPosition;

    [Authored]
    protected string m_InactivityVO;

    /// <summary>Hints without a word between two with one.</summary>
    [Authored]
    protected int m_InactivityVOCooldownCycle;

    [Authored]
    protected bool m_IsTryingTriggerLeavingActivityHint;

    [Authored]
    protected float m_InactivityTimerDuration = 8;

    [Authored]
    protected bool m_RepeatInactivityHint = true;

    /// <summary>Touches elsewhere don't count.</summary>
    [Authored]
    protected bool m_SpecificObjectTouchOnly;

    [Authored]
    protected WorldObjectBehavior m_TriggerWhenInactive;

    public string InactivityVO
    {
        get => m_InactivityVO;
        set => m_InactivityVO = value;
    }
}

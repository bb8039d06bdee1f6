using System;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Covers the picture while something changes, or uncovers it.</summary>
public class LoadingScreenBehaviour : WorldObjectTriggerBehaviour
{
    public event Action OnScreenStatusChanged
    {
        add { }
        remove { }
    }

    [Authored]
    protected string _LoadingScreenID = "BoneSwipeLoadingScreen";

    [Authored]
    protected bool m_ShowScreenOnTrigger;

    [Authored]
    protected bool m_HideScreenOnTrigger;

    [Authored]
    protected bool m_EndStateOnTimerDone;

    [Authored]
    protected bool m_EndStateOnScreenStatusChanged;

    [Authored]
    protected float m_Delay;

    [Authored]
    protected WorldObjectBehavior _triggerOnScreenStatusChanged;
}

using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets the town take touches or not.</summary>
public class TouchManagerBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_SetHandlingTouches;

    [Authored]
    protected bool m_IsHandlingTouches;
}

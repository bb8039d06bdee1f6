using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets time run slower or faster.</summary>
public class TimescaleBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_ResetTimescale;

    [Authored]
    protected float m_TimescaleTarget;

    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_TimescaleEaseDuration;
}

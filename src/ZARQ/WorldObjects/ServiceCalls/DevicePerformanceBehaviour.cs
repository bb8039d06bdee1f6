using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Goes one way on slow devices and another on good ones.</summary>
public class DevicePerformanceBehaviour : WorldObjectBehavior
{
    [Authored]
    protected WorldObjectBehavior m_TriggerOnHighEnd;

    [Authored]
    protected WorldObjectBehavior m_TriggerOnLowEnd;
}

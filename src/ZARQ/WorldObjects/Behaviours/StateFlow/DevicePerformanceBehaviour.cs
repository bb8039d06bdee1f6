using Engine.Objects;
using ZARQ.Services.Core;

namespace ZARQ.WorldObjects;

/// <summary>Goes on to one state on slow devices, and to another on good ones.</summary>
public class DevicePerformanceBehaviour : WorldObjectBehavior
{
    [Authored]
    protected WorldObjectBehavior m_TriggerOnHighEnd;

    [Authored]
    protected WorldObjectBehavior m_TriggerOnLowEnd;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        IfAlive(BenchmarkService.IsLowTierDevice ? m_TriggerOnLowEnd : m_TriggerOnHighEnd)?.TriggerBehavior();
    }
}

using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Marks the bikers as busy, so that Kestan doesn't call because of them.</summary>
public sealed class ZQJSetBusyBehaviour : SelfTriggeringBehavior
{
    [Authored]
    private bool m_IsBusy;

    private TrailPackService m_TrailPackService;

    /// <summary>The same as "TriggerOnDeactivate", for content that spells it so.</summary>
    [Authored]
    private bool m_TriggerOnDectivate { get => m_TriggerOnDeactivate; set => m_TriggerOnDeactivate = value; }

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_TrailPackService = Locator.Get<TrailPackService>();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        IfAlive(m_TrailPackService)?.InBusyActivity = m_IsBusy;
    }
}

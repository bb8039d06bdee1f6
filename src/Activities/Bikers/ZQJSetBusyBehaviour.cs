using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Marks the bikers as busy, so that Kestan doesn't call because of them.</summary>
public sealed class ZQJSetBusyBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool m_TriggerOnActivate;

    [Authored]
    private bool m_TriggerOnDectivate;

    [Authored]
    private bool m_IsBusy;

    private TrailPackService m_TrailPackService;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_TrailPackService = Locator.Get<TrailPackService>();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_TriggerOnActivate)
        {
            TriggerBehavior();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_TriggerOnDectivate)
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        IfAlive(m_TrailPackService)?.InBusyActivity = m_IsBusy;
    }
}

using Engine.Objects;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Zones;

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

    // Whose change holds: time must not stay slow when that one goes.
    private static TimescaleBehaviour s_holder;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        s_holder = m_ResetTimescale ? null : this;
        Locator.Get<TimescaleService>()?.SetTimeScale(m_ResetTimescale ? 1 : m_TimescaleTarget, m_TimescaleEaseDuration);
    }

    public override void Dispose()
    {
        if (ReferenceEquals(s_holder, this))
        {
            s_holder = null;
            Locator.Get<TimescaleService>()?.ResetTimeScale(0);
        }
        base.Dispose();
    }

    public override void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
        base.OnZoneCancelled(caster);
        if (!m_ResetTimescale)
        {
            Locator.Get<TimescaleService>()?.ResetTimeScale(0);
        }
    }
}

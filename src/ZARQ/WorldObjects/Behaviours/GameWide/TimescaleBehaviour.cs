using Engine.Objects;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Lets time run slower or faster.</summary>
public class TimescaleBehaviour : PassingChangeBehavior
{
    [Authored]
    protected bool m_ResetTimescale;

    [Authored]
    protected float m_TimescaleTarget;

    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_TimescaleEaseDuration;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        SetChanged(!m_ResetTimescale);
        Locator.Get<TimescaleService>()?.SetTimeScale(m_ResetTimescale ? 1 : m_TimescaleTarget, m_TimescaleEaseDuration);
    }

    public override void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
        base.OnZoneCancelled(caster);
        if (!m_ResetTimescale)
        {
            Locator.Get<TimescaleService>()?.ResetTimeScale(0);
        }
    }

    protected override void PutBack() => Locator.Get<TimescaleService>()?.ResetTimeScale(0);
}

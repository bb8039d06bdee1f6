using Engine.Objects;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Zones;

namespace ZARQ.Racing;

/// <summary>Tells opponents where to do stunts.</summary>
public sealed class ZoneRacingAIEventBehaviour : WorldObjectBehavior
{
    [Authored]
    private RacingZoneEvent.eRacingZoneEvent m_EnterRaceControllerEvent;

    [Authored]
    private RacingZoneEvent.eRacingZoneEvent m_ExitRaceControllerEvent;

    [Authored]
    private bool m_TriggerForAIOnly = true;

    protected internal override bool NeedsUpdates => false;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        Tell(caster, m_EnterRaceControllerEvent);
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        Tell(caster, m_ExitRaceControllerEvent);
    }

    private void Tell(ZoneDetectionCasterController caster, RacingZoneEvent.eRacingZoneEvent what)
    {
        if (caster.Character is { } racer && !(m_TriggerForAIOnly && racer.IsCurrentCharacter))
        {
            RacingZoneEvent.SendEvent(racer, what);
        }
    }
}

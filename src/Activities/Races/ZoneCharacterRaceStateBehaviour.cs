using Engine.Objects;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Racing;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Changes how pups move in its zone, so that they ride over a ramp by themselves, for instance.</summary>
public sealed class ZoneCharacterRaceStateBehaviour : WorldObjectBehavior
{
    [Authored, TypeSafeEnum(typeof(eTrackMovementStateID))]
    private string m_TrackMovementState = eTrackMovementStateID.AUTOPILOT;

    protected internal override bool NeedsUpdates => false;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        Change(caster);
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        Change(caster);
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        ChangeBack(caster);
    }

    public override void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
        base.OnZoneCancelled(caster);
        ChangeBack(caster);
    }

    private void Change(ZoneDetectionCasterController caster)
    {
        if (FindRacer(caster) is { IsRacingActive: true } racer && racer.CurrentStateID != m_TrackMovementState)
        {
            racer.SetTrackMovementState(m_TrackMovementState);
        }
    }

    private void ChangeBack(ZoneDetectionCasterController caster)
    {
        if (FindRacer(caster) is { } racer && racer.CurrentStateID == m_TrackMovementState)
        {
            racer.EndCurrentState();
        }
    }

    [AliveOrNull]
    private static CharacterRaceController FindRacer(ZoneDetectionCasterController caster) => IfAlive(caster)?.Character?.GetCharacterController<CharacterRaceController>();
}

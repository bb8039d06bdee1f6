using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.WorldObjects;

namespace ZARQ.Zones;

/// <summary>The zone of a world object. It notifies the object's current state.</summary>
public sealed class WorldObjectZoneDetectionReceiver : ZoneDetectionReceiver
{
    // In metres: along the edge of a zone for walkers a pup would get in and out of its vehicle at every step.
    private const float WIDER_FOR_WALKERS = 2.5f;

    private WorldObjectContext m_Context;

    [AliveOrNull]
    public WorldObject WorldObject => Alive(m_Context) ? m_Context.WorldObject : null;

    public void Initialize(WorldObjectContext context) => m_Context = context;

    public override void Dispose()
    {
        base.Dispose();
        m_Context = null;
    }

    public override bool Keeps(ZoneDetectionCasterController caster)
        => IfAlive(m_Context)?.CurrentWorldObjectState is AmbuloZoneState && IfAlive(caster.Character) is { IsOnFoot: true } && SceneObject.ActiveInHierarchy
            && GetComponentInChildren<Collider>() is { } zone && Vector3.Distance(zone.ClosestPoint(caster.Transform.Position), caster.Transform.Position) < caster.Radius + WIDER_FOR_WALKERS;

    public override void OnZoneEntered(ZoneDetectionCasterController caster)
    {
        base.OnZoneEntered(caster);
        IfAlive(m_Context)?.OnWithinZone(caster);
    }

    /// <summary>Only for pups that the thing has something to do with.</summary>
    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        if (WorldObject is { } worldObject && Alive(worldObject.WorldObjectData) && Alive(caster.Character)
            && !worldObject.WorldObjectData.IsCharacterValid(caster.Character.CharacterName))
        {
            return;
        }
        base.OnZoneUpdate(caster);
        IfAlive(m_Context)?.OnZoneUpdate(caster);
    }

    public override void OnZoneExited(ZoneDetectionCasterController caster)
    {
        base.OnZoneExited(caster);
        IfAlive(m_Context)?.OnOutsideZone(caster);
    }

    public override void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
        base.OnZoneCancelled(caster);
        IfAlive(m_Context)?.OnZoneCancelled(caster);
    }
}

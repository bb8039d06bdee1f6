/*
 * Passes zone events on to the context given in Initialize: each handler runs the base one first,
 * then tells the context if it is alive. Updates alone are filtered by character; entering,
 * leaving and cancelling are passed on for every pup.
 */
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Zones;

/// <summary>The zone of a thing of the town. What happens in it reaches the thing's current state.</summary>
public sealed class WorldObjectZoneDetectionReceiver : ZoneDetectionReceiver
{
    private WorldObjectContext m_Context;

    [AliveOrNull]
    public WorldObject WorldObject => Alive(m_Context) ? m_Context.WorldObject : null;

    public void Initialize(WorldObjectContext context) => m_Context = context;

    public override void Dispose()
    {
        base.Dispose();
        // Without a context, as before Initialize, WorldObject is null and events end at the base
        // handlers.
        m_Context = null;
    }

    public override void OnZoneEntered(ZoneDetectionCasterController caster)
    {
        base.OnZoneEntered(caster);
        IfAlive(m_Context)?.OnWithinZone(caster);
    }

    /// <summary>Only for pups that the thing has something to do with.</summary>
    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        // Drops the update, base handler included, only if thing, data and character are all alive
        // and the data refuses the character's name; with one of them missing it goes through.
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

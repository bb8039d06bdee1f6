using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Shows things only while the pup that is played is near.</summary>
public class ObjectToggleBehaviour : WorldObjectBehavior, ICharacterNotification
{
    [Authored]
    protected List<SceneObject> m_ToggledObjects = [];

    [Authored]
    protected List<Collider> m_ToggledColliders = [];

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        SetShown(false);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        CurrentWorldObject?.RegisterNotificationReceiver(this);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        CurrentWorldObject?.UnregisterNotificationReceiver(this);
    }

    public override void Dispose()
    {
        CurrentWorldObject?.UnregisterNotificationReceiver(this);
        base.Dispose();
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        SetShown(IsCurrent(caster));
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        if (IsCurrent(caster))
        {
            SetShown(true);
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        if (IsCurrent(caster))
        {
            SetShown(false);
        }
    }

    public override void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
        base.OnZoneCancelled(caster);
        if (IsCurrent(caster))
        {
            SetShown(false);
        }
    }

    public virtual void OnCurrentCharacterChanged(Character newCharacter) => SetShown(false);

    private static bool IsCurrent(ZoneDetectionCasterController caster) => IfAlive(caster.Character)?.IsCurrentCharacter is true;

    private void SetShown(bool isShown)
    {
        foreach (var toggled in m_ToggledObjects)
        {
            IfAlive(toggled)?.SetActive(isShown);
        }
        foreach (var toggled in m_ToggledColliders)
        {
            IfAlive(toggled)?.ComponentEnabled = isShown;
        }
    }
}

using ZARQ.Characters;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Does something only while the pup that is played is in its object's zone.</summary>
public abstract class NearPupBehaviour : WorldObjectBehavior, ICharacterNotification
{
    public virtual void OnCurrentCharacterChanged(Character newCharacter) => SetNear(false);

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        SetNear(IsPlayed(caster));
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        if (IsPlayed(caster))
        {
            SetNear(true);
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        OnGone(caster);
    }

    public override void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
        base.OnZoneCancelled(caster);
        OnGone(caster);
    }

    /// <summary>May say the same again.</summary>
    protected abstract void SetNear(bool isNear);

    private static bool IsPlayed(ZoneDetectionCasterController caster) => Alive(caster) && IfAlive(caster.Character)?.IsCurrentCharacter is true;

    private void OnGone(ZoneDetectionCasterController caster)
    {
        if (IsPlayed(caster))
        {
            SetNear(false);
        }
    }
}

using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Hides the choice of pups while the current one is in the object's zone.</summary>
public class NoCharacterTrayZoneBehaviour : WorldObjectBehavior
{
    private static readonly string[] s_tray = [eUIHandlerType.CHARACTER_TRAY];

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        // The player may have gone over to another pup, and this one stays here.
        if (Locator.Get<UIService>()?.KeptAway.IsHeldBy(this) is true && !IsPlayedPupInZone)
        {
            ShowCharacterTrayButton(show: true, snap: false);
        }
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        HideFrom(caster);
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        HideFrom(caster);
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        // The pup may have left only a smaller zone inside this one.
        if (!IsIn(caster))
        {
            ShowCharacterTrayButton(show: true, snap: false);
        }
    }

    public void ShowCharacterTrayButton(bool show, bool snap)
    {
        if (Locator.Get<UIService>() is not { } display)
        {
            return;
        }
        if (show)
        {
            GiveBack(display.KeptAway);
        }
        else if (!display.KeptAway.IsHeldBy(this))
        {
            Hold(display.KeptAway, s_tray);
        }
    }

    private bool IsIn(ZoneDetectionCasterController caster) => Alive(caster) && caster.IsWithinZone(CurrentWorldObject?.WorldObjectZoneDetectionReceiver);

    private void HideFrom(ZoneDetectionCasterController caster)
    {
        if (caster.CanTrigger)
        {
            ShowCharacterTrayButton(show: false, snap: false);
        }
    }
}

using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Nobody can choose another pup while the one that is played is in the object's zone.</summary>
public class NoCharacterTrayZoneBehaviour : WorldObjectBehavior
{
    private static readonly string[] s_tray = [eUIHandlerType.CHARACTER_TRAY];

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
        // It may have left only a smaller zone inside of this one.
        if (!caster.IsWithinZone(CurrentWorldObject?.WorldObjectZoneDetectionReceiver))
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

    private void HideFrom(ZoneDetectionCasterController caster)
    {
        if (caster.CanTrigger)
        {
            ShowCharacterTrayButton(show: false, snap: false);
        }
    }
}

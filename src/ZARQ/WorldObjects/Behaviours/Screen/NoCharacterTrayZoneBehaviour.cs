using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Nobody can choose another pup while this one is in the object's zone.</summary>
public class NoCharacterTrayZoneBehaviour : WorldObjectBehavior
{
    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        ShowCharacterTrayButton(show: false, snap: false);
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        ShowCharacterTrayButton(show: false, snap: false);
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
        if (Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.CHARACTER_TRAY) is not { } tray)
        {
            return;
        }
        // Both do nothing when it is so already.
        if (show)
        {
            tray.Show(snap);
        }
        else
        {
            tray.Hide(snap);
        }
    }
}

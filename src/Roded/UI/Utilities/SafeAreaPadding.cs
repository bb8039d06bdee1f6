/*
 * Fits a rectangle's anchors to the display's safe area once at creation; other code can call
 * ApplySafeArea again for any rectangle.
 */
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Services;

namespace Roded.UI.Utilities;

/// <summary>Keeps a part of the screen away from round corners and cutouts.</summary>
public sealed class SafeAreaPadding : SceneComponent
{
    private RectTransform _rectTransform;

    public static void ApplySafeArea(RectTransform place)
    {
        if (!Alive(place) || CoreServices.Get<IHardwareService>()?.GetDevice<IDisplay>() is not { } display)
        {
            return;
        }
        var area = display.SafeArea;
        // Anchors are fractions of the window: in a height of 2000, an area from 100 with height
        // 1800 gives 0.05 and 0.95.
        place.AnchorMax = new Vector2((area.X + area.Width) / Window.Width, (area.Y + area.Height) / Window.Height);
        place.AnchorMin = new Vector2(area.X / Window.Width, area.Y / Window.Height);
    }

    protected override void OnCreated()
    {
        _rectTransform = Transform as RectTransform;
        ApplySafeArea(_rectTransform);
    }
}

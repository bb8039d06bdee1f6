using Engine.Device;
using Engine.Screen.Controls;

namespace Roded.UI;

/// <summary>Ignores presses that an advertisement above it passes on.</summary>
public sealed class ZUIButtonAds : ZUIButton
{
    private bool _wasButtonPressed;

    public override void OnPointerDown(PointerEvent pointer)
    {
        _wasButtonPressed = WentDownNow();
        if (_wasButtonPressed)
        {
            base.OnPointerDown(pointer);
        }
    }

    public override void OnPointerEntered(PointerEvent pointer)
    {
        if (_wasButtonPressed || WentDownNow())
        {
            base.OnPointerEntered(pointer);
        }
    }

    public override void OnPointerLeft(PointerEvent pointer)
    {
        if (_wasButtonPressed)
        {
            base.OnPointerLeft(pointer);
        }
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        if (_wasButtonPressed)
        {
            base.OnPointerUp(pointer);
        }
    }

    public override void OnPointerClicked(PointerEvent pointer)
    {
        if (_wasButtonPressed)
        {
            base.OnPointerClicked(pointer);
        }
    }

    // The first finger, or the mouse.
    private static bool WentDownNow()
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.Finger == 0)
            {
                return touch.Phase == TouchPhase.Began;
            }
        }
        return false;
    }
}

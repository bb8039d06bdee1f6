/*
 * Raises Clicked for a pointer click or a submit, but only while the control can interact. A
 * submit also shows the pressed look, and a routine brings back the real state after the fade
 * time.
 */
using System;
using System.Collections;
using Engine.Objects;

namespace Engine.Screen.Controls;

/// <summary>Does something when it is pressed and let go.</summary>
public class Button : Selectable, IPointerClick, ISubmitTarget
{
    private Routine? _flash;

    public event Action? Clicked;

    public virtual void OnPointerClicked(PointerEvent pointer) => Click();

    public virtual void OnSubmitted()
    {
        if (!CanInteract)
        {
            return;
        }
        Click();
        // A handler of Clicked may have switched the button off.
        if (IsActiveAndEnabled)
        {
            // A key is too quick to be seen.
            ShowState(ControlState.Pressed, isInstant: false);
            // An earlier flash still waiting would end the new one too soon.
            _flash?.Stop();
            _flash = StartRoutine(EndFlash());
        }
    }

    private IEnumerator EndFlash()
    {
        yield return new WaitRealSeconds(Colors.FadeDuration);
        RefreshState();
    }

    private void Click()
    {
        if (CanInteract)
        {
            Clicked?.Invoke();
        }
    }
}

using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI.Styles;

namespace Roded.UI;

/// <summary>
/// A push button. Listen to <see cref="Released"/>: it comes once for each press that ended on the button without sliding away,
/// and for the key that presses it.
/// </summary>
public class ZUIButton : Button, IZUIButton, IZUIElement
{
    public event Action<IZUIButton> Deselected;
    public event Action<IZUIButton> Pressed;
    public event Action<IZUIButton> Released;
    public event Action<IZUIButton> Selected;

    /// <summary>The parts that are styled on platforms without an entry of their own.</summary>
    public ZUIStyleMask DefaultStyleMask;

    public PlatformStyleMaskDictionary PlatformSpecificStyleMasks = [];

    [Authored]
    private ZUIText _text;

    [Authored]
    private bool _isTextStyled = true;

    private ZUIStyleMask _activeStyleMask;
    private bool _didPointerUpHandleReleasedAction;
    private bool _isPointerInside;
    private bool _isStyleMaskInitialized;

    [Authored]
    private ColorBlock _textColors = ColorBlock.Default;

    private Vector2 _pointerDownPosition;
    private Vector2 _pointerUpPosition;

    /// <summary>Its own switch; a group around it may forbid touches all the same.</summary>
    public bool Interactable
    {
        get => IsInteractable;
        set => SetInteractable(value);
    }

    /// <summary>Chosen when first asked for, and then kept.</summary>
    public ZUIStyleMask ActiveStyleMask
    {
        get
        {
            if (!_isStyleMaskInitialized)
            {
                _activeStyleMask = PlatformSpecificStyleMasks.GetMask(DefaultStyleMask);
                _isStyleMaskInitialized = true;
            }
            return _activeStyleMask;
        }
    }

    /// <summary>The label, if it has one.</summary>
    public ZUIText Text => _text;

    public ColorBlock BackgroundColors
    {
        get => Colors;
        set => Colors = value;
    }

    public ColorBlock ForegroundColors
    {
        get => _textColors;
        set => SetForegroundColors(value);
    }

    public void SetInteractable(bool isInteractable)
    {
        if (IsInteractable != isInteractable)
        {
            IsInteractable = isInteractable;
            ShowColors(isInteractable ? ControlState.Normal : ControlState.Disabled);
        }
    }

    public void SetForegroundColors(ColorBlock colors)
    {
        _textColors = colors;
        ShowColors(ControlState.Normal);
    }

    public override void OnPointerEntered(PointerEvent pointer)
    {
        base.OnPointerEntered(pointer);
        _isPointerInside = true;
        ShowColors(ControlState.Highlighted);
        Tell(Selected);
    }

    public override void OnPointerLeft(PointerEvent pointer)
    {
        base.OnPointerLeft(pointer);
        _isPointerInside = false;
        ShowColors(ControlState.Normal);
        Tell(Deselected);
        // The mouse selects the button only if it moves, and not while a text is being typed. A list that scrolls under the mouse changes nothing.
        if (EventSystem.Current is { IsWriting: false } system && !pointer.Delta.Equals(Vector2.Zero))
        {
            system.Selected = null;
        }
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        // The last press may have hidden it before its click.
        _didPointerUpHandleReleasedAction = false;
        _pointerDownPosition = pointer.Position;
        if (_isPointerInside)
        {
            Tell(Pressed);
        }
        ShowColors(ControlState.Pressed);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        _pointerUpPosition = pointer.Position;
        if (_isPointerInside && IsBelowDragThreshold() && IsEventSystemEnabled())
        {
            _didPointerUpHandleReleasedAction = true;
            Release();
        }
        _pointerDownPosition = _pointerUpPosition = Vector2.Zero;
        ShowColors(ControlState.Normal);
    }

    public override void OnPointerClicked(PointerEvent pointer)
    {
        base.OnPointerClicked(pointer);
        if (_didPointerUpHandleReleasedAction)
        {
            _didPointerUpHandleReleasedAction = false;
        }
        else if (IsEventSystemEnabled())
        {
            Release();
        }
    }

    public override void OnSelected()
    {
        base.OnSelected();
        _isPointerInside = true;
        Tell(Selected);
        ShowColors(ControlState.Highlighted);
    }

    public override void OnDeselected()
    {
        base.OnDeselected();
        _isPointerInside = false;
        Tell(Deselected);
        ShowColors(ControlState.Normal);
    }

    public override void OnSubmitted()
    {
        base.OnSubmitted();
        _isPointerInside = true;
        if (IsEventSystemEnabled())
        {
            Tell(Released);
            ShowColors(ControlState.Pressed);
        }
    }

    protected override void ShowState(ControlState state, bool isInstant)
    {
        base.ShowState(state, isInstant);
        ShowColors(state == ControlState.Selected ? ControlState.Normal : state);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Deselected = Pressed = Released = Selected = null;
    }

    private void Release()
    {
        Tell(Released);
        ZUIEventSystem.SetSelectedObject(null);
    }

    private void Tell(Action<IZUIButton> listeners)
    {
        if (CanInteract)
        {
            listeners?.Invoke(this);
        }
    }

    // While its own switch is off, the disabled colour is the base control's business and the label keeps its last one.
    private void ShowColors(ControlState state)
    {
        if (!IsInteractable)
        {
            return;
        }
        if (Alive(TargetGraphic) && ZUIStyleResource.ShouldStyleBackground(ActiveStyleMask))
        {
            TargetGraphic.FadeTint(Colors.Of(state), Colors.FadeDuration);
        }
        if (Alive(_text) && _isTextStyled)
        {
            _text.Color = Color.White;
            _text.FadeTint(_textColors.Of(state), Colors.FadeDuration);
        }
    }

    private bool IsBelowDragThreshold()
        => EventSystem.Current is ZUIEventSystem system && Vector2.Distance(_pointerDownPosition, _pointerUpPosition) < system.DragThreshold;

    private static bool IsEventSystemEnabled() => EventSystem.Current is { ComponentEnabled: true };
}

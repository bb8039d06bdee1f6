using System;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI.Styles;

namespace Roded.UI;

/// <summary>On or off. It tells of its touches as buttons do, so that their effects work on it too.</summary>
public class ZUIToggle : Toggle, IZUIButton, IZUIElement, IZUIStylable
{
    public event Action<IZUIButton> Deselected;
    public event Action<IZUIButton> Pressed;
    public event Action<IZUIButton> Released;
    public event Action<IZUIButton> Selected;

    /// <summary>The new value; while it is switched on only.</summary>
    public new event Action<bool> ValueChanged;

    /// <summary>What is styled on platforms without an entry of their own.</summary>
    public ZUIStyleMask DefaultStyleMask = ZUIStyleMask.Default;

    public PlatformStyleMaskDictionary PlatformSpecificStyleMasks = [];

    [NotAuthored]
    public ZUIStyleMask ActiveStyleMask = ZUIStyleMask.Default;

    [Authored]
    private ZUIStyleResource _style;

    private bool _isPointerInside;

    public virtual ZUIStyleResource Style
    {
        get => _style;
        set => SetStyle(value);
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Tell(Pressed);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        if (_isPointerInside && !pointer.IsDragging)
        {
            Tell(Released);
        }
    }

    public override void OnPointerEntered(PointerEvent pointer)
    {
        base.OnPointerEntered(pointer);
        _isPointerInside = true;
    }

    public override void OnPointerLeft(PointerEvent pointer)
    {
        base.OnPointerLeft(pointer);
        _isPointerInside = false;
    }

    public override void OnSelected()
    {
        base.OnSelected();
        Tell(Selected);
    }

    public override void OnDeselected()
    {
        base.OnDeselected();
        Tell(Deselected);
    }

    public override void OnSubmitted()
    {
        base.OnSubmitted();
        Tell(Released);
    }

    protected virtual void OnValueChanged(bool isOn) => Guard.Raise(ValueChanged, isOn);

    protected virtual void SetStyle(ZUIStyleResource style)
    {
        _style = style;
        ActiveStyleMask = PlatformSpecificStyleMasks.GetMask(DefaultStyleMask);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        SetStyle(_style);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        base.ValueChanged += OnValueChanged;
    }

    protected override void OnDisabled()
    {
        base.ValueChanged -= OnValueChanged;
        base.OnDisabled();
    }

    private void Tell(Action<IZUIButton> listeners)
    {
        if (CanInteract)
        {
            listeners?.Invoke(this);
        }
    }
}

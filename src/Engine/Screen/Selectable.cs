using System;
using Engine.Objects;

namespace Engine.Screen;

/// <summary>A control that can be touched, pointed at and chosen with the keyboard.</summary>
public abstract class Selectable : SceneComponent
{
    [Authored]
    public bool IsInteractable { get; set; } = true;

    [Authored]
    public Graphic? TargetGraphic { get; set; }
}

/// <summary>Does something when it is pressed and let go.</summary>
public class Button : Selectable
{
    public event Action? Clicked;

    protected void RaiseClicked() => Clicked?.Invoke();
}

/// <summary>On or off.</summary>
public class Toggle : Selectable
{
    public event Action<bool>? ValueChanged;

    [Authored]
    public bool IsOn { get; set; }

    protected void RaiseValueChanged() => ValueChanged?.Invoke(IsOn);
}

/// <summary>A value that is dragged along a line.</summary>
public class Slider : Selectable
{
    public event Action<float>? ValueChanged;

    [Authored]
    public float Min { get; set; }

    [Authored]
    public float Max { get; set; } = 1;

    [Authored]
    public float Value { get; set; }

    protected void RaiseValueChanged() => ValueChanged?.Invoke(Value);
}

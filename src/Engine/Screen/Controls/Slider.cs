using System;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen.Controls;

public enum SliderDirection
{
    LeftToRight,
    RightToLeft,
    BottomToTop,
    TopToBottom,
}

/// <summary>A value that is dragged along a line.</summary>
public class Slider : Selectable, IPointerDrag
{
    private float _value;
    private float _min;
    private float _max = 1;
    private Vector2 _grip;

    public event Action<float>? ValueChanged;

    [Authored]
    public float Min
    {
        get => _min;
        set => SetLimits(value, _max);
    }

    [Authored]
    public float Max
    {
        get => _max;
        set => SetLimits(_min, value);
    }

    [Authored]
    public bool HasWholeNumbers { get; set; }

    [Authored]
    public SliderDirection Direction { get; set; }

    /// <summary>Moves with the value inside its parent, which is the whole way.</summary>
    [Authored]
    public RectTransform? Handle { get; set; }

    /// <summary>Reaches from the start to the value inside its parent.</summary>
    [Authored]
    public RectTransform? FillArea { get; set; }

    [Authored]
    public float Value
    {
        get => Limited(_value);
        set => Set(value, isTold: true);
    }

    /// <summary>Where the value lies between its ends, 0 to 1.</summary>
    public float Ratio
    {
        get => Maths.InverseLerp(_min, _max, Value);
        set => Value = Maths.Lerp(_min, _max, value);
    }

    /// <summary>The share of the way that the handle takes up, 0 to 1. That of a slider is a point.</summary>
    protected virtual float HandleLength => 0;

    private bool IsReversed => Direction is SliderDirection.RightToLeft or SliderDirection.TopToBottom;

    private int Along => Direction is SliderDirection.LeftToRight or SliderDirection.RightToLeft ? 0 : 1;

    /// <summary>Changes the value without telling anybody.</summary>
    public void SetQuietly(float value) => Set(value, isTold: false);

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        _grip = Vector2.Zero;
        if (!CanInteract)
        {
            return;
        }
        // A finger on the handle keeps its place on it; elsewhere the handle jumps to the finger.
        if (Alive(Handle) && PlaceOf(pointer, Handle) is { } onHandle && Handle.Rect.Contains(onHandle))
        {
            _grip = onHandle - Handle.Rect.Center;
            return;
        }
        MoveTo(pointer);
    }

    public virtual void OnDragStarted(PointerEvent pointer)
    {
    }

    public virtual void OnDragged(PointerEvent pointer)
    {
        if (CanInteract)
        {
            MoveTo(pointer);
        }
    }

    public virtual void OnDragEnded(PointerEvent pointer)
    {
    }

    public override void OnMoved(FocusDirection direction)
    {
        if (direction is FocusDirection.Left or FocusDirection.Right != (Along == 0) || !CanInteract)
        {
            base.OnMoved(direction);
            return;
        }
        var step = HasWholeNumbers ? 1 : (_max - _min) * 0.1f;
        Value += direction is FocusDirection.Right or FocusDirection.Up != IsReversed ? step : -step;
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        ShowValue();
    }

    /// <summary>Puts handle and filling where the value is.</summary>
    protected void ShowValue()
    {
        var ratio = IsReversed ? 1 - Ratio : Ratio;
        if (Alive(FillArea))
        {
            Stretch(FillArea, IsReversed ? ratio : 0, IsReversed ? 1 : ratio);
        }
        if (Alive(Handle))
        {
            var start = ratio * (1 - HandleLength);
            Stretch(Handle, start, start + HandleLength);
        }
    }

    private void Stretch(RectTransform part, float from, float to)
    {
        Vector2 min = part.AnchorMin, max = part.AnchorMax;
        (min[Along], max[Along]) = (from, to);
        if (!min.Equals(part.AnchorMin) || !max.Equals(part.AnchorMax))
        {
            (part.AnchorMin, part.AnchorMax) = (min, max);
        }
    }

    private void MoveTo(PointerEvent pointer)
    {
        var way = IfAlive(Handle)?.Parent is RectTransform around ? around : IfAlive(FillArea)?.Parent is RectTransform filled ? filled : RectTransform;
        if (PlaceOf(pointer, way) is not { } place)
        {
            return;
        }
        var length = way.Size[Along] * (1 - HandleLength);
        var ratio = (place - _grip - way.Rect.Min)[Along] - way.Size[Along] * HandleLength / 2;
        ratio = Maths.Clamp01(ratio / MathF.Max(length, 1e-3f));
        Ratio = IsReversed ? 1 - ratio : ratio;
    }

    private static Vector2? PlaceOf(PointerEvent pointer, RectTransform within)
        => Canvas.Of(within) is { } canvas ? within.Meet(canvas.RayThrough(pointer.Position)) : null;

    // Content may name the value before its limits, so it is kept as it was given until the control runs.
    private float Limited(float value)
    {
        value = float.IsNaN(value) ? _min : Math.Clamp(value, MathF.Min(_min, _max), MathF.Max(_min, _max));
        return HasWholeNumbers ? MathF.Round(value) : value;
    }

    private void Set(float value, bool isTold)
    {
        var before = Value;
        _value = IsRunning ? Limited(value) : value;
        if (Value == before)
        {
            return;
        }
        ShowValue();
        if (isTold)
        {
            ValueChanged?.Invoke(Value);
        }
    }

    private void SetLimits(float min, float max)
    {
        var before = Value;
        (_min, _max) = (min, max);
        ShowValue();
        if (Value != before)
        {
            ValueChanged?.Invoke(Value);
        }
    }
}

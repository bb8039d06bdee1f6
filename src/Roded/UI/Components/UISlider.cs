/*
 * Turns a finger's place or a button press into a ratio from 0 to 1 and a value between MinValue
 * and MaxValue. All changes meet in SetRatio, which stores both numbers, moves the knob and
 * notifies the observers. OnCreated registers for touches, hooks up the buttons and measures the
 * line between the marks before it sets the first ratio, as SetRatio and UpdateRatio rely on those
 * measurements.
 */
using System;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;
using Roded.Patterns.Observer;
using Roded.Touches;

namespace Roded.UI.Components;

/// <summary>A knob on a line between two marks. It jumps under the finger; its observers hear the value.</summary>
public class UISlider : SubjectObserver, ITouchable
{
    /// <summary>Move the knob a little, if there are both.</summary>
    public UIButton MinButton;
    public UIButton MaxButton;

    [Needed]
    public Transform MinBound;

    [Needed]
    public Transform MaxBound;

    public float MinValue;
    public float MaxValue = 1;

    /// <summary>Of the whole line in a second, while a button is pressed.</summary>
    public float ValueVelocity = 0.4f;

    /// <summary>The knob.</summary>
    [Needed]
    public Transform Slider;

    public TouchPriority TouchPriority = TouchPriority.Interface6;
    public bool SwallowsTouches = true;

    /// <summary>The interface's unless another is named.</summary>
    public Camera Camera;

    /// <summary>
    /// OnCreated applies this, so a ratio or value set earlier is replaced.
    /// </summary>
    public float InitialRatio = 0.5f;
    public bool IsHorizontal = true;
    public bool UseMultiTouches = true;

    [NotAuthored]
    public TouchableComponent TouchableComponent;

    [NotAuthored]
    public Vector3 MinLocalPosition;

    [NotAuthored]
    public Vector3 MaxLocalPosition;

    /// <summary>
    /// Measured along the chosen axis only and never negative, so MinBound has to be the mark with
    /// the smaller local X or Y.
    /// </summary>
    [NotAuthored]
    public float DistanceBetweenMinMax;

    private float _ratio = 0.5f;
    private float _currentValue = 0.5f;

    /// <summary>0 to 1.</summary>
    public float Ratio
    {
        get => _ratio;
        set => SetRatio(value);
    }

    public float CurrentValue
    {
        get => _currentValue;
        // The inverse of the sum in SetRatio: between 10 and 30, a value of 15 gives 5 / 20 =
        // 0.25. MinValue and MaxValue must differ, as their distance is the divisor.
        set => SetRatio((value - MinValue) / (MaxValue - MinValue));
    }

    public virtual void SetRatio(float ratio)
    {
        // Callers may pass a ratio beyond the ends; touches and buttons rely on this clamp.
        // Observers are told on each call, even if the ratio stays the same.
        _ratio = Math.Clamp(ratio, 0, 1);
        _currentValue = MinValue + _ratio * (MaxValue - MinValue);
        // The knob keeps its own depth, while its other coordinate becomes 0 in the slider's
        // space, whatever that of the marks is.
        var depth = Transform.ToLocal(Slider.Position).Z;
        Slider.Position = Transform.ToWorld(IsHorizontal
            ? new Vector3(Maths.Lerp(MinLocalPosition.X, MaxLocalPosition.X, _ratio), 0, depth)
            : new Vector3(0, Maths.Lerp(MinLocalPosition.Y, MaxLocalPosition.Y, _ratio), depth));
        NotifyObservers(_currentValue);
    }

    public virtual bool OnTouchBegan(TouchEvent touch)
    {
        UpdateRatio(touch);
        return true;
    }

    public virtual void OnTouchMoved(TouchEvent touch) => UpdateRatio(touch);

    public virtual void OnTouchEnded(TouchEvent touch)
    {
    }

    protected virtual void UpdateRatio(TouchEvent touch)
    {
        var finger = Transform.ToLocal(Camera.ScreenToWorld(touch.Position));
        // With marks at -2 and 2 and a finger at 1, this is 3 / 4 = 0.75. A finger beyond a mark
        // gives less than 0 or more than 1 and ends at that mark.
        SetRatio((IsHorizontal ? finger.X - MinLocalPosition.X : finger.Y - MinLocalPosition.Y) / DistanceBetweenMinMax);
    }

    protected override void OnCreated()
    {
        TouchableComponent = new TouchableComponent(this);
        TouchableComponent.RegisterTouchComponent(TouchPriority);
        (TouchableComponent.TouchHandler.SwallowsTouches, TouchableComponent.TouchHandler.HandleMultipleTouch) = (SwallowsTouches, UseMultiTouches);
        Camera = IfAlive(Camera) ?? CameraManager.Instance?.GUICamera;
        // One button alone gets no handler; it takes both.
        if (Alive(MinButton) && Alive(MaxButton))
        {
            MinButton.ButtonDownResponse += OnMinButton;
            MaxButton.ButtonDownResponse += OnMaxButton;
            SubjectsList.Add(MinButton);
            SubjectsList.Add(MaxButton);
        }
        (MinLocalPosition, MaxLocalPosition) = (Transform.ToLocal(MinBound.Position), Transform.ToLocal(MaxBound.Position));
        // The marks are read once, in the slider's own space: the slider may move as a whole, but
        // a mark moved later goes unnoticed.
        DistanceBetweenMinMax = IsHorizontal ? MathF.Abs(MinLocalPosition.X - MaxLocalPosition.X) : MathF.Abs(MinLocalPosition.Y - MaxLocalPosition.Y);
        SetRatio(InitialRatio);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        TouchableComponent?.UnregisterTouchComponent();
        TouchableComponent = null;
    }

    /// <summary>
    /// The step grows with the frame's time, so speed does not hang on the frame rate: 0.4 a second
    /// over 0.02 seconds is 0.008 of the line.
    /// </summary>
    private void OnMinButton() => SetRatio(_ratio - ValueVelocity * Clock.Delta);

    private void OnMaxButton() => SetRatio(_ratio + ValueVelocity * Clock.Delta);
}

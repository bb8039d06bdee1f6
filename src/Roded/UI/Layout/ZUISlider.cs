/*
 * Adds events for drags and value changes to a slider and lets callers replace its three pictures.
 * For a drag, the base class handles the pointer first and the event is raised after that, so
 * listeners meet a slider that has already reacted. ValueUpdated repeats ValueChanged only between
 * OnEnabled and OnDisabled.
 */
using System;
using Engine.Drawing;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;

namespace Roded.UI;

/// <summary>A slider that tells when a drag begins and ends.</summary>
public sealed class ZUISlider : Slider
{
    public event Action<PointerEvent> DragEnded;
    public event Action<PointerEvent> DragStarted;

    /// <summary>The new value; while it is switched on only.</summary>
    public event Action<float> ValueUpdated;

    [Authored]
    private Image _background;

    [Authored]
    private Image _handle;

    [Authored]
    private Image _fill;

    public void SetBackgroundImage(Sprite sprite) => SetImage(_background, sprite);

    public void SetHandleImage(Sprite sprite) => SetImage(_handle, sprite);

    public void SetFillImage(Sprite sprite) => SetImage(_fill, sprite);

    public override void OnDragStarted(PointerEvent pointer)
    {
        base.OnDragStarted(pointer);
        Guard.Raise(DragStarted, pointer);
    }

    public override void OnDragEnded(PointerEvent pointer)
    {
        base.OnDragEnded(pointer);
        Guard.Raise(DragEnded, pointer);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ValueChanged += OnValueChanged;
    }

    protected override void OnDisabled()
    {
        ValueChanged -= OnValueChanged;
        base.OnDisabled();
    }

    private void OnValueChanged(float value) => Guard.Raise(ValueUpdated, value);

    /// <summary>
    /// Both must be alive, so passing null keeps the present sprite and can't be used to clear a
    /// picture.
    /// </summary>
    private static void SetImage(Image image, Sprite sprite)
    {
        if (Alive(image) && Alive(sprite))
        {
            image.Sprite = sprite;
        }
    }
}

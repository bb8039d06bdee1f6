using System;
using Engine.Drawing;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI;

namespace Roded.Videos.UI;

/// <summary>Shows how far a film is, and leads to another place of it.</summary>
public sealed class VideoPlayerSlider : VideoPlayerControl
{
    public const string DebugTag = "Videos";

    [Authored, Needed]
    private ZUISlider _slider;

    public event Action DragEnded;
    public event Action DragStarted;
    public event Action<float> ValueUpdated;

    public float Value
    {
        get => Alive(_slider) ? _slider.Value : 0;
        set => IfAlive(_slider)?.Value = value;
    }

    public Sprite HandleSprite { set => SetHandleSprite(value); }

    public Sprite BackgroundSprite { set => SetBackgroundSprite(value); }

    public Sprite FillSprite { set => SetFillSprite(value); }

    public void SetHandleSprite(Sprite sprite) => IfAlive(_slider)?.SetHandleImage(sprite);

    public void SetBackgroundSprite(Sprite sprite) => IfAlive(_slider)?.SetBackgroundImage(sprite);

    public void SetFillSprite(Sprite sprite) => IfAlive(_slider)?.SetFillImage(sprite);

    protected override void OnEnabled()
    {
        if (Alive(_slider))
        {
            _slider.ValueUpdated += OnValueUpdated;
            _slider.DragStarted += OnDragStarted;
            _slider.DragEnded += OnDragEnded;
        }
    }

    protected override void OnDisabled()
    {
        if (Alive(_slider))
        {
            _slider.ValueUpdated -= OnValueUpdated;
            _slider.DragStarted -= OnDragStarted;
            _slider.DragEnded -= OnDragEnded;
        }
    }

    private void OnValueUpdated(float value) => Guard.Raise(ValueUpdated, value);

    private void OnDragStarted(PointerEvent pointer) => Guard.Raise(DragStarted);

    private void OnDragEnded(PointerEvent pointer) => Guard.Raise(DragEnded);
}

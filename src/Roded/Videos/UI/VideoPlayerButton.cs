using System;
using Engine.Drawing;
using Engine.Objects;
using Engine.Screen;
using Roded.UI;

namespace Roded.Videos.UI;

/// <summary>A button of the film's, which may look different while it is pressed.</summary>
public sealed class VideoPlayerButton : VideoPlayerControl
{
    [Authored, Needed]
    private ZUIButton _button;

    /// <summary>The image that shows the button's pictures, if they can change.</summary>
    [Authored]
    private Image _image;

    private Sprite _idleSprite;
    private Sprite _pressedSprite;
    private Action _released;

    public event Action Released
    {
        add => _released += value;
        remove => _released -= value;
    }

    public Sprite IdleSprite { set => SetIdleSprite(value); }

    public Sprite PressedSprite { set => SetPressedSprite(value); }

    public void SetIdleSprite(Sprite sprite)
    {
        if (Alive(sprite))
        {
            _idleSprite = sprite;
            Show(sprite);
        }
    }

    public void SetPressedSprite(Sprite sprite) => _pressedSprite = Alive(sprite) ? sprite : _pressedSprite;

    protected override void OnEnabled()
    {
        if (Alive(_button))
        {
            _button.Pressed += OnButtonPressed;
            _button.Deselected += OnButtonLeft;
            _button.Released += OnButtonReleased;
        }
    }

    protected override void OnDisabled()
    {
        if (Alive(_button))
        {
            _button.Pressed -= OnButtonPressed;
            _button.Deselected -= OnButtonLeft;
            _button.Released -= OnButtonReleased;
        }
    }

    private void OnButtonPressed(IZUIButton button) => Show(_pressedSprite);

    private void OnButtonLeft(IZUIButton button) => Show(_idleSprite);

    private void OnButtonReleased(IZUIButton button)
    {
        Show(_idleSprite);
        Guard.Raise(_released);
    }

    private void Show(Sprite sprite)
    {
        if (Alive(_image) && Alive(sprite))
        {
            _image.Sprite = sprite;
        }
    }
}

using System;
using Engine.Device;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Audio;
using Roded.UI.Components;

namespace ZARQ.UI;

/// <summary>Lets a control give way under the finger and spring back, and swell and shrink while keys speak to it.</summary>
public sealed class SpringyButton : SceneComponent, IPointerPress, IFocusTarget, ISubmitTarget
{
    private const float Pressed = 0.9f;
    private const float Chosen = 1.1f;
    private const float Calm = 1.02f;

    /// <summary>Wide ones grow by no more than this, in canvas units: they would not fit into their list.</summary>
    private const float MostGrowth = 44;

    /// <summary>The part that moves; null for the whole control.</summary>
    [Authored]
    private Transform _part;

    /// <summary>For controls that are no buttons: those have an effect for their sounds.</summary>
    [Authored]
    private string _down = "";

    [Authored]
    private string _up = "";

    private Vector3 _size;
    private bool _isChosen;
    private bool _isPressed;

    protected override void OnCreated()
    {
        _part = Alive(_part) ? _part : Transform;
        _size = _part.LocalScale;
        if (GetComponent<UIButton>() is { } button)
        {
            button.ButtonDownResponse += Press;
            button.ButtonUpResponse += Release;
            button.ButtonFiredResponse += Release;
            button.ButtonCancelResponse += Release;
        }
    }

    public void OnPointerDown(PointerEvent pointer) => Press();

    public void OnPointerUp(PointerEvent pointer) => Release();

    public void OnSelected()
    {
        // A touch chooses the button as well, but then no movement is needed.
        _isChosen = Input.Touches.Count == 0;
        if (_isChosen)
        {
            SpringBack();
        }
    }

    public void OnDeselected()
    {
        if (_isChosen)
        {
            _isChosen = false;
            SpringBack();
        }
    }

    public void OnSubmitted()
    {
        if (!_isPressed)
        {
            // A key is too quick to be seen, so it begins pressed.
            _part.LocalScale = _size * Pressed;
            SpringBack();
        }
    }

    private void Press()
    {
        if (!_isPressed)
        {
            _isPressed = true;
            Play(_down);
            Spring(_size * Pressed, 0.08f, Ease.OutQuad);
        }
    }

    private void Release()
    {
        if (_isPressed)
        {
            _isPressed = false;
            Play(_up);
            SpringBack();
        }
    }

    private void SpringBack()
    {
        var chosen = _part is RectTransform { Size.X: > 0 and var width } ? MathF.Min(Chosen, 1 + MostGrowth / width) : Chosen;
        var back = Spring(_isChosen ? _size * chosen : _size, 0.35f, Ease.OutBack);
        if (_isChosen)
        {
            back.OnCompleted(Breathe);
        }
    }

    private void Breathe() => _part.TweenScale(_size * Calm, 0.45f).WithEase(Ease.InOutSine).WithLoops(Tween.Endless, TweenLoop.Yoyo).InRealTime();

    private static void Play(string sound)
    {
        if (!string.IsNullOrEmpty(sound))
        {
            AudioManager.Instance?.PlayUISFX(sound);
        }
    }

    private Tween Spring(Vector3 size, float seconds, Ease ease)
    {
        Tweens.Kill(_part);
        return _part.TweenScale(size, seconds).WithEase(ease).InRealTime();
    }
}

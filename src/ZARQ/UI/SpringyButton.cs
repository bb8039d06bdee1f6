using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Audio;

namespace ZARQ.UI;

/// <summary>Lets a button give way under the finger and spring back, each with its sound.</summary>
public sealed class SpringyButton : SceneComponent, IPointerPress
{
    private const float Pressed = 0.9f;

    [Authored]
    private string _down = "ZARQ_UI_ButtonDown";

    [Authored]
    private string _up = "ZARQ_UI_ButtonUp";

    private Vector3 _size;

    protected override void OnCreated() => _size = Transform.LocalScale;

    public void OnPointerDown(PointerEvent pointer)
    {
        AudioManager.Instance?.PlayUISFX(_down);
        Spring(_size * Pressed, 0.08f, Ease.OutQuad);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        AudioManager.Instance?.PlayUISFX(_up);
        Spring(_size, 0.35f, Ease.OutBack);
    }

    private void Spring(Vector3 size, float seconds, Ease ease)
    {
        Tweens.Kill(Transform);
        Transform.TweenScale(size, seconds).WithEase(ease).InRealTime();
    }
}

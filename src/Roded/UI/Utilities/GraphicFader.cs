using System;
using Engine.Motion;
using Engine.Objects;
using Engine.Screen;

namespace Roded.UI.Utilities;

/// <summary>Lets graphics fade in and out together. They take touches until they are gone.</summary>
public sealed class GraphicFader : SceneComponent
{
    [Authored]
    private Graphic[] _targetGraphics = [];

    [Authored]
    private Ease _easeInType = Ease.InQuad;

    [Authored]
    private Ease _easeOutType = Ease.OutQuad;

    [Authored]
    private bool _isVisibleOnCreate = true;

    [Authored]
    private bool _toggleRaycastTarget = true;

    [Authored]
    private float _easeInDuration = 0.25f;

    [Authored]
    private float _easeOutDuration = 0.25f;

    [Authored]
    private float _maxAlpha = 1;

    [Authored]
    private float _minAlpha;

    public void FadeIn() => CrossFadeAlpha(_maxAlpha, _easeInDuration, _easeInType, () => Toggle(true));

    public void FadeOut() => CrossFadeAlpha(_minAlpha, _easeOutDuration, _easeOutType, () => Toggle(false));

    public void CrossFadeAlpha(float target, float duration, Ease ease, Action callback)
    {
        Tweens.Kill(this);
        var tween = Tweens.To(GetAlpha, SetAlpha, target, duration).WithEase(ease).WithId(this);
        if (callback is not null)
        {
            tween.OnCompleted(callback);
        }
    }

    public float GetAlpha() => _targetGraphics is [var first, ..] && Alive(first) ? first.Color.A : 0;

    public void SetAlpha(float alpha) => ForEach(graphic => graphic.Color = graphic.Color with { A = alpha });

    public void SetTargetGraphicRaycastsEnabled(bool isEnabled) => ForEach(graphic => graphic.IsTouchTarget = isEnabled);

    protected override void OnFirstFrame()
    {
        if (!_isVisibleOnCreate)
        {
            SetAlpha(_minAlpha);
            Toggle(false);
        }
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    private void Toggle(bool isEnabled)
    {
        if (_toggleRaycastTarget)
        {
            SetTargetGraphicRaycastsEnabled(isEnabled);
        }
    }

    private void ForEach(Action<Graphic> action)
    {
        foreach (var graphic in _targetGraphics)
        {
            if (Alive(graphic))
            {
                action(graphic);
            }
        }
    }
}

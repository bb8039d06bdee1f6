using System;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;

namespace Roded.RodedNetwork.Hub;

/// <summary>Lets a picture come out of nothing.</summary>
public sealed class UIImageAlpha : SceneComponent
{
    private const float Slowness = 3;

    [Authored, Needed]
    private Graphic _targetImage;

    private Color _color;
    private float _duration;
    private bool _isFading;

    public void StartFadeIn()
    {
        _color = _targetImage.Color with { A = 0 };
        _targetImage.Color = _color;
        (_duration, _isFading) = (0, true);
    }

    protected override void OnFrame()
    {
        if (!_isFading)
        {
            return;
        }
        _duration += Clock.Delta / Slowness;
        _color = _color with { A = _color.A + (1 - _color.A) * Maths.Clamp01(MathF.Sin(_duration)) };
        _targetImage.Color = _color;
        _isFading = _color.A < 1;
    }

    protected override void OnDisabled()
    {
        if (_isFading)
        {
            _isFading = false;
            _targetImage.Color = _color with { A = 1 };
        }
    }
}

using System;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;

namespace Roded.RodedNetwork.Hub;

/// <summary>Lets pictures come out of nothing together.</summary>
public sealed class UIImageAlpha : SceneComponent
{
    private const float Slowness = 3;

    [Authored, Needed]
    private Graphic[] _targetImages = [];

    private float _alpha = 1;
    private float _duration;

    public void StartFadeIn()
    {
        _duration = 0;
        Show(0);
    }

    protected override void OnFrame()
    {
        if (_alpha < 1)
        {
            _duration += Clock.Delta / Slowness;
            Show(_alpha + (1 - _alpha) * Maths.Clamp01(MathF.Sin(_duration)));
        }
    }

    protected override void OnDisabled() => Show(1);

    private void Show(float alpha)
    {
        _alpha = alpha;
        foreach (var image in _targetImages)
        {
            image.Color = image.Color with { A = alpha };
        }
    }
}

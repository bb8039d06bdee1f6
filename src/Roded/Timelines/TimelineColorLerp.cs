/*
 * Blends two colours by a ratio and hands the result to the base class, which paints it on the
 * listed sprites, renderers and texts. The base class calls UpdateRenderers every late frame, and
 * painting happens when the ratio has moved.
 */
using System;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>Leads everything from one colour to another; how much can be seen through it stays.</summary>
public sealed class TimelineColorLerp : TimelineRendererUpdater
{
    [Authored]
    private float _ratio;

    [Authored]
    private Color _startColor;

    [Authored]
    private Color _endColor;

    [Authored]
    private bool _createMaterialForAdditionalRenderers = true;

    [Authored]
    private bool _updateColor = true;

    /// <summary>
    /// Differs from a ratio of 0, so that one is painted on the first pass, too.
    /// </summary>
    private float _previousRatio = -1;

    public Color StartColor
    {
        get => _startColor;
        set => _startColor = value;
    }

    public Color EndColor
    {
        get => _endColor;
        set => _endColor = value;
    }

    public float Ratio
    {
        get => _ratio;
        set => _ratio = value;
    }

    protected override void UpdateRenderers()
    {
        // While updating is off the ratio isn't remembered, so a change made meanwhile is painted
        // once it is on again.
        if (_ratio == _previousRatio || !_updateColor)
        {
            return;
        }
        _previousRatio = _ratio;
        var next = Color.Lerp(_startColor, _endColor, Math.Clamp(_ratio, 0, 1));
        Paint(color => new Color(next.R, next.G, next.B, color.A), _createMaterialForAdditionalRenderers);
    }
}

/*
 * Lets a timeline drive a sprite through floats. The property setters store the number and apply
 * it at once; OnLateFrame applies it again for those values whose flag is on. Visibility goes
 * through ShowOrHide, which compares the stored number with EnabledThreshold.
 */
using System;
using Engine.Drawing;
using Engine.Objects;

namespace Roded.Sprites;

/// <summary>A sprite whose picture, see-throughness and visibility are numbers, so that a timeline can move them.</summary>
public class RodedAnimationCurveSprite : RodedSprite
{
    /// <summary>From here on it is visible.</summary>
    public float EnabledThreshold = 0.5f;

    [Authored]
    private bool _isAnimatingSpriteId;

    private float _animationSpriteId;

    [Authored]
    private bool _isAnimatingAlpha;

    [Authored]
    private bool _isAnimatingRenderer;

    private float _isRendererEnabled = 1;

    /// <summary>
    /// NaN differs from every number, so the first late frame with alpha animation on applies the
    /// alpha.
    /// </summary>
    [NotAuthored]
    public float PrevAlpha = float.NaN;

    private Renderer _renderer;

    public bool IsAnimatingSpriteId
    {
        get => _isAnimatingSpriteId;
        set => _isAnimatingSpriteId = value;
    }

    public bool IsAnimatingAlpha
    {
        get => _isAnimatingAlpha;
        set => _isAnimatingAlpha = value;
    }

    public bool IsAnimatingRenderer
    {
        get => _isAnimatingRenderer;
        set => _isAnimatingRenderer = value;
    }

    [Authored]
    public float AnimationSpriteId
    {
        get => _animationSpriteId;
        set
        {
            _animationSpriteId = value;
            // The cast drops the fraction: 2.7 chooses picture 2.
            SpriteId = (int)value;
        }
    }

    [Authored]
    public float IsRendererEnabled
    {
        // Reports the renderer's real state as 0 or 1, not the number that was set: after 0.7 it
        // reads 1. Without a renderer it is 1.
        get => Alive(OwnRenderer) && !OwnRenderer.ComponentEnabled ? 0 : 1;
        set
        {
            _isRendererEnabled = value;
            ShowOrHide();
        }
    }

    private Renderer OwnRenderer => Alive(_renderer) ? _renderer : _renderer = GetComponent<Renderer>();

    protected override void OnLateFrame()
    {
        if (_isAnimatingSpriteId)
        {
            // Halves go to the even number: 2.5 gives 2 and 3.5 gives 4.
            SpriteId = (int)MathF.Round(_animationSpriteId, MidpointRounding.ToEven);
        }
        if (_isAnimatingAlpha && Alpha != PrevAlpha)
        {
            PrevAlpha = Alpha;
            SetAlpha(Alpha);
        }
        if (_isAnimatingRenderer)
        {
            // Repeated per frame, so a changed threshold takes effect too.
            ShowOrHide();
        }
    }

    private void ShowOrHide()
    {
        if (Alive(OwnRenderer))
        {
            OwnRenderer.ComponentEnabled = _isRendererEnabled >= EnabledThreshold;
        }
    }
}

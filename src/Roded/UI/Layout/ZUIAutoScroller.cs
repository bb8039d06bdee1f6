using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;

namespace Roded.UI;

/// <summary>Scrolls a list to the button that keys have chosen, when it can't be seen.</summary>
public sealed class ZUIAutoScroller : SceneComponent
{
    [Authored]
    private Ease _easeType = Ease.OutQuad;

    [Authored]
    private float _animationDuration = 0.5f;

    /// <summary>How many pixels a button may lie outside the screen and still count as seen.</summary>
    [Authored]
    private float _edgePadding = 100;

    private List<IZUIButton> _buttons = [];
    private ZUIScrollRect _scroller;
    private RectTransform _scrollerRect;

    /// <summary>Whether a rectangle lies on the screen, or not further outside than this many pixels.</summary>
    public static bool IsVisible(Canvas canvas, RectTransform rectTransform, float edgePadding)
    {
        ThrowIfMissing(canvas);
        ThrowIfMissing(rectTransform);
        Span<Vector3> corners = stackalloc Vector3[4];
        rectTransform.GetCorners(corners);
        Vector3 low = corners[0], high = corners[2];
        if (canvas.ViewCamera is { } camera)
        {
            (low, high) = (camera.WorldToScreen(low), camera.WorldToScreen(high));
        }
        return low.X >= -edgePadding && low.Y >= -edgePadding && high.X <= Window.Width + edgePadding && high.Y <= Window.Height + edgePadding;
    }

    protected override void OnCreated()
    {
        _scroller = GetComponentInChildren<ZUIScrollRect>();
        _scrollerRect = Alive(_scroller) ? _scroller.RectTransform : null;
        _buttons = GetComponentsInChildren<IZUIButton>(includeInactive: true);
    }

    protected override void OnEnabled()
    {
        foreach (var button in _buttons)
        {
            if (Alive(button))
            {
                button.Selected += OnButtonSelected;
            }
        }
    }

    protected override void OnDisabled()
    {
        foreach (var button in _buttons)
        {
            if (Alive(button))
            {
                button.Selected -= OnButtonSelected;
            }
        }
    }

    private void OnButtonSelected(IZUIButton button)
    {
        if (button is SceneComponent { Transform: RectTransform place } && Canvas.Of(Transform) is { } canvas && !IsVisible(canvas, place, _edgePadding))
        {
            ScrollTo(place);
        }
    }

    private void ScrollTo(RectTransform place)
    {
        if (Alive(_scroller) && Alive(_scrollerRect))
        {
            Tweens.Kill(this);
            Tweens.To(() => _scroller.VerticalPosition, position => _scroller.VerticalPosition = position, GetScrollPosition(place), _animationDuration)
                .WithEase(_easeType).WithTarget(this);
        }
    }

    private float GetScrollPosition(RectTransform place)
    {
        if (!Alive(_scroller) || !Alive(_scroller.Content))
        {
            return 0;
        }
        Span<Vector3> corners = stackalloc Vector3[4];
        _scroller.Content.GetCorners(corners);
        // The last quarter of the way would only bring empty room below the button.
        return Maths.Clamp01((place.Position.Y - corners[0].Y) / (0.75f * (corners[1].Y - corners[0].Y)));
    }
}

using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;

namespace Roded.UI;

/// <summary>Scrolls a list to a button that keys have selected, if it is out of sight, and to a section that was opened.</summary>
public sealed class ZUIAutoScroller : SceneComponent
{
    [Authored]
    private Ease _easeType = Ease.OutQuad;

    [Authored]
    private float _animationDuration = 0.5f;

    /// <summary>How many pixels a button may lie outside the screen or its list and still count as seen.</summary>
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
        var (low, high) = FindPixels(canvas, rectTransform);
        return low.X >= -edgePadding && low.Y >= -edgePadding && high.X <= Window.Width + edgePadding && high.Y <= Window.Height + edgePadding;
    }

    protected override void OnCreated()
    {
        _scroller = GetComponentInChildren<ZUIScrollRect>();
        _scrollerRect = Alive(_scroller) ? _scroller.RectTransform : null;
        _buttons = GetComponentsInChildren<IZUIButton>(includeInactive: true);
        foreach (var opening in GetComponentsInChildren<ZUIExpandableLayoutElement>(includeInactive: true))
        {
            opening.Opened += () => ShowOpened(opening);
        }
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
        // For fingers and the mouse the list must not move, as they would miss the button.
        if (button is SceneComponent { Transform: RectTransform place } && Input.Touches.Count == 0 && EventSystem.Current?.Selected == place.SceneObject
            && Canvas.Of(Transform) is { } canvas && !(IsVisible(canvas, place, _edgePadding) && IsInWindow(canvas, place)))
        {
            ScrollTo(place);
        }
    }

    // A list that fills only a part of the screen can hide buttons that are still on the screen.
    private bool IsInWindow(Canvas canvas, RectTransform place)
    {
        if (!Alive(_scroller) || !Alive(_scroller.Content) || !place.IsChildOf(_scroller.Content))
        {
            return true;
        }
        var (low, high) = FindPixels(canvas, place);
        var (bottom, top) = FindPixels(canvas, IfAlive(_scroller.Viewport) ?? _scrollerRect);
        return low.Y >= bottom.Y - _edgePadding && high.Y <= top.Y + _edgePadding;
    }

    private static (Vector3 Low, Vector3 High) FindPixels(Canvas canvas, RectTransform place)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        place.GetCorners(corners);
        return canvas.ViewCamera is { } camera ? (camera.WorldToScreen(corners[0]), camera.WorldToScreen(corners[2])) : (corners[0], corners[2]);
    }

    private void ScrollTo(RectTransform place)
    {
        if (Alive(_scroller) && Alive(_scrollerRect))
        {
            ScrollTo(GetScrollPosition(place));
        }
    }

    private void ScrollTo(float end)
    {
        Tweens.Kill(this);
        Tweens.To(() => _scroller.VerticalPosition, position => _scroller.VerticalPosition = position, end, _animationDuration).WithEase(_easeType).WithTarget(this);
    }

    // No further than it takes, and never past the heading above it.
    private void ShowOpened(ZUIExpandableLayoutElement opened)
    {
        if (!Alive(_scroller) || !Alive(_scroller.Content) || opened.Transform.Parent is not RectTransform section)
        {
            return;
        }
        var (bottom, top) = FindHeights(_scroller.Content);
        var (low, high) = FindHeights(section);
        var (windowBottom, windowTop) = FindHeights(IfAlive(_scroller.Viewport) ?? _scrollerRect);
        var window = windowTop - windowBottom;
        if (top - bottom - window is var way and > 0)
        {
            ScrollTo(Maths.Clamp01(MathF.Max((high - bottom - window) / way, MathF.Min(_scroller.VerticalPosition, (low - bottom) / way))));
        }
    }

    private float GetScrollPosition(RectTransform place)
    {
        if (!Alive(_scroller) || !Alive(_scroller.Content))
        {
            return 0;
        }
        var (bottom, top) = FindHeights(_scroller.Content);
        // The last quarter of the way would only bring empty room below the button.
        var position = Maths.Clamp01((place.Position.Y - bottom) / (0.75f * (top - bottom)));

        // Never so far that a part of the button stays outside.
        var (low, high) = FindHeights(place);
        var (windowBottom, windowTop) = FindHeights(IfAlive(_scroller.Viewport) ?? _scrollerRect);
        var window = windowTop - windowBottom;
        var way = top - bottom - window;
        return way <= 0 ? position : Maths.Clamp01(MathF.Min(MathF.Max(position, (high - bottom - window) / way), (low - bottom) / way));
    }

    private static (float Bottom, float Top) FindHeights(RectTransform place)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        place.GetCorners(corners);
        return (corners[0].Y, corners[1].Y);
    }
}

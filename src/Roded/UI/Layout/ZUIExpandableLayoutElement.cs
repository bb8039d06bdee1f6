/*
 * Animates the preferred width and height of a layout element between a closed and an opened size.
 * Open shows the toggled objects, measures the content and runs a tween of a ratio from 0 to 1;
 * Close runs it from 1 to 0 and hides the objects when the tween has completed. ShowRatio turns
 * the ratio into sizes, and the open or closed state is read back from PreferredHeight instead of
 * being kept in a flag. A layout that finishes while the element is closed leads to CompleteClose
 * in a late frame.
 */
using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;
using Engine.Screen.Layout;
using Roded.UI.Utilities;

namespace Roded.UI;

/// <summary>A part of a list that opens and closes. It can take its size from its content.</summary>
public sealed class ZUIExpandableLayoutElement : ZUILayoutElement
{
    /// <summary>Machines with less memory open and close at once.</summary>
    private const int LeastMegabytesToAnimate = 1024;

    /// <summary>At the end of closing, and again after each layout while it is closed.</summary>
    public event Action Closed;
    public event Action OpenStarted;
    public event Action Opened;

    [Authored]
    private bool _matchContentWidth;

    [Authored]
    private bool _matchContentHeight;

    [Authored]
    private Ease _closeEaseType = Ease.InQuad;

    [Authored]
    private float _closeDuration = 0.25f;

    [Authored]
    private float _closedHeight;

    [Authored]
    private float _closedWidth = 300;

    [Authored]
    private Ease _openEaseType = Ease.OutQuad;

    [Authored]
    private float _openDuration = 0.25f;

    [Authored]
    private float _openedWidth = 300;

    [Authored]
    private float _openedHeight = 300;

    /// <summary>There only while it is open or opening.</summary>
    [Authored]
    private List<SceneObject> _toggleObjects = [];

    /// <summary>
    /// May be absent; then CompleteClose runs only at the end of a closing tween.
    /// </summary>
    private CanvasElementEvents _canvasElementEvents;
    private bool _wasLayoutRebuilt;

    /// <summary>
    /// With heights of 0 and 300, a tween at 150 makes both this and IsClosed false. An opened
    /// height of 0 doesn't count as open.
    /// </summary>
    public bool IsOpen => PreferredHeight > 0 && PreferredHeight == _openedHeight;

    /// <summary>
    /// UpdateConstraints leaves -1 behind unless the element was open, so that value counts as
    /// closed too.
    /// </summary>
    public bool IsClosed => PreferredHeight == -1 || PreferredHeight == _closedHeight;

    /// <summary>The largest width and the largest height that any of them wants, once the root is laid out.</summary>
    public static Vector2 GetMaxPreferredSize(IEnumerable<RectTransform> rectangles, RectTransform root)
    {
        Canvas.ForceLayout(root);
        // Width and height grow separately: 200 by 50 and 100 by 80 give 200 by 80. No rectangles
        // give zero.
        var size = Vector2.Zero;
        foreach (var rectangle in rectangles)
        {
            size = Vector2.Max(size, new Vector2(LayoutSize.Preferred(rectangle, Axis.Horizontal), LayoutSize.Preferred(rectangle, Axis.Vertical)));
        }
        return size;
    }

    public void Open()
    {
        Guard.Raise(OpenStarted);
        // Shown before UpdateConstraints measures, so that these objects count in the opened size.
        SetToggleObjectsActive(true);
        UpdateConstraints();
        Animate(0, 1, _openDuration, _openEaseType, () => Guard.Raise(Opened));
    }

    public void Close() => Animate(1, 0, _closeDuration, _closeEaseType, CompleteClose);

    /// <summary>Measures the content again.</summary>
    public void UpdateConstraints()
    {
        // Read before the next line resets PreferredHeight, on which IsOpen depends.
        var wasOpen = IsOpen;
        PreferredHeight = -1;
        if (_matchContentWidth || _matchContentHeight)
        {
            var content = GetMaxPreferredSize(GetComponentsInChildren<RectTransform>(), RectTransform);
            // An axis that isn't matched keeps its authored size.
            _openedWidth = _matchContentWidth ? content.X : _openedWidth;
            _openedHeight = _matchContentHeight ? content.Y : _openedHeight;
        }
        _closedWidth = MathF.Max(0, _closedWidth);
        _closedHeight = MathF.Max(0, _closedHeight);
        _openedWidth = MathF.Max(0, _openedWidth);
        _openedHeight = MathF.Max(0, _openedHeight);
        if (wasOpen)
        {
            (PreferredHeight, PreferredWidth) = (_openedHeight, _openedWidth);
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _canvasElementEvents = GetComponent<CanvasElementEvents>();
        if (DeviceFacts.MemoryMegabytes < LeastMegabytesToAnimate)
        {
            // The tween still runs with no duration, so the events are raised along the same path
            // as on other machines.
            _openDuration = _closeDuration = 0;
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (Alive(_canvasElementEvents))
        {
            _canvasElementEvents.LayoutCompleted += OnLayoutCompleted;
        }
    }

    protected override void OnDisabled()
    {
        if (Alive(_canvasElementEvents))
        {
            _canvasElementEvents.LayoutCompleted -= OnLayoutCompleted;
        }
        base.OnDisabled();
    }

    protected override void OnLateFrame()
    {
        if (_wasLayoutRebuilt)
        {
            // Cleared before CompleteClose, so that a layout caused by hiding the objects can set
            // it again for a later frame.
            _wasLayoutRebuilt = false;
            if (IsClosed)
            {
                CompleteClose();
            }
        }
    }

    private void OnLayoutCompleted() => _wasLayoutRebuilt = true;

    private void Animate(float from, float to, float seconds, Ease ease, Action completed)
    {
        // Two tweens would both write the preferred size, so the earlier one has to go first. Kill
        // finds it by the target given below.
        Tweens.Kill(this);
        Tweens.To(() => from, ShowRatio, to, seconds).WithEase(ease).WithTarget(this).OnCompleted(completed);
    }

    private void ShowRatio(float ratio)
    {
        // Some eases can run past their ends; the clamp keeps the size between closed and opened.
        ratio = Maths.Clamp01(ratio);
        PreferredHeight = Maths.Lerp(_closedHeight, _openedHeight, ratio);
        PreferredWidth = Maths.Lerp(_closedWidth, _openedWidth, ratio);
    }

    private void CompleteClose()
    {
        SetToggleObjectsActive(false);
        // The selection can't stay on a control that is hidden now, but may stay on the heading.
        if (EventSystem.Current is { Selected: { } selected } && selected.Transform.IsChildOf(Transform))
        {
            ZUIEventSystem.SetSelectedObject(null);
        }
        Guard.Raise(Closed);
    }

    private void SetToggleObjectsActive(bool isActive)
    {
        foreach (var thing in _toggleObjects)
        {
            if (Alive(thing))
            {
                thing.SetActive(isActive);
            }
        }
    }
}

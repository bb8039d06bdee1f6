using System;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen.Controls;

/// <summary>
/// Lets a finger move a content that is larger than its window. It runs on when it is let go, and springs back at its ends.
/// </summary>
public class ScrollView : CanvasComponent, IPointerDrag, IPointerWheel
{
    private const float SpringTime = 0.1f;
    private const float Slowest = 5;

    private Vector2 _start;
    private Vector2 _startFinger;
    private Vector2 _velocity;
    private Vector2 _told = new(float.NaN, float.NaN);
    private Vector2 _before;
    private bool _isDragging;

    /// <summary>The new position, as <see cref="NormalizedPosition"/> has it.</summary>
    public event Action<Vector2>? ValueChanged;

    /// <summary>The part that moves. It can be replaced at any time.</summary>
    [Authored]
    public RectTransform? Content { get; set; }

    /// <summary>The visible area; null for that of the view itself.</summary>
    [Authored]
    public RectTransform? Viewport { get; set; }

    [Authored]
    public bool IsHorizontal { get; set; }

    [Authored]
    public bool IsVertical { get; set; } = true;

    [Authored]
    public ScrollBar? HorizontalBar { get; set; }

    [Authored]
    public ScrollBar? VerticalBar { get; set; }

    /// <summary>Gives way a little beyond its ends.</summary>
    [Authored]
    public bool IsElastic { get; set; } = true;

    /// <summary>The share of its speed that is left after a second.</summary>
    [Authored]
    public float Glide { get; set; } = 0.135f;

    /// <summary>Canvas units for one notch of the mouse wheel.</summary>
    [Authored]
    public float WheelStep { get; set; } = 80;

    /// <summary>Canvas units a second.</summary>
    public Vector2 Velocity { get => _velocity; set => _velocity = value; }

    /// <summary>0 at the left and at the bottom, 1 at the right and at the top.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalPosition, VerticalPosition);
        set => (HorizontalPosition, VerticalPosition) = (value.X, value.Y);
    }

    public float HorizontalPosition { get => GetPosition(0); set => SetPosition(0, value); }

    public float VerticalPosition { get => GetPosition(1); set => SetPosition(1, value); }

    public virtual void OnDragStarted(PointerEvent pointer)
    {
        if (Alive(Content) && FingerOn(pointer) is { } finger)
        {
            (_isDragging, _startFinger, _start, _velocity) = (true, finger, Content.AnchoredPosition, default);
        }
    }

    public virtual void OnDragged(PointerEvent pointer)
    {
        if (!_isDragging || !Alive(Content) || FingerOn(pointer) is not { } finger)
        {
            return;
        }
        var way = Allowed(finger - _startFinger);
        MoveTo(_start + way);
        var beyond = Beyond();
        if (beyond != Vector2.Zero)
        {
            var window = Window.Size;
            MoveTo(Content.AnchoredPosition - (IsElastic ? new Vector2(Give(beyond.X, window.X), Give(beyond.Y, window.Y)) : beyond));
        }
    }

    public virtual void OnDragEnded(PointerEvent pointer) => _isDragging = false;

    public virtual void OnWheelTurned(PointerEvent pointer, float notches)
    {
        if (Alive(Content))
        {
            _velocity = default;
            MoveTo(Content.AnchoredPosition + (IsVertical ? new Vector2(0, -notches * WheelStep) : new Vector2(notches * WheelStep, 0)));
            MoveTo(Content.AnchoredPosition - Beyond());
        }
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (Alive(HorizontalBar))
        {
            HorizontalBar.ValueChanged += FollowHorizontalBar;
        }
        if (Alive(VerticalBar))
        {
            VerticalBar.ValueChanged += FollowVerticalBar;
        }
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        (_isDragging, _velocity) = (false, default);
        if (Alive(HorizontalBar))
        {
            HorizontalBar.ValueChanged -= FollowHorizontalBar;
        }
        if (Alive(VerticalBar))
        {
            VerticalBar.ValueChanged -= FollowVerticalBar;
        }
    }

    // Menus scroll in a pause too, so this runs in real time.
    protected internal override void OnLateFrame()
    {
        var step = Clock.UnscaledDelta;
        if (!Alive(Content) || step <= 0)
        {
            return;
        }
        if (_isDragging)
        {
            _velocity = Vector2.Lerp(_velocity, (Content.AnchoredPosition - _before) / step, step * 10);
        }
        else
        {
            GlideOn(step);
        }
        _before = Content.AnchoredPosition;
        ShowBars();
        Tell();
    }

    private RectTransform Window => Alive(Viewport) ? Viewport : RectTransform;

    private void GlideOn(float step)
    {
        var beyond = Beyond();
        for (var axis = 0; axis < 2; axis++)
        {
            if (beyond[axis] != 0)
            {
                var back = MathF.Exp(-step / SpringTime);
                beyond[axis] = MathF.Abs(beyond[axis]) < 0.5f ? beyond[axis] : beyond[axis] * (1 - back);
                _velocity[axis] = 0;
            }
            else
            {
                _velocity[axis] *= MathF.Pow(Glide, step);
                _velocity[axis] = MathF.Abs(_velocity[axis]) < Slowest ? 0 : _velocity[axis];
                beyond[axis] = -_velocity[axis] * step;
            }
        }
        if (!beyond.Equals(Vector2.Zero))
        {
            MoveTo(Content!.AnchoredPosition - beyond);
        }
    }

    private void MoveTo(Vector2 position)
    {
        if (!Content!.AnchoredPosition.Equals(position))
        {
            Content.AnchoredPosition = position;
        }
    }

    private Vector2 Allowed(Vector2 way) => new(IsHorizontal ? way.X : 0, IsVertical ? way.Y : 0);

    // The further the content is pulled beyond its end, the less it follows. Returns the difference.
    private static float Give(float beyond, float window)
    {
        var far = MathF.Abs(beyond);
        return MathF.CopySign(far - (1 - 1 / (far * 0.55f / MathF.Max(window, 1) + 1)) * window, beyond);
    }

    private Vector2? FingerOn(PointerEvent pointer)
        => Canvas.Of(Transform) is { } canvas ? Window.Meet(canvas.RayThrough(pointer.Position)) : null;

    /// <summary>The content's rectangle as the window sees it.</summary>
    private Rect ContentRect
    {
        get
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            Content!.GetCorners(corners);
            Vector2 low = Window.ToLocal(corners[0]), high = Window.ToLocal(corners[2]);
            return Rect.FromCorners(Vector2.Min(low, high), Vector2.Max(low, high));
        }
    }

    // How far the content is from where it may be. A short one keeps to the left and to the top.
    private Vector2 Beyond()
    {
        Rect content = ContentRect, window = Window.Rect;
        var beyond = Vector2.Zero;
        if (IsHorizontal)
        {
            beyond.X = content.X > window.X || content.Width <= window.Width ? content.X - window.X : MathF.Min(0, content.Max.X - window.Max.X);
        }
        if (IsVertical)
        {
            beyond.Y = content.Max.Y < window.Max.Y || content.Height <= window.Height ? content.Max.Y - window.Max.Y : MathF.Max(0, content.Y - window.Y);
        }
        return MathF.Abs(beyond.X) < 0.01f && MathF.Abs(beyond.Y) < 0.01f ? Vector2.Zero : beyond;
    }

    private float GetPosition(int axis)
    {
        if (!Alive(Content))
        {
            return 0;
        }
        Rect content = ContentRect, window = Window.Rect;
        var hidden = content.Size[axis] - window.Size[axis];
        return hidden <= 0.01f ? axis : (window.Min[axis] - content.Min[axis]) / hidden;
    }

    private void SetPosition(int axis, float value)
    {
        if (!Alive(Content) || float.IsNaN(value))
        {
            return;
        }
        Canvas.ForceLayout();
        Rect content = ContentRect, window = Window.Rect;
        var hidden = content.Size[axis] - window.Size[axis];
        if (hidden > 0.01f)
        {
            var position = Content.AnchoredPosition;
            position[axis] += window.Min[axis] - value * hidden - content.Min[axis];
            _velocity[axis] = 0;
            MoveTo(position);
        }
    }

    private void ShowBars()
    {
        Show(HorizontalBar, 0);
        Show(VerticalBar, 1);
    }

    private void Show(ScrollBar? bar, int axis)
    {
        if (Alive(bar))
        {
            bar.Length = Math.Clamp(Window.Size[axis] / MathF.Max(1, ContentRect.Size[axis]), 0.05f, 1);
            // Where all is in sight there is nothing to pull.
            bar.SceneObject.SetActive(bar.Length < 0.999f);
            bar.SetQuietly(GetPosition(axis));
        }
    }

    private void Tell()
    {
        var now = NormalizedPosition;
        if (!now.Equals(_told))
        {
            var isFirst = float.IsNaN(_told.X);
            _told = now;
            if (!isFirst)
            {
                ValueChanged?.Invoke(now);
            }
        }
    }

    private void FollowHorizontalBar(float value) => HorizontalPosition = value;

    private void FollowVerticalBar(float value) => VerticalPosition = value;
}

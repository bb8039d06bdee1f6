using System;
using System.Collections.Generic;
using Engine;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;

namespace ZARQ.UI;

/// <summary>Finds the part of the picture that no control covers, 0 to 1 from the bottom left.</summary>
public sealed class FreePart
{
    private const int FRAMES_BETWEEN_LOOKS = 10;

    // What covers more lies over the game on purpose.
    private const float LARGEST_CONTROL = 0.4f;

    private const float MARGIN = 0.02f;

    private readonly List<Graphic> _graphics = [];
    private Rect _rect = new(0, 0, 1, 1);
    private int _lookedIn = -FRAMES_BETWEEN_LOOKS;

    public Rect Find(List<UIHandler> controls)
    {
        if (Clock.FrameCount - _lookedIn < FRAMES_BETWEEN_LOOKS)
        {
            return _rect;
        }
        _lookedIn = Clock.FrameCount;
        _rect = new Rect(MARGIN, MARGIN, 1 - 2 * MARGIN, 1 - 2 * MARGIN);
        foreach (var control in controls)
        {
            if (Alive(control) && control.IsShowing && control is not HandHintUIHandler && FindCovered(control) is { Width: > 0, Height: > 0 } covered && covered.Width * covered.Height < LARGEST_CONTROL)
            {
                CutOff(covered);
            }
        }
        return _rect;
    }

    /// <summary>What a control covers now; nothing while it is out of the picture.</summary>
    public Rect FindCovered(UIHandler control)
    {
        Vector2 min = Vector2.One, max = Vector2.Zero;
        _graphics.Clear();
        control.SceneObject.GetComponentsInChildren(_graphics);
        Span<Vector3> corners = stackalloc Vector3[4];
        foreach (var graphic in _graphics)
        {
            if (graphic.Transform is RectTransform rect && Canvas.Of(rect) is { } canvas)
            {
                rect.GetCorners(corners);
                foreach (var corner in corners)
                {
                    var place = canvas.ViewCamera is { } camera ? (Vector2)camera.WorldToViewport(corner) : new Vector2(corner.X / Window.Width, corner.Y / Window.Height);
                    (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
                }
            }
        }
        return Rect.FromCorners(min, Vector2.Max(min, max)).Shared(new Rect(0, 0, 1, 1));
    }

    // From the side on which it costs least.
    private void CutOff(Rect covered)
    {
        float left = covered.Max.X - _rect.X, right = _rect.Max.X - covered.X, bottom = covered.Max.Y - _rect.Y, top = _rect.Max.Y - covered.Y;
        if (!_rect.Overlaps(covered))
        {
            return;
        }
        // A strip along the side costs its part of the picture.
        var least = MathF.Min(MathF.Min(left, right) / _rect.Width, MathF.Min(bottom, top) / _rect.Height);
        var (min, max) = (_rect.Min, _rect.Max);
        if (least == left / _rect.Width)
        {
            min.X = covered.Max.X;
        }
        else if (least == right / _rect.Width)
        {
            max.X = covered.X;
        }
        else if (least == bottom / _rect.Height)
        {
            min.Y = covered.Max.Y;
        }
        else
        {
            max.Y = covered.Y;
        }
        _rect = Rect.FromCorners(min, max);
    }
}

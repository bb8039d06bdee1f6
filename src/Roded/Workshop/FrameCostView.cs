using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Numbers;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>The time of the last frames as a curve, by system and by the components that take longest.</summary>
internal sealed class FrameCostView
{
    private const int FramesOfTheCurve = 240;
    private const int MostComponents = 10;
    private const int FramesBetweenReadings = 30;

    // A picture at 60 a second.
    private const float Budget = 1000f / 60;
    private const float CurveHeight = 90;

    private readonly Queue<float> _frames = new();
    private IReadOnlyList<FrameCost> _steps = [], _components = [];
    private int _untilNextReading;

    public void DrawCurve()
    {
        _frames.Enqueue((float)FrameWatch.LastFrame.TotalMilliseconds);
        if (_frames.Count > FramesOfTheCurve)
        {
            _frames.Dequeue();
        }
        var room = Gui.Room(CurveHeight);
        if (room.Width > 0)
        {
            var width = room.Width / _frames.Count;
            var top = MathF.Max(Budget, _frames.Max());
            foreach (var (i, time) in _frames.Index())
            {
                var height = time / top * room.Height;
                Gui.Block(new Rect(room.X + i * width, room.Y + room.Height - height, MathF.Max(1, width), height), time > Budget ? Color.Red : new Color(0.35f, 0.85f, 0.6f));
            }
            Gui.Block(new Rect(room.X, room.Y + room.Height * (1 - Budget / top), room.Width, 1), Color.White);
        }
        Gui.Label(FormattableString.Invariant($"{_frames.Average():0.0} ms on average, {_frames.Max():0.0} the longest"));
    }

    /// <summary>In two columns.</summary>
    public void DrawCosts()
    {
        if (--_untilNextReading < 0)
        {
            (_steps, _components, _untilNextReading) = (FrameWatch.Steps(), FrameWatch.Components(MostComponents), FramesBetweenReadings);
            // Each reading is of the time since the one before.
            FrameWatch.IsMeasuring = true;
        }
        DrawCosts("Systems, ms a frame", _steps.Where(static step => step.Milliseconds >= 0.005));
        DrawCosts("Dearest components", _components);
    }

    private static void DrawCosts(string title, IEnumerable<FrameCost> costs)
    {
        Gui.BeginColumn();
        Gui.Label(title);
        foreach (var cost in costs)
        {
            Gui.Label(FormattableString.Invariant($"{cost.Milliseconds:0.000}  {cost.Name}"), Gui.Skin.Label with { FontSize = 13 });
        }
        Gui.EndColumn();
    }
}

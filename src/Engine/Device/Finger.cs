using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Device;

/// <summary>Follows one finger, and reports one event in each frame. Only positions along its way may be skipped.</summary>
internal sealed class Finger(long source, int number)
{
    private readonly Queue<(TouchPhase Phase, Vector2 Position)> _ahead = [];
    private bool _isDownAtLast;
    private bool _isDown;
    private Vector2 _position;
    private double _time;

    public long Source => source;

    public int Number => number;

    /// <summary>The finger is on the screen now, whether or not that has been reported.</summary>
    public bool IsDown => _isDownAtLast;

    /// <summary>The finger has left the screen, and that has been reported.</summary>
    public bool IsGone => !_isDown && _ahead.Count == 0;

    public void Add(TouchPhase phase, Vector2 position)
    {
        var begins = phase == TouchPhase.Began;
        if (begins && _isDownAtLast)
        {
            // The end of the last touch got lost, as when another program took the screen.
            _ahead.Enqueue((TouchPhase.Canceled, position));
        }
        else if (!begins && !_isDownAtLast)
        {
            return;
        }
        _ahead.Enqueue((phase, position));
        _isDownAtLast = begins || phase == TouchPhase.Moved;
    }

    public Touch Step(double now)
    {
        var (phase, position) = Next();
        var touch = phase == TouchPhase.Began
            ? new Touch(number, phase, position, Vector2.Zero, 0)
            : new Touch(number, phase, position, position - _position, (float)(now - _time));
        _position = position;
        _time = now;
        _isDown = phase is not (TouchPhase.Ended or TouchPhase.Canceled);
        return touch;
    }

    // Steps on the way become one, and the last of them belongs to the end.
    private (TouchPhase Phase, Vector2 Position) Next()
    {
        var position = _position;
        while (_ahead.TryDequeue(out var next))
        {
            if (next.Phase != TouchPhase.Moved)
            {
                return next;
            }
            position = next.Position;
        }
        return (position == _position ? TouchPhase.Stationary : TouchPhase.Moved, position);
    }
}

using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen.Controls;

/// <summary>Follows one finger or the mouse over the interface, and notifies the controls below it.</summary>
internal sealed class Pointer(int finger)
{
    private readonly PointerEvent _event = new() { Finger = finger };

    // The things that the pointer is over, the innermost first.
    private readonly List<SceneObject> _over = [];
    private readonly List<SceneObject> _before = [];
    private SceneObject? _pressed;
    private SceneObject? _clicked;
    private SceneObject? _dragged;
    private bool _isDown;

    public int Finger => finger;

    public bool IsDown => _isDown;

    public void MoveTo(Vector2 position, int dragThreshold)
    {
        _event.Delta = position - _event.Position;
        _event.Position = position;
        var target = TouchFinder.Find(position);
        _event.Target = target;
        GoOver(target);
        if (_isDown && Alive(_dragged))
        {
            Drag(dragThreshold);
        }
    }

    public void Press(EventSystem system)
    {
        _isDown = true;
        _event.PressPosition = _event.Position;
        _event.IsDragging = false;
        var target = _event.Target;
        // A touched control is selected; a touch elsewhere ends the selection.
        if (Alive(system.Selected) && system.Selected != Listeners.Find<IFocusTarget>(target))
        {
            system.Selected = null;
        }
        _pressed = Listeners.Find<IPointerPress>(target);
        _clicked = Listeners.Find<IPointerClick>(target);
        _dragged = Listeners.Find<IPointerDrag>(target);
        Listeners.Tell<IPointerPress, PointerEvent>(_pressed, _event, static (on, pointer) => on.OnPointerDown(pointer));
    }

    public void Release()
    {
        Listeners.Tell<IPointerPress, PointerEvent>(_pressed, _event, static (on, pointer) => on.OnPointerUp(pointer));
        if (!_event.IsDragging && Alive(_clicked) && _clicked == Listeners.Find<IPointerClick>(_event.Target))
        {
            Listeners.Tell<IPointerClick, PointerEvent>(_clicked, _event, static (on, pointer) => on.OnPointerClicked(pointer));
        }
        EndDrag();
        Forget();
    }

    /// <summary>Lets go without meaning anything by it.</summary>
    public void Cancel()
    {
        Leave();
        if (_isDown)
        {
            Listeners.Tell<IPointerPress, PointerEvent>(_pressed, _event, static (on, pointer) => on.OnPointerUp(pointer));
            EndDrag();
            Forget();
        }
    }

    public void Leave()
    {
        _event.Target = null;
        GoOver(null);
    }

    public void TurnWheel(float notches)
    {
        Listeners.Tell<IPointerWheel, (PointerEvent Pointer, float Notches)>(Listeners.Find<IPointerWheel>(_event.Target), (_event, notches),
            static (on, turn) => on.OnWheelTurned(turn.Pointer, turn.Notches));
    }

    private void Drag(int threshold)
    {
        if (!_event.IsDragging && Vector2.Distance(_event.Position, _event.PressPosition) >= threshold && !_event.Position.Equals(_event.PressPosition))
        {
            _event.IsDragging = true;
            if (_pressed != _dragged)
            {
                // A list that begins to move takes the touch from the button inside it.
                Listeners.Tell<IPointerPress, PointerEvent>(_pressed, _event, static (on, pointer) => on.OnPointerUp(pointer));
                _pressed = null;
            }
            Listeners.Tell<IPointerDrag, PointerEvent>(_dragged, _event, static (on, pointer) => on.OnDragStarted(pointer));
        }
        if (_event.IsDragging)
        {
            Listeners.Tell<IPointerDrag, PointerEvent>(_dragged, _event, static (on, pointer) => on.OnDragged(pointer));
        }
    }

    private void EndDrag()
    {
        if (_event.IsDragging)
        {
            Listeners.Tell<IPointerDrag, PointerEvent>(_dragged, _event, static (on, pointer) => on.OnDragEnded(pointer));
        }
    }

    private void Forget()
    {
        _isDown = _event.IsDragging = false;
        _pressed = _clicked = _dragged = null;
    }

    private void GoOver(SceneObject? target)
    {
        if (_over.Count > 0 ? _over[0] == target : !Alive(target))
        {
            return;
        }
        _before.Clear();
        _before.AddRange(_over);
        _over.Clear();
        for (var at = target; Alive(at); at = IfAlive(at.Transform.Parent)?.SceneObject)
        {
            _over.Add(at);
        }
        foreach (var thing in _before)
        {
            if (!_over.Contains(thing))
            {
                Listeners.Tell<IPointerHover, PointerEvent>(thing, _event, static (on, pointer) => on.OnPointerLeft(pointer));
            }
        }
        for (var i = 0; i < _over.Count; i++)
        {
            if (!_before.Contains(_over[i]))
            {
                Listeners.Tell<IPointerHover, PointerEvent>(_over[i], _event, static (on, pointer) => on.OnPointerEntered(pointer));
            }
        }
    }
}

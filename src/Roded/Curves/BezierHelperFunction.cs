using System;
using Engine.Numbers;

namespace Roded.Curves;

/// <summary>A tool of the path editor that works while its key is held.</summary>
public class BezierHelperFunction
{
    private readonly int _shortcutKeyCode;
    private readonly string _functionName = "";
    private bool _isBeingUsed;
    private Vector3 _outputPosition;

    public Func<Vector3> EventFunction;
    public Func<Vector3, Vector3> PositionFunction;

    public BezierHelperFunction(int shortcutKeyCode, string functionName, Func<Vector3> eventFunction, Func<Vector3, Vector3> positionFunction)
    {
        _shortcutKeyCode = shortcutKeyCode;
        _functionName = functionName;
        EventFunction = eventFunction;
        PositionFunction = positionFunction;
    }

    public BezierHelperFunction(int shortcutKeyCode, string functionName, Func<Vector3> eventFunction)
        : this(shortcutKeyCode, functionName, eventFunction, null)
    {
    }

    public BezierHelperFunction(int shortcutKeyCode, string functionName, Func<Vector3, Vector3> positionFunction)
        : this(shortcutKeyCode, functionName, null, positionFunction)
    {
    }

    public BezierHelperFunction(int shortcutKeyCode, string functionName)
        : this(shortcutKeyCode, functionName, null, null)
    {
    }

    public int ShortcutKeyCode => _shortcutKeyCode;
    public bool IsBeingUsed => _isBeingUsed;
    public Vector3 OutputPosition => _outputPosition;
    public string FunctionName => _functionName;

    public void ProcessHelperFunction(int currentlyHeldKey)
    {
        if (currentlyHeldKey != _shortcutKeyCode)
        {
            return;
        }
        if (EventFunction is null)
        {
            _isBeingUsed = true;
            return;
        }
        _outputPosition = EventFunction();
        _isBeingUsed = IsOutputValid(_outputPosition);
    }

    public void ProcessHelperFunction(Vector3 position)
    {
        if (!_isBeingUsed)
        {
            return;
        }
        if (PositionFunction is not null)
        {
            _outputPosition = PositionFunction(position);
        }
        else
        {
            _isBeingUsed = IsOutputValid(_outputPosition);
        }
    }

    public void CheckFunctionRelease(int currentlyHeldKey) => _isBeingUsed &= currentlyHeldKey == _shortcutKeyCode;

    public static bool IsOutputValid(Vector3 output) => !float.IsNaN(output.X) && !float.IsNaN(output.Y) && !float.IsNaN(output.Z);
}

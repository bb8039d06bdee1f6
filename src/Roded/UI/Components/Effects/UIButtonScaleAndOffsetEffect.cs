using Engine.Numbers;
using Engine.Objects;
using Roded.FrameHooks;

namespace Roded.UI.Components;

/// <summary>Another size and another place while it is pressed.</summary>
public class UIButtonScaleAndOffsetEffect : UIButtonScaleEffect
{
    /// <summary>When its own place is known: things that are laid out find theirs later.</summary>
    public enum SetupTiming
    {
        Created = 0,
        Start = 1,
        LateStart = 2,
    }

    [Authored]
    private Vector3 _offset;

    [Authored]
    private SetupTiming _setupTiming;

    private Vector3 _initialPosition;

    protected override void OnCreated()
    {
        base.OnCreated();
        Remember();
    }

    protected override void OnFirstFrame()
    {
        if (_setupTiming == SetupTiming.Start)
        {
            Remember();
        }
        else if (_setupTiming == SetupTiming.LateStart)
        {
            DelayCall.ByOneFrame(Remember);
        }
    }

    protected override void OnButtonDown()
    {
        _targetObject.Transform.LocalPosition = _initialPosition + _offset;
        base.OnButtonDown();
    }

    protected override void OnButtonUp()
    {
        _targetObject.Transform.LocalPosition = _initialPosition;
        base.OnButtonUp();
    }

    private void Remember()
    {
        if (Alive(_targetObject))
        {
            _initialPosition = _targetObject.Transform.LocalPosition;
        }
    }
}

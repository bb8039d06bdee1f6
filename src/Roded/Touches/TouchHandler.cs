using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Engine.Objects;

namespace Roded.Touches;

/// <summary>Stands for one touchable thing: which fingers it takes, and when.</summary>
[Serializable]
public class TouchHandler
{
    public const int DefaultPriority = (int)TouchPriority.Lowest;
    public const int HighestPriority = (int)TouchPriority.Critical;

    /// <summary>Whether a finger that it has claimed isn't offered to handlers behind it.</summary>
    public bool SwallowsTouches;

    public bool IsEnabled = true;

    [NotAuthored]
    public ITouchHandler Delegate;

    public bool HandleMultipleTouch;

    /// <summary>Of several fingers the last one counts.</summary>
    public bool ShouldCancelPreviousTouches;

    [Authored]
    private TouchPriority _priority = TouchPriority.Lowest;

    private readonly Dictionary<int, TouchEvent> _claimedTouches = [];

    public TouchPriority Priority
    {
        get => _priority;
        set => _priority = value;
    }

    internal SceneObject OwnerOrNull => Alive(Delegate) ? Delegate.Owner : null;

    /// <summary>The object under which the manager keeps this handler, even after that object was destroyed.</summary>
    internal SceneObject RegisteredOwner { get; set; }

    /// <summary>By finger, as each began.</summary>
    public Dictionary<int, TouchEvent> ClaimedTouches => _claimedTouches;

    public bool TouchBegan(TouchEvent touch)
    {
        if (!IsEnabled || (!HandleMultipleTouch && !IsOnlyFinger()))
        {
            return false;
        }
        if (HandleMultipleTouch && ShouldCancelPreviousTouches)
        {
            CancelPreviousTouches(touch);
        }
        return Delegate is { } answers && answers.FingerBegin(touch);
    }

    public void TouchMoved(TouchEvent touch) => IfAlive(Delegate)?.FingerMove(touch);

    public void TouchEnded(TouchEvent touch) => IfAlive(Delegate)?.FingerEnd(touch);

    public void TouchCanceled(TouchEvent touch) => IfAlive(Delegate)?.FingerCancel(touch);

    public void CancelAllTouches() => Cancel(null);

    public void CancelPreviousTouches(TouchEvent current) => Cancel(current.FingerId);

    public override string ToString()
    {
        var owner = OwnerOrNull;
        return Alive(owner)
            ? $"[TouchHandler: priority={_priority}, owner={owner.Name}, depth={owner.Transform.Position.Z}]"
            : $"[TouchHandler: priority={_priority}, owner=NULL, depth={float.NaN}]";
    }

    private void Cancel(int? kept)
    {
        try
        {
            foreach (var (finger, began) in _claimedTouches.ToArray())
            {
                if (finger != kept && _claimedTouches.ContainsKey(finger))
                {
                    TouchCanceled(began with { Phase = TouchPhase.Canceled });
                }
            }
        }
        finally
        {
            _claimedTouches.Clear();
        }
    }

    // One finger may replace another in the same frame.
    private static bool IsOnlyFinger()
    {
        static bool IsGoing(TouchPhase phase) => phase is TouchPhase.Ended or TouchPhase.Canceled;
        var touches = Input.Touches;
        return touches.Count < 2
            || (touches.Count == 2 && ((touches[0].Phase == TouchPhase.Began && IsGoing(touches[1].Phase)) || (touches[1].Phase == TouchPhase.Began && IsGoing(touches[0].Phase))));
    }
}

using System.Collections.Generic;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.UI.Scrollers.Draggable;

/// <summary>Has an object for each finger on the screen, and lends it to the touched thing.</summary>
public sealed class FingerController : SceneComponent
{
    public const int MaxFingerCount = 5;

    private readonly List<FingerComponent> _availableFingers = [];
    private readonly Queue<FingerComponent> _inactiveFingers = [];
    private readonly Dictionary<int, FingerComponent> _activeFingers = [];

    /// <summary>A finger is down that nobody has.</summary>
    public bool FingerIsAvailable() => _availableFingers.Count > 0;

    /// <summary>Gives new fingers their objects, and takes those back whose fingers are gone.</summary>
    public void UpdateFingers()
    {
        var touches = Input.Touches;
        for (var i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            if (touch.Phase == TouchPhase.Began)
            {
                if (touches.Count <= MaxFingerCount && !_activeFingers.ContainsKey(touch.Finger) && _inactiveFingers.TryDequeue(out var idle))
                {
                    idle.SetFingerId(touch.Finger);
                    _availableFingers.Add(idle);
                    _activeFingers[touch.Finger] = idle;
                }
            }
            else if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled && _activeFingers.Remove(touch.Finger, out var finger))
            {
                finger.OnFingerEnded();
                finger.SetInactive();
                _availableFingers.Remove(finger);
                _inactiveFingers.Enqueue(finger);
            }
        }
    }

    /// <summary>The last one that came; null when there is none.</summary>
    [AliveOrNull]
    public FingerComponent GetAvailableFinger() => Take(_availableFingers.Count - 1);

    /// <inheritdoc cref="GetAvailableFinger"/>
    [AliveOrNull]
    public FingerComponent GetFinger(int fingerID) => Take(_availableFingers.FindLastIndex(finger => finger.FingerId == fingerID));

    public void SetFingerAvailable(FingerComponent finger)
    {
        if (Alive(finger))
        {
            finger.SetOnFingerEnded(null);
            _availableFingers.Add(finger);
        }
    }

    protected override void OnCreated()
    {
        for (var i = 0; i < MaxFingerCount; i++)
        {
            _inactiveFingers.Enqueue(new SceneObject("Finger" + i, Transform).AddComponent<FingerComponent>());
        }
    }

    protected override void OnFrame() => UpdateFingers();

    protected override void OnDestroyed()
    {
        _availableFingers.Clear();
        _inactiveFingers.Clear();
        _activeFingers.Clear();
    }

    [AliveOrNull]
    private FingerComponent Take(int index)
    {
        if (index < 0)
        {
            return null;
        }
        var finger = _availableFingers[index];
        _availableFingers.RemoveAt(index);
        (finger.Transform.LocalRotation, finger.Transform.LocalScale) = (Quaternion.Identity, Vector3.One);
        return finger;
    }
}

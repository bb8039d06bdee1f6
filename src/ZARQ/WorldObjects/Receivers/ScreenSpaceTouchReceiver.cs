using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Touches;

namespace ZARQ.WorldObjects;

/// <summary>Takes touches all over the screen: its touch area can stay in front of the camera.</summary>
public class ScreenSpaceTouchReceiver : WorldObjectTouchReceiver
{
    /// <summary>Its own place when there is none.</summary>
    [Authored]
    protected Transform _frontOfCameraTranform;

    [Authored]
    protected float _distanceFromCamera;

    [Authored]
    protected Vector3 _lookAtUpVector = Vector3.Up;

    public void EnableScreenSpace(bool enable)
    {
    }
}

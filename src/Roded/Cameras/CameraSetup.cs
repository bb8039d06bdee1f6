/*
 * Gives the camera on its object to the touch manager at the first frame and takes it out on
 * destruction; AddToTouchManager is read both times, so it must keep its value in between.
 */
using Engine.Drawing;
using Engine.Objects;
using Roded.Touches;

namespace Roded.Cameras;

/// <summary>Lets a scene's camera see touches.</summary>
public sealed class CameraSetup : SceneComponent
{
    public bool AddToTouchManager;

    private Camera _camera;

    protected override void OnFirstFrame()
    {
        _camera = GetComponent<Camera>();
        if (AddToTouchManager && Alive(_camera))
        {
            TouchManager.Instance?.AddCamera(_camera);
        }
    }

    protected override void OnDestroyed()
    {
        if (AddToTouchManager)
        {
            TouchManager.Existing?.RemoveCamera(_camera);
        }
    }
}

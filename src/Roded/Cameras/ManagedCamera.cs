using Engine.Drawing;
using Engine.Objects;

namespace Roded.Cameras;

/// <summary>Makes a scene's camera known by a name.</summary>
public sealed class ManagedCamera : SceneComponent
{
    public string CameraName = "";

    [Authored]
    private Camera _camera;

    protected override void OnCreated()
    {
        if (!Alive(_camera))
        {
            _camera = GetComponent<Camera>();
        }
        CameraManager.Instance?.RegisterCamera(CameraName, _camera, applyAspect: true);
    }

    protected override void OnDestroyed()
    {
        // The name may be another's, when a scene comes before the last one went.
        if (CameraManager.Existing is { } cameras && cameras.IsRegistered(CameraName, _camera))
        {
            cameras.UnregisterCamera(CameraName);
        }
    }
}

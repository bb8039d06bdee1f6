using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Cameras;

/// <summary>The base of components that change the final position and rotation of a virtual camera.</summary>
public abstract class CameraPoseChanger : SceneComponent, ICameraPoseChanger
{
    private VirtualCamera _camera;

    public abstract void Change(ref CameraPose pose);

    protected override void OnEnabled()
    {
        _camera = GetComponent<VirtualCamera>();
        _camera.Changers.Add(this);
    }

    protected override void OnDisabled() => IfAlive(_camera)?.Changers.Remove(this);
}

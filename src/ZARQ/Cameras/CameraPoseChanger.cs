using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Cameras;

/// <summary>Something beside a virtual camera that has the last word on how it sees.</summary>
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

using Engine.Numbers;
using Engine.Objects;

namespace Roded.Cameras;

/// <summary>Moves the virtual camera on its object by a little, in its own directions.</summary>
public sealed class VirtualCameraOffset : SceneComponent
{
    public Vector3 Offset;
}

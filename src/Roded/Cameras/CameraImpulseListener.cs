using Engine.Objects;

namespace Roded.Cameras;

/// <summary>Lets the virtual camera on its object feel pushes.</summary>
public sealed class CameraImpulseListener : SceneComponent
{
    public float Gain = 1;
}

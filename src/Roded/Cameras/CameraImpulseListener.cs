using Engine.Drawing;
using Engine.Objects;

namespace Roded.Cameras;

/// <summary>Lets the virtual camera on its object feel pushes.</summary>
public sealed class CameraImpulseListener : SceneComponent
{
    private float _gain = 1;

    [Authored]
    public float Gain
    {
        get => _gain;
        set
        {
            _gain = value;
            GetComponent<VirtualCamera>()?.ShakeGain = value;
        }
    }

    protected override void OnCreated() => Gain = _gain;
}

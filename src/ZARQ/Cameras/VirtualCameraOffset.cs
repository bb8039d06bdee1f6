using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Cameras;

/// <summary>Moves a virtual camera by a little, along its own directions.</summary>
public sealed class VirtualCameraOffset : CameraPoseChanger
{
    [Authored]
    public Vector3 Offset { get; set; }

    public override void Change(ref CameraPose pose) => pose.Position += pose.Rotation * Offset;
}

using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Cameras;

namespace ZARQ.Utilities;

/// <summary>Widens or tilts the view of a virtual camera.</summary>
public sealed class VirtualCameraLensOffset : CameraPoseChanger
{
    /// <summary>Degrees that are added.</summary>
    [Authored]
    public float FieldOfView { get; set; }

    /// <summary>Degrees by which the horizon leans.</summary>
    [Authored]
    public float Dutch { get; set; }

    public override void Change(ref CameraPose pose)
    {
        pose.FieldOfView += FieldOfView;
        if (Dutch != 0)
        {
            pose.Rotation *= Quaternion.FromEuler(0, 0, Dutch);
        }
    }
}

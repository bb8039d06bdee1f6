using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Cameras;

/// <summary>Lets a virtual camera see what lies between two others, turned by its own angles.</summary>
public sealed class MixingCamera : CameraPoseChanger
{
    /// <summary>Two, with a priority of 1, so that they go on looking while nobody looks through them.</summary>
    [Authored]
    private List<VirtualCamera> _cameras = [];

    private readonly float[] _weights = [1, 0];

    public void SetWeight(int camera, float weight) => _weights[camera] = weight;

    public override void Change(ref CameraPose pose)
    {
        pose = CameraPose.Blend(_cameras[0].Pose, _cameras[1].Pose, _weights[1] / (_weights[0] + _weights[1]));
        pose.Rotation *= Transform.LocalRotation;
    }
}

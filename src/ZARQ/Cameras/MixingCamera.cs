using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Cameras;

/// <summary>Gives a virtual camera a view between those of several others, with a rotation of its own.</summary>
public sealed class MixingCamera : CameraPoseChanger
{
    /// <summary>These cameras have priority 1, so that they are updated although none of them is shown.</summary>
    [Authored]
    private List<VirtualCamera> _cameras = [];

    private readonly List<float> _weights = [1];

    public IReadOnlyList<VirtualCamera> Cameras => _cameras;

    public void SetWeight(int camera, float weight)
    {
        while (_weights.Count <= camera)
        {
            _weights.Add(0);
        }
        _weights[camera] = weight;
    }

    public override void Change(ref CameraPose pose)
    {
        pose = _cameras[0].Pose;
        var sum = _weights[0];
        for (var i = 1; i < _weights.Count && i < _cameras.Count; i++)
        {
            if (_weights[i] > 0)
            {
                sum += _weights[i];
                pose = CameraPose.Blend(pose, _cameras[i].Pose, _weights[i] / sum);
            }
        }
        pose.Rotation *= Transform.LocalRotation;
    }
}

using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;

namespace ZARQ.Shots;

/// <summary>Lets plants lie down between the camera and what is shown. The shader of the plants does that in a lane, which this class describes.</summary>
public sealed class LowPlants
{
    private const string ShaderList = "_Lane";

    private const float SecondsToLieDown = 0.45f;

    // The lane may jump to another place while the plants stand up but for this part of their height.
    private const float Standing = 0.01f;

    private readonly Vector4[] _lane = new Vector4[2];
    private Vector3 _sides, _sidesSpeed;
    private float _low, _lowSpeed;

    /// <param name="shown">The boxes before which plants lie down. When there are none, they stand up again.</param>
    public void Update(in CameraView view, List<Bounds> shown, float deltaTime)
    {
        var wereStanding = _low < Standing;
        _low = Maths.SmoothDamp(_low, shown.Count > 0 ? 1 : 0, ref _lowSpeed, SecondsToLieDown, float.PositiveInfinity, deltaTime);
        if (shown.Count == 0 && _low < Standing)
        {
            End();
            return;
        }
        if (shown.Count > 0)
        {
            var sides = FindSides(view, shown);
            if (wereStanding)
            {
                (_sides, _sidesSpeed) = (sides, Vector3.Zero);
            }
            _sides = Vector3.SmoothDamp(_sides, sides, ref _sidesSpeed, SecondsToLieDown, float.PositiveInfinity, deltaTime);
        }
        var ahead = ((view.Rotation * Vector3.Forward) with { Y = 0 }).Normalized;
        _lane[0] = new Vector4(view.Eye.X, view.Eye.Z, ahead.X, ahead.Z);
        _lane[1] = new Vector4(_sides, _low);
        Shader.SetGlobal(ShaderList, _lane);
    }

    public void End()
    {
        if (_lane[1] != default)
        {
            Array.Clear(_lane);
            Shader.SetGlobal(ShaderList, _lane);
        }
        (_low, _lowSpeed) = (0, 0);
    }

    // How far the lane leans to the left and to the right for each metre ahead, and its length in metres.
    private static Vector3 FindSides(in CameraView view, List<Bounds> shown)
    {
        float left = float.PositiveInfinity, right = float.NegativeInfinity, far = 0;
        foreach (var box in shown)
        {
            if (view.TryFind(box, out var seen))
            {
                (left, right, far) = (MathF.Min(left, view.LeanTo(seen.Area.X)), MathF.Max(right, view.LeanTo(seen.Area.Max.X)), MathF.Max(far, view.DepthOf(box.Center)));
            }
        }
        return left <= right ? new Vector3(left, right, far) : default;
    }
}

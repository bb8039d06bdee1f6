using System.Collections.Generic;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Shots;

namespace ZARQ.Minigames.YOLF;

/// <summary>Shows everybody in the meadow, from as near as they fit into the picture.</summary>
public sealed class MeadowCamera : SceneComponent
{
    private const float SecondsBehind = 0.9f;

    // In metres from the camera to the nearest animal.
    private const float Nearest = 9;

    // In metres: how much is shown around everybody, so that a hen isn't cut off.
    private static readonly Vector3 s_size = new(2.6f, 2.4f, 2.6f);

    // The part of the picture for the animals: the counter is above it.
    private static readonly Rect s_part = new(0.04f, 0.04f, 0.92f, 0.78f);

    private readonly List<Bounds> _boxes = [];
    private Vector3 _speed;

    /// <param name="begins">The camera wasn't in use before, so it jumps to its place.</param>
    public void Show(List<Transform> everybody, bool begins)
    {
        _boxes.Clear();
        foreach (var one in everybody)
        {
            _boxes.Add(new Bounds(one.Position + new Vector3(0, s_size.Y / 2, 0), s_size));
        }
        var fieldOfView = GetComponent<VirtualCamera>().FieldOfView;
        var wanted = new Framing(Transform.Rotation, fieldOfView, IfAlive(Picture.MainCamera)?.Aspect ?? 16 / 9f, s_part).Fit(_boxes, Nearest);
        _speed = begins ? Vector3.Zero : _speed;
        Transform.Position = begins ? wanted : Vector3.SmoothDamp(Transform.Position, wanted, ref _speed, SecondsBehind, float.PositiveInfinity, Clock.Delta);
    }
}

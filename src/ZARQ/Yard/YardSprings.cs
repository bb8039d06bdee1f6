using System;
using System.Linq;
using Engine;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Yard;

/// <summary>Lets the body of a vehicle nod when it starts and stops, and lean in bends, as on soft springs. The front wheels steer.</summary>
public sealed class YardSprings : SceneComponent
{
    // Degrees for each metre a second squared.
    private const float Nod = 0.55f;
    private const float Most = 7;

    // Swings a little less than twice a second, and comes to rest after a few swings.
    private const float Stiffness = 120;
    private const float Damping = 6;

    // Degrees for each degree a second that the vehicle turns.
    private const float Steering = 0.3f;
    private const float MostSteering = 30;

    private Transform _body;
    private Transform[] _wheels = [];
    private Vector3 _before;
    private Vector3 _speed;
    private Vector3 _ahead;
    private Vector2 _lean;
    private Vector2 _swing;
    private float _steers;

    protected override void OnCreated()
    {
        var bones = GetComponentsInChildren<Transform>();
        _body = bones.FirstOrDefault(static bone => bone.SceneObject.Name == "Body");
        _wheels = [.. bones.Where(static bone => bone.SceneObject.Name is "WheelFrontR" or "WheelFrontL")];
        (_before, _ahead) = (Transform.Position, Transform.Forward);
    }

    // After the motor has shaken the body and turned the wheels; in a pause it doesn't.
    protected override void OnLateFrame()
    {
        if (Clock.Delta <= 0 || !Alive(_body) || GamePause.Holds(SceneObject))
        {
            return;
        }
        var speed = (Transform.Position - _before) / Clock.Delta;
        var push = Transform.DirectionToLocal(speed - _speed) / Clock.Delta;
        var ahead = Transform.DirectionToLocal(_ahead);
        var turned = -MathF.Atan2(ahead.X, ahead.Z) * 180 / MathF.PI / Clock.Delta;
        (_before, _speed, _ahead) = (Transform.Position, speed, Transform.Forward);
        Lean(new Vector2(Math.Clamp(-push.Z * Nod, -Most, Most), Math.Clamp(push.X * Nod, -Most, Most)));
        Steer(Math.Clamp(turned * Steering, -MostSteering, MostSteering));
    }

    private void Lean(Vector2 wanted)
    {
        _swing += ((wanted - _lean) * Stiffness - _swing * Damping) * Clock.Delta;
        _lean += _swing * Clock.Delta;
        _body.LocalRotation *= Quaternion.FromEuler(_lean.X, 0, _lean.Y);
    }

    private void Steer(float wanted)
    {
        _steers += (wanted - _steers) * Math.Min(1, Clock.Delta * 12);
        _steers = Math.Abs(wanted - _steers) < 0.3f ? wanted : _steers;
        var turn = Quaternion.FromEuler(0, _steers, 0);
        foreach (var wheel in _wheels)
        {
            wheel.LocalRotation = turn * wheel.LocalRotation;
        }
    }
}

using System;
using System.Linq;
using Engine;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Yard;

/// <summary>Lets the body of a vehicle nod when it starts and stops, and lean in bends, as on soft springs.</summary>
public sealed class YardSprings : SceneComponent
{
    // Degrees for each metre a second squared.
    private const float Nod = 0.55f;
    private const float Most = 7;

    // Swings a little less than twice a second, and comes to rest after a few swings.
    private const float Stiffness = 120;
    private const float Damping = 6;

    private Transform _body;
    private Vector3 _before;
    private Vector3 _speed;
    private Vector2 _lean;
    private Vector2 _swing;

    protected override void OnCreated()
    {
        _body = GetComponentsInChildren<Transform>().FirstOrDefault(static bone => bone.SceneObject.Name == "Body");
        _before = Transform.Position;
    }

    // After the motor has shaken it.
    protected override void OnLateFrame()
    {
        if (Clock.Delta <= 0 || !Alive(_body))
        {
            return;
        }
        var speed = (Transform.Position - _before) / Clock.Delta;
        var push = Transform.DirectionToLocal(speed - _speed) / Clock.Delta;
        (_before, _speed) = (Transform.Position, speed);
        var wanted = new Vector2(Math.Clamp(-push.Z * Nod, -Most, Most), Math.Clamp(push.X * Nod, -Most, Most));
        _swing += ((wanted - _lean) * Stiffness - _swing * Damping) * Clock.Delta;
        _lean += _swing * Clock.Delta;
        if (_lean.LengthSquared > 0.001f)
        {
            _body.LocalRotation *= Quaternion.FromEuler(_lean.X, 0, _lean.Y);
        }
    }
}

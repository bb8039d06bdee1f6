using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>
/// Carries a vehicle on soft springs: its nose rises when it sets off and dips when it brakes, and in bends it leans outwards.
/// </summary>
public class SpringsController : BaseCharacterController
{
    // Degrees for each metre a second squared.
    private const float NOD = 0.55f;
    private const float LEAN = 0.5f;
    private const float MOST = 8;

    // Swings a little less than twice a second, and comes to rest after a few swings.
    private const float STIFFNESS = 120;
    private const float DAMPING = 7;

    /// <summary>The bone above the wheels.</summary>
    [Authored]
    private Transform _body;

    /// <summary>Sits in it.</summary>
    [Authored]
    private Transform _driver;

    private Vector3 _position;
    private Vector3 _velocity;
    private Vector2 _lean;
    private Vector2 _swing;
    private Quaternion _turned = Quaternion.Identity;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        _position = character.Transform.Position;
        if (Alive(_driver) && Alive(_body))
        {
            _driver.SetParent(_body);
        }
    }

    // The animator doesn't reset an invisible body, which would be bent further in each frame. So the last bend is taken back first.
    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (Alive(_body))
        {
            _body.LocalRotation *= _turned.Inverse;
        }
        _turned = Quaternion.Identity;
    }

    // After the animator, which shakes the body by its motor.
    public override void LateUpdateController(float deltaTime)
    {
        if (deltaTime <= 0 || !Alive(_body))
        {
            return;
        }
        var velocity = (m_Character.Transform.Position - _position) / deltaTime;
        var push = (velocity - _velocity) / deltaTime;
        (_position, _velocity) = (m_Character.Transform.Position, velocity);
        push = _body.DirectionToLocal(push);
        Vector2 wanted = new(Math.Clamp(-push.Z * NOD, -MOST, MOST), Math.Clamp(push.X * LEAN, -MOST, MOST));
        _swing += ((wanted - _lean) * STIFFNESS - _swing * DAMPING) * deltaTime;
        _lean += _swing * deltaTime;
        _turned = Quaternion.FromEuler(_lean.X, 0, _lean.Y);
        _body.LocalRotation *= _turned;
    }
}

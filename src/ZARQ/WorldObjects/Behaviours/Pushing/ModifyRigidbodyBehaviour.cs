using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Pushes rigid bodies away from the pup, blasts them apart, or changes their constraints.</summary>
public class ModifyRigidbodyBehaviour : WorldObjectBehavior
{
    [Authored]
    private List<RigidBody> _rigidBodies = [];

    [Authored]
    private bool _setConstraints;

    /// <summary>The axes along which the bodies can't move; the next field is for their rotation.</summary>
    [Authored]
    private Axes _frozenPosition;

    [Authored]
    private Axes _frozenRotation;

    [Authored]
    private bool _setKinematic;

    [Authored]
    private bool _isKinematic;

    [Authored]
    private bool _addForce = true;

    [Authored]
    private bool _randomizeAngle;

    /// <summary>The push gets a random angle between these two, in degrees.</summary>
    [Authored]
    private Vector2 _angleRange;

    /// <summary>Pushes at the point nearest to the pup instead of the middle of the body.</summary>
    [Authored]
    private bool _useClosestPointToCharacter = true;

    /// <summary>Instead of a push.</summary>
    [Authored]
    private bool _addExplosionForce;

    [Authored]
    private float _forceMultiplier = 10;

    /// <summary>0 makes all pups equally strong, however fast they come.</summary>
    [Authored]
    private float _characterSpeedMultiplier = 2;

    [Authored]
    private ForceMode _forceMode = ForceMode.Impulse;

    /// <summary>The radius of the blast, in metres.</summary>
    [Authored]
    private float _radius = 7;

    /// <summary>From how far below it seems to come.</summary>
    [Authored]
    private float _upwardModifier = 7;

    /// <summary>The last one.</summary>
    public float AppliedForce { get; private set; }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var bodies = _rigidBodies.Where(static body => Alive(body) && body.SceneObject.ActiveInHierarchy).ToArray();
        if ((_addForce || _addExplosionForce) && Pup is { } pup)
        {
            var speed = pup.GetCharacterController<CharacterSpeedController>()?.NormalizedSpeed ?? 0;
            AppliedForce = _forceMultiplier * (speed > 0 && _characterSpeedMultiplier != 0 ? speed * _characterSpeedMultiplier : 1);
            Array.ForEach(bodies, body => Push(body, pup.Transform.Position));
        }
        foreach (var body in bodies)
        {
            if (_setConstraints)
            {
                (body.FrozenPosition, body.FrozenRotation) = (_frozenPosition, _frozenRotation);
            }
            if (_setKinematic)
            {
                body.IsKinematic = _isKinematic;
            }
        }
    }

    private void Push(RigidBody body, Vector3 pup)
    {
        var middle = body.Transform.Position;
        var touched = body.SceneObject.GetComponentInChildren<Collider>() is { } collider ? collider.Bounds.ClosestPoint(pup) : middle;
        var place = _useClosestPointToCharacter ? touched : middle;
        if (_addForce)
        {
            var turn = _randomizeAngle ? Quaternion.AngleAxis(SharedRandom.Range(_angleRange.X, _angleRange.Y), Vector3.Up) : Quaternion.Identity;
            body.AddForceAt(turn * (touched - pup).Normalized * AppliedForce, place, _forceMode);
            return;
        }
        var nearness = 1 - Maths.Clamp01(Vector3.Distance(place, middle) / MathF.Max(_radius, 0.01f));
        body.AddForce((middle - place + Vector3.Up * _upwardModifier).Normalized * (AppliedForce * nearness), _forceMode);
    }
}

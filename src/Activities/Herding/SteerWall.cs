using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.WorldObjects;

/// <summary>Turns animals aside that run into it, the more the longer they push.</summary>
public sealed class SteerWall : SceneComponent, IDisposable
{
    [Authored, Needed]
    private Transform _directionOnCollisionStart;

    [Authored, Needed]
    private Transform _directionStayMax;

    /// <summary>Seconds from the one to the other.</summary>
    [Authored]
    private float _timeForMaxDirection = 2;

    [Authored]
    private int _priority = 2;

    private readonly Dictionary<Collider, SteeringByCharacterBehaviour> _steerObjects = [];
    private Vector3 _direction;
    private float _collisionStartTime;

    public Vector3 Direction => _direction;

    public void Initialize() => Begin();

    public void UpdateDirection(float deltaTime)
    {
        if (_steerObjects.Count > 0)
        {
            _collisionStartTime += deltaTime;
            _direction = Vector3.Lerp(_directionOnCollisionStart.Forward, _directionStayMax.Forward, Maths.Clamp01(_collisionStartTime / _timeForMaxDirection));
        }
    }

    public void Dispose() => _steerObjects.Clear();

    protected override void OnContactBegan(Contact contact)
    {
        if (contact.Other.GetComponentInChildren<SteeringByCharacterBehaviour>() is { } one)
        {
            _steerObjects.TryAdd(contact.Other, one);
        }
    }

    protected override void OnContactStayed(Contact contact)
    {
        if (!_steerObjects.TryGetValue(contact.Other, out var one) || !Alive(one))
        {
            return;
        }
        if (one.SteerGroup is { } group)
        {
            group.SetDirectionOverride(_direction, _priority);
        }
        else
        {
            one.SteerDirection = _direction;
        }
    }

    protected override void OnContactEnded(Contact contact)
    {
        if (!_steerObjects.Remove(contact.Other, out var one))
        {
            return;
        }
        if (IfAlive(one)?.SteerGroup is { } group && !IsTouchedBy(group))
        {
            group.ResetDirectionOverride(_priority);
        }
        if (_steerObjects.Count == 0)
        {
            Begin();
        }
    }

    private void Begin() => (_collisionStartTime, _direction) = (0, _directionOnCollisionStart.Forward);

    private bool IsTouchedBy(SteerGroup group)
    {
        foreach (var one in _steerObjects.Values)
        {
            if (Alive(one) && one.SteerGroup == group)
            {
                return true;
            }
        }
        return false;
    }
}

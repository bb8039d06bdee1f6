using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Animals that a pup drives before it, all in the same direction. One that looks too far aside leaves the group.</summary>
public sealed class SteerGroup(Transform character, float dotAngleThreshold, float directionClamp) : IDisposable
{
    private readonly List<SteeringByCharacterBehaviour> _steerObjectsInGroup = [];
    private Transform _characterTransform = character;
    private Vector3 _steerDirection = Vector3.NoPoint;
    private int _directionPriority;

    public Vector3 Direction => _steerDirection;

    public IReadOnlyList<SteeringByCharacterBehaviour> ObjectsInGroup => _steerObjectsInGroup;

    public bool IsActive => _steerObjectsInGroup.Count > 0;

    /// <summary>North in any case, and aside as far as is allowed.</summary>
    public static Vector3 Clamp(Vector3 direction, float directionClamp)
    {
        var aside = Math.Clamp(direction.X, -directionClamp, directionClamp);
        return new Vector3(aside, direction.Y, 1 - MathF.Abs(aside));
    }

    public bool TryAdd(SteeringByCharacterBehaviour one)
    {
        if (!CanAddObjectToGroup(one))
        {
            return false;
        }
        one.SteerGroup?.TryRemove(one);
        _steerObjectsInGroup.Add(one);
        one.SteerGroup = this;
        CalculateGroupDirection();
        return true;
    }

    public void TryRemove(SteeringByCharacterBehaviour one)
    {
        if (_steerObjectsInGroup.Remove(one))
        {
            one.SteerGroup = null;
            CalculateGroupDirection();
        }
    }

    public bool CanAddObjectToGroup(SteeringByCharacterBehaviour one) => !IsActive || (!_steerObjectsInGroup.Contains(one) && IsObjectInsideGroupAngle(one));

    public bool IsObjectInsideGroupAngle(SteeringByCharacterBehaviour one) => Vector3.Dot(_steerDirection, one.SteerDirection) > dotAngleThreshold;

    public void CalculateGroupDirection()
    {
        if (_directionPriority == 0 && Alive(_characterTransform))
        {
            _steerDirection = Clamp(_characterTransform.Forward, directionClamp);
        }
    }

    public void RemoveObjectsOutsideAngle()
    {
        for (var i = _steerObjectsInGroup.Count - 1; i >= 0; i--)
        {
            if (!Alive(_steerObjectsInGroup[i]) || !IsObjectInsideGroupAngle(_steerObjectsInGroup[i]))
            {
                IfAlive(_steerObjectsInGroup[i])?.SteerGroup = null;
                _steerObjectsInGroup.RemoveAt(i);
            }
        }
    }

    public void UpdateGroup()
    {
        CalculateGroupDirection();
        RemoveObjectsOutsideAngle();
    }

    /// <summary>A wall knows better, until it lets go. Of several, the one that matters most.</summary>
    public void SetDirectionOverride(Vector3 direction, int priority)
    {
        if (priority >= _directionPriority)
        {
            (_steerDirection, _directionPriority) = (direction, priority);
            TurnAll();
        }
    }

    public void ResetDirectionOverride(int priority)
    {
        if (priority == _directionPriority)
        {
            _directionPriority = 0;
            CalculateGroupDirection();
            TurnAll();
        }
    }

    public void Dispose()
    {
        _steerObjectsInGroup.ForEach(static one => IfAlive(one)?.SteerGroup = null);
        _steerObjectsInGroup.Clear();
        _characterTransform = null;
    }

    private void TurnAll() => _steerObjectsInGroup.ForEach(one => one.SteerDirection = _steerDirection);
}

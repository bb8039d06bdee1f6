using System;
using System.Collections.Generic;
using Engine.Numbers;
using ZARQ.Characters;

namespace ZARQ.Minigames.YOLF;

/// <summary>Hens that run together, in the direction in which the pup drives them, and always a little towards home.</summary>
/// <param name="dotAngleThreshold">A hen that is driven in a direction further from the way home belongs to another flock.</param>
/// <param name="directionClamp">The flock's largest deviation from the way home.</param>
public sealed class ChickenFlock(Character character, float dotAngleThreshold, float directionClamp) : IDisposable
{
    private readonly List<ChickenBehaviour> m_ChickensInFlock = [];
    private readonly float m_DotAngleThreshold = dotAngleThreshold;
    private readonly float m_DirectionClamp = directionClamp;
    private Character m_Character = character;
    private Vector3 m_FlockDirection = Vector3Extensions.NaN;

    // 0 as long as they follow the pup.
    private int m_DirectionPriority;

    public Vector3 FlockDirection => m_FlockDirection;

    public bool IsActive => m_ChickensInFlock.Count > 0;

    public bool AddChickenToFlock(ChickenBehaviour chicken)
    {
        if (!CanAddChickenToFlock(chicken))
        {
            return false;
        }
        m_ChickensInFlock.Add(chicken);
        chicken.ChickenFlock = this;
        CalculateFlockDirection();
        return true;
    }

    public void RemoveChickenFromFlock(ChickenBehaviour chicken)
    {
        m_ChickensInFlock.Remove(chicken);
        chicken.ChickenFlock = null;
        CalculateFlockDirection();
    }

    public void UpdateFlock()
    {
        CalculateFlockDirection();
        RemoveChickensOutsideFlockAngle();
    }

    private void RemoveChickensOutsideFlockAngle()
    {
        for (var i = m_ChickensInFlock.Count - 1; i >= 0; i--)
        {
            if (!IsChickenInsideFlockAngle(m_ChickensInFlock[i]))
            {
                RemoveChickenFromFlock(m_ChickensInFlock[i]);
            }
        }
    }

    /// <summary>A wall sends them along itself; a weaker one doesn't count.</summary>
    public void SetDirectionOverride(Vector3 direction, int priority)
    {
        if (priority >= m_DirectionPriority)
        {
            (m_FlockDirection, m_DirectionPriority) = (direction, priority);
        }
    }

    public void ResetDirectionOverride(int priority)
    {
        if (priority == m_DirectionPriority)
        {
            m_DirectionPriority = 0;
        }
    }

    public void Dispose()
    {
        m_Character = null;
        m_ChickensInFlock.Clear();
    }

    private bool CanAddChickenToFlock(ChickenBehaviour chicken)
        => m_ChickensInFlock.Count == 0 || (IsChickenInsideFlockAngle(chicken) && !m_ChickensInFlock.Contains(chicken));

    private bool IsChickenInsideFlockAngle(ChickenBehaviour chicken) => Vector3.Dot(m_FlockDirection, chicken.FleeDirection) > m_DotAngleThreshold;

    private void CalculateFlockDirection()
    {
        if (m_DirectionPriority == 0 && Alive(m_Character))
        {
            var forward = m_Character.Transform.Forward;
            var across = Math.Clamp(forward.X, -m_DirectionClamp, m_DirectionClamp);
            m_FlockDirection = new Vector3(across, forward.Y, 1 - MathF.Abs(across));
        }
    }
}

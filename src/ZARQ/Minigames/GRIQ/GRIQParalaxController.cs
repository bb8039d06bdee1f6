using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Minigames.GRIQ;

/// <summary>One layer of scenery that scrolls by in an endless loop.</summary>
public sealed class GRIQParalaxController : SceneComponent
{
    public const float DEFAULT_SPEED = 0.25f;

    [Authored]
    private List<GRIQParalaxUnit> m_Units = [];

    [Authored, Needed]
    private Transform m_RightLimit;

    [Authored, Needed]
    private Transform m_LeftLimit;

    /// <summary>Metres a second to the right.</summary>
    [Authored]
    private float m_Speed = DEFAULT_SPEED;

    /// <summary>The units follow each other without gaps; otherwise each starts at the edge again.</summary>
    [Authored]
    private bool m_ChainUnitsTogether;

    private GRIQParalaxUnit m_LastMovedUnit;

    public void Initialize() => m_LastMovedUnit = m_Units.Count == 0 ? null : m_Speed > 0 ? m_Units[0] : m_Units[^1];

    public void ManualUpdate(float deltaTime)
    {
        if (m_Speed == 0)
        {
            return;
        }
        foreach (var unit in m_Units)
        {
            unit.Transform.Position += new Vector3(m_Speed * deltaTime, 0, 0);
            if (m_Speed > 0 ? unit.LeftLimit.Position.X > m_RightLimit.Position.X : unit.RightLimit.Position.X < m_LeftLimit.Position.X)
            {
                OnUnitPassedLimit(unit);
            }
        }
    }

    private void OnUnitPassedLimit(GRIQParalaxUnit unit)
    {
        if (m_Speed > 0)
        {
            var edge = m_ChainUnitsTogether ? m_LastMovedUnit.LeftLimit : m_LeftLimit;
            unit.Transform.Position = edge.Position - new Vector3(unit.RightLimit.LocalPosition.X, 0, 0);
        }
        else
        {
            var edge = m_ChainUnitsTogether ? m_LastMovedUnit.RightLimit : m_RightLimit;
            unit.Transform.Position = edge.Position + new Vector3(MathF.Abs(unit.LeftLimit.LocalPosition.X), 0, 0);
        }
        m_LastMovedUnit = unit;
    }
}

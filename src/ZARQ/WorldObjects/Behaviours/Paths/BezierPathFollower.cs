using Engine;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;

namespace ZARQ.WorldObjects;

/// <summary>Lets something go round and round on a path, as long as it is switched on.</summary>
public class BezierPathFollower : SceneComponent
{
    [Authored]
    protected BezierPath m_BezierPath;

    /// <summary>Rounds a second.</summary>
    [Authored]
    protected float m_BezierSpeed = 0.125f;

    /// <summary>In seconds.</summary>
    [Authored]
    protected float m_LookAtSmoothTime = 0.15f;

    private float m_CurrentRatio;
    private Vector3 m_RotationVelocity;

    /// <summary>Turns something gently to where it goes.</summary>
    internal static void Face(Transform moved, Vector3 direction, ref Vector3 velocity, float smoothTime)
    {
        if (direction != Vector3.Zero)
        {
            moved.Forward = Vector3.SmoothDamp(moved.Forward, direction, ref velocity, smoothTime, float.PositiveInfinity, Clock.Delta);
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (Alive(m_BezierPath))
        {
            m_BezierPath.PreCalculatePoints();
            m_BezierPath.MeasurePoints();
            (m_CurrentRatio, m_RotationVelocity) = (0, Vector3.Zero);
            Transform.Position = m_BezierPath.GetPointOnPath(0);
        }
    }

    protected override void OnFrame()
    {
        if (!Alive(m_BezierPath))
        {
            return;
        }
        m_CurrentRatio = (m_CurrentRatio + m_BezierSpeed * Clock.Delta) % 1;
        var before = Transform.Position;
        Transform.Position = m_BezierPath.GetPointOnPath(m_CurrentRatio);
        Face(Transform, (Transform.Position - before).Normalized, ref m_RotationVelocity, m_LookAtSmoothTime);
    }
}

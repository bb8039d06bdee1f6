using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;

namespace ZARQ.Characters;

/// <summary>Bends the line under a flying vehicle, so that its end lags behind and swings.</summary>
public sealed class LirraWinchGravity : SceneComponent
{
    /// <summary>The line as a path, whose last point swings.</summary>
    [Authored]
    private BezierPath m_Path;

    [Authored, Needed]
    private LineRenderer m_LineRenderer;

    [Authored, Needed]
    private Transform m_FollowAnchor;

    [Authored, Needed]
    private Transform m_WinchAnchor;

    [Authored]
    private Transform m_WinchLookAtTarget;

    [Authored]
    private float m_SpeedDivider = 4;

    [Authored]
    private float m_LerpingSpeed = 0.1f;

    [Authored]
    private float m_MaxSwing = 1;

    [Authored]
    private float m_TurnSwayMultiplier = 1.1f;

    [Authored]
    private float m_RightOffset;

    [Authored]
    private float m_ForwardOffset;

    private Vector3 m_LastAnchorPosition;
    private Vector3 m_LastVehiclePosition;

    /// <summary>The line is drawn also when nothing hangs from it.</summary>
    public bool AlwaysAnimate { get; set; }

    public void Initialize()
    {
        m_LastVehiclePosition = Transform.Position;
        m_LastAnchorPosition = m_FollowAnchor.LocalPosition;
        m_Path.Points[^1] = m_LastAnchorPosition;
    }

    /// <param name="moveBezier">A thing hangs from the line.</param>
    public void UpdateController(float deltaTime, bool moveBezier)
    {
        if (deltaTime <= 0)
        {
            return;
        }
        var way = Transform.Position - m_LastVehiclePosition;
        m_LastVehiclePosition = Transform.Position;
        Swing(new Vector3(way.X, 0, way.Z).Normalized, Math.Clamp(way.Length / deltaTime / m_SpeedDivider, 0, m_MaxSwing));
        if (AlwaysAnimate || (moveBezier && m_FollowAnchor.LocalPosition != m_LastAnchorPosition))
        {
            DrawLine();
        }
    }

    private void Swing(Vector3 direction, float swing)
    {
        var now = m_FollowAnchor.LocalPosition;
        var target = new Vector3(
            m_RightOffset - m_TurnSwayMultiplier * swing * Vector3.Dot(direction, Transform.Right),
            now.Y,
            m_ForwardOffset - swing * Vector3.Dot(direction, Transform.Forward));
        var next = Vector3.Slerp(now, target, m_LerpingSpeed);
        m_FollowAnchor.LocalPosition = new Vector3(next.X, now.Y, next.Z);
    }

    private void DrawLine()
    {
        if (Alive(m_WinchLookAtTarget))
        {
            m_FollowAnchor.LookAt(m_WinchLookAtTarget.Position);
        }
        m_LastAnchorPosition = m_FollowAnchor.LocalPosition;
        m_Path.Points[^1] = m_WinchAnchor.LocalPosition;
        m_Path.PreCalculatePoints();
        m_LineRenderer.Points.Clear();
        m_LineRenderer.Points.AddRange(m_Path.PathPoints);
    }
}

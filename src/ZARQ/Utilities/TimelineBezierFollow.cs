using Engine.Objects;
using Roded.Curves;

namespace ZARQ.Utilities;

/// <summary>Keeps a thing on a path, at a ratio that a timeline moves.</summary>
public sealed class TimelineBezierFollow : SceneComponent
{
    [Authored]
    private BezierPath m_BezierPath;

    [Authored]
    private Transform m_ObjectToMove;

    /// <summary>0 at the path's start, 1 at its end.</summary>
    [Authored]
    private float m_PathPositionRatio;

    protected override void OnFrame()
    {
        if (Alive(m_ObjectToMove) && Alive(m_BezierPath))
        {
            if (!m_BezierPath.IsPreCalculated)
            {
                m_BezierPath.PreCalculatePoints();
                m_BezierPath.MeasurePoints();
            }
            m_ObjectToMove.Position = m_BezierPath.GetPointOnPath(m_PathPositionRatio);
        }
    }
}

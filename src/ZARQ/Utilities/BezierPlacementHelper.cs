/*
 * Spreads the listed objects over a path in equal steps of its ratio and turns each to face along
 * it, all in one call of PlaceObjects.
 */
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;

namespace ZARQ.Utilities;

/// <summary>Places objects evenly along a path. Only for people who make content; the game doesn't use it.</summary>
public sealed class BezierPlacementHelper : SceneComponent
{
    private const float NEARBY = 0.01f;

    [Authored]
    private float m_PlacementRatioOffset = 0.1f;

    [Authored]
    private BezierPath m_BezierCurve;

    [Authored]
    private List<SceneObject> m_ObjectsToPlace = [];

    public void PlaceObjects()
    {
        // Comes before the loop because the points are asked of the path there.
        m_BezierCurve.PreCalculatePoints();
        for (var i = 0; i < m_ObjectsToPlace.Count; i++)
        {
            // Four objects with an offset of 0.1 stand at 0.1, 0.35, 0.6 and 0.85; with 0.5 the
            // third reaches 1 and wraps to 0.
            var ratio = ((float)i / m_ObjectsToPlace.Count + m_PlacementRatioOffset) % 1;
            var way = m_BezierCurve.GetPointOnPath(ratio + NEARBY) - m_BezierCurve.GetPointOnPath(ratio - NEARBY);
            m_ObjectsToPlace[i].Transform.SetPose(m_BezierCurve.GetPointOnPath(ratio), Quaternion.Look(way));
        }
    }
}

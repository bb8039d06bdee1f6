using System.Collections.Generic;
using Engine.Objects;
using Roded.Types;

namespace ZARQ.Racing;

/// <summary>How a tool lays a path on the ground: see <see cref="TrackPathHelper.RunMeshPointAdjustment"/>.</summary>
public sealed class MeshBasedAdjustmentTool : SceneComponent
{
    /// <summary>Shares of the way.</summary>
    [Authored]
    private List<MinMaxFloat> m_ValidRatioRanges = [new(0, 1)];

    [Authored]
    private float m_RaycastDistanceFromPoint = 1;

    [Authored]
    private float m_MaxRaycastDistance = 5;

    public List<MinMaxFloat> ValidRatioRanges => m_ValidRatioRanges;

    public float RaycastDistanceFromPoint => m_RaycastDistanceFromPoint;

    public float MaxRaycastDistance => m_MaxRaycastDistance;
}

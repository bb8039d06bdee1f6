using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup jump from a tree, each time in another way.</summary>
public sealed class TreeJumpBehavior : VehicleFollowAnchorBehaviour
{
    /// <summary>The jumps, one after another.</summary>
    [Authored, Needed]
    private List<TimelineAsset> m_TimeLines = [];

    /// <summary>How far the pup rolls on where it lands, in metres.</summary>
    [Authored]
    private float m_EndDistance = 0.25f;

    private int m_CurrentIndex;

    protected override void MoveVehicleToAnchor(Character character)
    {
        m_Timeline.Asset = m_TimeLines[m_CurrentIndex];
        m_Timeline.Time = 0;
        m_Timeline.Evaluate();
        m_CurrentIndex = (m_CurrentIndex + 1) % m_TimeLines.Count;
        base.MoveVehicleToAnchor(character);
    }

    protected override void OnTimelineStopped(TimelinePlayer timeline)
    {
        if (Ride.Rider is { } rider)
        {
            rider.ManualMoveDestination = rider.Transform.Position + rider.Transform.Forward * m_EndDistance;
        }
        base.OnTimelineStopped(timeline);
    }
}

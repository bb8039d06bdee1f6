using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Physics;
using Roded.Debugging;
using ZARQ.Characters;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>Lets a dropped thing fall to the ground beside the pup, where there is room.</summary>
public sealed class WorldObjectFallingBehaviour : WorldObjectBehavior
{
    /// <summary>In metres to the side, and in metres a second.</summary>
    private const float FALLING_RADIUS = 2;

    /// <summary>In metres around the thing.</summary>
    private const float NAV_MESH_SEARCH_RADIUS = 10;

    /// <summary>In metres from the pup: so much nearer than it must be, and from so far at most it rolls back.</summary>
    private const float WITHIN_REACH = 0.1f;
    private const float LONGEST_WAY = 5;

    /// <summary>First to where one can walk.</summary>
    [Authored]
    private bool m_SnapXZToNavMesh;

    /// <summary>Without one, that in which it can be picked up.</summary>
    [Authored]
    private WorldObjectState m_StateOverrideOnDone;

    [Authored]
    private bool _addOffsetToFallingPosition;

    [Authored]
    private Vector3 _fallingPointOffset;

    private bool m_HasStartedFalling;
    private Vector3 m_StartingVelocity;

    /// <summary>The place from which the object falls the next time; null for its own.</summary>
    public Vector3? OverridePosition { get; set; }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        var thing = CurrentWorldObject.Transform;
        if (OverridePosition is { } place)
        {
            thing.Position = place;
        }
        else if (m_SnapXZToNavMesh && PathWorld.Nearest(thing.Position, NAV_MESH_SEARCH_RADIUS, out var ground))
        {
            var way = ground - thing.Position;
            // A step beyond, so that it lies where a pup can get at it.
            ground += new Vector3(way.X, 0, way.Z).Normalized;
            thing.Position = new Vector3(ground.X, thing.Position.Y, ground.Z) + (_addOffsetToFallingPosition ? _fallingPointOffset : Vector3.Zero);
        }
        OverridePosition = null;
        m_StartingVelocity = FindFreeWay(thing) * FALLING_RADIUS;
        m_HasStartedFalling = true;
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!m_HasStartedFalling)
        {
            return;
        }
        CurrentWorldObject.Transform.Position += m_StartingVelocity * deltaTime;
        Context.UpdateFollowTerrain(deltaTime);
        if (Context.IsFollowingTerrain || RollsOut())
        {
            return;
        }
        m_HasStartedFalling = false;
        if (Alive(m_StateOverrideOnDone))
        {
            Context.SetState(m_StateOverrideOnDone);
        }
        else
        {
            CurrentWorldObject.SetToStateWithBehaviour<WorldObjectPickupBehaviour>();
        }
    }

    // What has fallen below a tree rolls back towards the pup, until that can take it again from where it stands.
    private bool RollsOut()
    {
        if (m_SnapXZToNavMesh || Pup is not { } pup)
        {
            return false;
        }
        var place = CurrentWorldObject.Transform.Position;
        var way = (pup.Transform.Position - place) with { Y = 0 };
        m_StartingVelocity = way.Normalized * FALLING_RADIUS;
        return way.Length > (pup.IsOnFoot ? BasePickupController.MIN_PICKUP_DISTANCE_ON_FOOT : BasePickupController.MIN_PICKUP_DISTANCE_IN_VEHICLE) - WITHIN_REACH
            && way.Length < LONGEST_WAY && PathWorld.IsBlocked(pup.Transform.Position, place, out _);
    }

    private Vector3 FindFreeWay(Transform thing)
    {
        ReadOnlySpan<Vector3> ways = [-thing.Right, thing.Right, thing.Forward, -thing.Forward];
        foreach (var way in ways)
        {
            var level = new Vector3(way.X, 0, way.Z).Normalized;
            if (!Queries.Ray(new Ray(thing.Position, level), out _, FALLING_RADIUS, LayerConstants.LayerMasks.OBSTACLES))
            {
                return level;
            }
        }
        Devorni.Log("WorldObject", "No drop points found");
        return new Vector3(ways[0].X, 0, ways[0].Z).Normalized;
    }
}

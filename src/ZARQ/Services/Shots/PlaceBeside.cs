using System;
using Engine.Numbers;
using Engine.Paths;
using ZARQ.Characters;

namespace ZARQ.Shots;

/// <summary>Finds where a pup stands beside a thing, so that neither hides the other and one sees its face.</summary>
public static class PlaceBeside
{
    // In metres between pup and thing.
    private const float Gap = 0.7f;

    // In metres: a pup that is no further away stays where it is.
    private const float Near = 3;

    // In metres from the middle to the side: a pup may stand before a thing that is larger, as it hides only a part of it.
    private const float Wide = 3.2f;

    // In degrees between the way to the camera and the way to the pup: below the first the pup would stand before the thing, above the second behind it.
    private const float NotBefore = 45;
    private const float NotBehind = 125;

    // In degrees: the pup's face is turned away from the camera no further than this.
    private const float MostTurnedAway = 48;

    private static readonly float[] s_turns = [80, -80, 60, -60, 100, -100, 120, -120];

    /// <summary>Null when the pup stands well already, or can't get there.</summary>
    /// <param name="toCamera">The level direction from the thing to the camera.</param>
    public static Vector3? Find(Character pup, Bounds thing, Vector3 toCamera)
    {
        if (pup.GetCharacterController<NavigationController>()?.Agent is not { } agent)
        {
            return null;
        }
        var from = pup.Transform.Position;
        var middle = thing.Center with { Y = from.Y };
        var turn = Vector3.Angle(from - middle, toCamera);
        var isWide = MathF.Max(thing.Extents.X, thing.Extents.Z) > Wide;
        if (MathF.Sqrt(thing.DistanceSquared(from)) < agent.Radius + Near && (isWide || turn is > NotBefore and < NotBehind))
        {
            return null;
        }
        Vector3? best = null;
        var shortest = float.PositiveInfinity;
        foreach (var side in s_turns)
        {
            var way = Quaternion.FromEuler(0, side, 0) * toCamera;
            var place = middle + way * (ReachOf(thing, way) + agent.Radius + Gap);
            if (agent.Probe(place, out var end, out var length) == PathResult.Complete && Vector3.Distance(end with { Y = from.Y }, place) < Gap && length < shortest)
            {
                (best, shortest) = (end, length);
            }
        }
        return best;
    }

    /// <summary>The direction in which a pup looks so that it sees the thing, and the camera sees its face.</summary>
    public static Vector3 HalfTurned(Vector3 toThing, Vector3 toCamera)
    {
        var turn = Vector3.SignedAngle(toCamera, toThing, Vector3.Up);
        return Quaternion.FromEuler(0, Math.Clamp(turn / 2, -MostTurnedAway, MostTurnedAway), 0) * toCamera.Normalized;
    }

    // How far a box reaches from its middle in a direction.
    private static float ReachOf(Bounds box, Vector3 way) => MathF.Min(box.Extents.X / MathF.Max(MathF.Abs(way.X), 1e-3f), box.Extents.Z / MathF.Max(MathF.Abs(way.Z), 1e-3f));
}

using System;
using Engine.Numbers;
using Engine.Paths;
using ZARQ.Characters;

namespace ZARQ.Shots;

/// <summary>Finds where a pup stands beside a thing, so that neither hides the other and one sees its face.</summary>
public static class PlaceBeside
{
    // In metres, between the two.
    private const float Gap = 0.7f;

    // A pup that is no further away has come already.
    private const float Near = 3;

    // In metres, from the middle to the side: who stands before something so large hides only a part.
    private const float Wide = 3.2f;

    // In degrees from the way to the camera: from here on it doesn't stand before the thing, and to here not behind it.
    private const float NotBefore = 45;
    private const float NotBehind = 125;

    // How much of its face shows at least.
    private const float MostTurnedAway = 48;

    private static readonly float[] s_turns = [80, -80, 60, -60, 100, -100, 120, -120];

    /// <summary>Null when it stands well already, or can't get there.</summary>
    /// <param name="toCamera">From the thing, flat.</param>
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

    /// <summary>Where a pup looks that sees both the thing and us.</summary>
    public static Vector3 HalfTurned(Vector3 toThing, Vector3 toCamera)
    {
        var turn = Vector3.SignedAngle(toCamera, toThing, Vector3.Up);
        return Quaternion.FromEuler(0, Math.Clamp(turn / 2, -MostTurnedAway, MostTurnedAway), 0) * toCamera.Normalized;
    }

    // From the middle of a box to its side.
    private static float ReachOf(Bounds box, Vector3 way) => MathF.Min(box.Extents.X / MathF.Max(MathF.Abs(way.X), 1e-3f), box.Extents.Z / MathF.Max(MathF.Abs(way.Z), 1e-3f));
}

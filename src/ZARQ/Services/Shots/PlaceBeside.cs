using System;
using Engine.Numbers;
using Engine.Paths;
using Roded.Extensions;
using ZARQ.Characters;

namespace ZARQ.Shots;

/// <summary>Finds where a pup stands beside a thing, so that neither hides the other and one sees its face.</summary>
public static class PlaceBeside
{
    // In metres between pup and thing.
    private const float Gap = 0.7f;

    // In metres: a pup that is no further away stays where it is.
    private const float Near = 3;

    // In metres from the middle to the side, and from the ground: a pup may stand before a thing that is larger, as it hides only a part of it.
    private const float Wide = 3.2f;
    private const float Tall = 3.6f;

    // In metres: half the length of a vehicle, and how far away the camera is from a thing, besides twice its size.
    private const float HalfPup = 1.6f;
    private const float CameraBack = 5;

    // In metres: so much further a pup drives rather than stand before a part of the thing.
    private const float CostOfCovering = 9;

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
        var isWide = MathF.Max(thing.Extents.X, thing.Extents.Z) > Wide && thing.Size.Y > Tall;
        if (MathF.Sqrt(thing.DistanceSquared(from)) < agent.Radius + Near && (isWide || turn is > NotBefore and < NotBehind))
        {
            return null;
        }
        Vector3? best = null;
        var least = float.PositiveInfinity;
        foreach (var side in s_turns)
        {
            var way = Quaternion.FromEuler(0, side, 0) * toCamera;
            var place = middle + way * (ReachOf(thing, way) + agent.Radius + Gap);
            if (agent.Probe(place, out var end, out var length) == PathResult.Complete && Vector3.Distance(end with { Y = from.Y }, place) < Gap
                && length + CostOfCovering * FindCovered(thing, place - middle, toCamera.Normalized) is var cost && cost < least)
            {
                (best, least) = (end, cost);
            }
        }
        return best;
    }

    // The part of a pup's width behind which the thing lies, as the camera sees it.
    private static float FindCovered(Bounds thing, Vector3 pup, Vector3 toCamera)
    {
        var across = new Vector3(-toCamera.Z, 0, toCamera.X);
        var eye = CameraBack + 2 * MathF.Max(thing.Extents.X, thing.Extents.Z);
        var ahead = Vector3.Dot(pup, toCamera);
        if (ahead < 0)
        {
            return 0;
        }
        var scale = 1 / MathF.Max(eye - ahead, 1);
        var (left, right) = ((Vector3.Dot(pup, across) - HalfPup) * scale, (Vector3.Dot(pup, across) + HalfPup) * scale);
        // The side of the thing that looks at the camera.
        var (width, depth) = (Vector3.Dot(thing.Extents, across.Abs()), Vector3.Dot(thing.Extents, toCamera.Abs()));
        var side = width / MathF.Max(eye - depth, 1);
        return Math.Clamp((MathF.Min(right, side) - MathF.Max(left, -side)) / (right - left), 0, 1);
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

using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Paths;
using Engine.Physics;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Ftux;

/// <summary>Finds out where a hand should point so that a pup gets on: a piece of its way to a goal, as far as one can see.</summary>
internal static class WayAhead
{
    // In metres.
    private const float Far = 11;
    private const float Near = 2.5f;

    // Of the picture: nearer to its edge there are buttons.
    private const float Edge = 0.12f;
    private const float Bottom = 0.07f;

    // So far apart are two places that are worth a try each.
    private const float Apart = 2;

    private static readonly List<Vector3> s_corners = [];
    private static readonly RayHit[] s_hits = new RayHit[32];

    // Where the hand has pointed since the pup came where it stands.
    private static readonly List<Vector3> s_tried = [];
    private static Vector3 s_stands;

    /// <summary>Null while the pup is on its way anyhow, or there is nothing to be seen of it.</summary>
    public static Vector3? From(Character pup, Vector3 goal)
    {
        if (!Alive(pup) || pup.CurrentStateID != eCharacterStateID.IDLE || pup.GetCharacterController<NavigationController>()?.Agent is not { } agent)
        {
            return null;
        }
        if (Vector3.Distance(s_stands, pup.Transform.Position) > 1)
        {
            s_stands = pup.Transform.Position;
            s_tried.Clear();
        }
        var place = FindOnWay(agent, goal) ?? FindShortest(agent, goal);
        if (place is { } found)
        {
            s_tried.Add(found);
        }
        else
        {
            // From the start again.
            s_tried.Clear();
        }
        return place;
    }

    public static bool IsInPicture(Vector3 place)
        => Locator.Get<SandboxCameraService>()?.MainCamera?.WorldToViewport(place) is { X: > Edge and < 1 - Edge, Y: > Bottom and < 1 - Edge, Z: > 0 };

    private static Vector3? FindOnWay(PathAgent agent, Vector3 goal)
    {
        if (agent.Probe(goal, s_corners) == PathResult.None)
        {
            return null;
        }
        for (var away = Far; away >= Near; away--)
        {
            if (At(away) is var place && Vector3.Distance(place, s_stands) > Near && IsInPicture(place) && IsWorthATry(place))
            {
                return place;
            }
        }
        return null;
    }

    // The camera looks north: who has to go south, or behind something, is led round.
    private static Vector3? FindShortest(PathAgent agent, Vector3 goal)
    {
        var (best, shortest) = (default(Vector3?), float.PositiveInfinity);
        for (var x = 0.15f; x < 0.9f && Locator.Get<SandboxCameraService>()?.MainCamera is { } camera; x += 0.14f)
        {
            for (var y = 0.1f; y < 0.5f; y += 0.1f)
            {
                var ray = camera.ViewportToRay(new Vector2(x, y));
                var place = ray.Origin + ray.Direction * ((s_stands.Y - ray.Origin.Y) / ray.Direction.Y);
                if (Vector3.Distance(place, s_stands) is > Near and < Far && IsWorthATry(place) && agent.Probe(place, out var end, out _) != PathResult.None
                    && Vector3.Distance(end, place) < 0.5f && LengthOfWay(place, goal) is var length && length < shortest)
                {
                    (best, shortest) = (place, length);
                }
            }
        }
        return best;
    }

    private static bool IsWorthATry(Vector3 place) => !s_tried.Exists(tried => Vector3.Distance(tried, place) < Apart) && IsFree(place);

    private static float LengthOfWay(Vector3 from, Vector3 to)
    {
        s_corners.Clear();
        if (PathWorld.Find(from, to, s_corners) == PathResult.None)
        {
            return float.PositiveInfinity;
        }
        var length = 0f;
        for (var i = 1; i < s_corners.Count; i++)
        {
            length += Vector3.Distance(s_corners[i - 1], s_corners[i]);
        }
        return length;
    }

    // Nothing stands before it that a finger would touch instead.
    private static bool IsFree(Vector3 place)
    {
        if (Locator.Get<SandboxCameraService>()?.MainCamera is not { } camera || TouchManager.Existing is not { } touches)
        {
            return false;
        }
        var ground = Locator.Get<TouchNavigationService>()?.SceneObject;
        var way = place - camera.Transform.Position;
        var count = Queries.Ray(new Ray(camera.Transform.Position, way.Normalized), s_hits, way.Length, camera.LayerMask);
        for (var i = 0; i < count; i++)
        {
            if (s_hits[i].Collider.SceneObject is var thing && thing != ground && touches.Owners.ContainsKey(thing))
            {
                return false;
            }
        }
        return true;
    }

    private static Vector3 At(float away)
    {
        for (var i = 1; i < s_corners.Count; i++)
        {
            var length = Vector3.Distance(s_corners[i - 1], s_corners[i]);
            if (away <= length)
            {
                return Vector3.Lerp(s_corners[i - 1], s_corners[i], away / Math.Max(length, 0.001f));
            }
            away -= length;
        }
        return s_corners[^1];
    }
}

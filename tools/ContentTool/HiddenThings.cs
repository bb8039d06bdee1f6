using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Content;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.EditorTools;
using ZARQ.Touches;
using ZARQ.WorldObjects;

namespace ContentTool;

/// <summary>
/// Finds things that one sees behind another, but can't touch there, as most touches on them reach the area of that one. They are looked at as
/// in the town, with a pup a few metres before them.
/// </summary>
internal static class HiddenThings
{
    // The share of what is seen.
    private const float MayBeLost = 0.5f;

    // A thing of which one mostly sees less has to be looked at from elsewhere anyway.
    private const float LeastSeen = 0.3f;

    // In metres.
    private const float Furthest = 20;

    // The town's camera stands so from the pup.
    private static readonly Vector3 s_camera = new(0, 2.9f, -8.6f);

    private static readonly Vector3[] s_eyes = [.. from far in new[] { 2.5f, 5, 8 } from side in new[] { -60f, -30, 0, 30, 60 } select Quaternion.FromEuler(new Vector3(0, side, 0)) * Vector3.Back * far + s_camera];

    /// <param name="plan">Says which of the roots have files of their own.</param>
    public static void Find(TemplatePlan plan, List<SceneObject> roots, Mistakes problems)
    {
        var things = PlacedThings.PartsOf<WorldObject>(plan, roots).Where(static placed => Footprint.IsSeen(placed.Part.SceneObject)).Select(static placed => Seen.Of(placed.File, placed.Part)).OfType<Seen>().ToArray();
        foreach (var thing in things)
        {
            var before = Array.FindAll(things, other => !other.Thing.Transform.IsOneWith(thing.Thing.Transform) && other.Middle.Z < thing.Middle.Z + 1 && Vector3.Distance(other.Middle, thing.Middle) < Furthest);
            var looks = (from eye in s_eyes
                         from point in thing.Points
                         let look = new Look(thing.Thing.Transform.Position with { Y = 0 } + eye, point)
                         where !Array.Exists(before, other => Array.Exists(other.Parts, look.Meets))
                         select look).ToArray();
            if (looks.Length > s_eyes.Length * thing.Points.Length * LeastSeen)
            {
                var lost = looks.Select(look => Array.Find(before, other => look.DistanceTo(other.Area) < MathF.Min(look.Length, look.DistanceTo(thing.Area)))).OfType<Seen>().ToArray();
                if (lost.Length > looks.Length * MayBeLost)
                {
                    var most = lost.CountBy(static other => other).MaxBy(static other => other.Value).Key.Thing.SceneObject.Name;
                    problems.Add($"{thing.File}: {thing.Thing.SceneObject.Name}: at: {100 * lost.Length / looks.Length} % of the touches on it reach what stands before it, mostly {most}, whose \"touch\" may be too large");
                }
            }
        }
    }

    /// <summary>A box that turns and stretches with its object.</summary>
    private sealed record Box(Transform Place, Bounds Size)
    {
        public Matrix Inverse { get; } = Place.Inverse;
    }

    private sealed record Look(Vector3 Eye, Vector3 To)
    {
        public float Length { get; } = Vector3.Distance(Eye, To);

        public bool Meets(Box box) => DistanceTo(box) < Length;

        /// <summary>Infinite when it passes by.</summary>
        public float DistanceTo(Box box)
        {
            Vector3 from = box.Inverse.Point(Eye) - box.Size.Center, way = box.Inverse.Vector((To - Eye) / Length);
            var (enter, leave) = (0f, float.PositiveInfinity);
            for (var axis = 0; axis < 3; axis++)
            {
                var (one, other) = ((-box.Size.Extents[axis] - from[axis]) / way[axis], (box.Size.Extents[axis] - from[axis]) / way[axis]);
                (enter, leave) = (MathF.Max(enter, MathF.Min(one, other)), MathF.Min(leave, MathF.Max(one, other)));
            }
            return enter <= leave ? enter : float.PositiveInfinity;
        }
    }

    /// <summary>A thing that answers touches, with the boxes of all that is seen of it.</summary>
    private sealed record Seen(string File, WorldObject Thing, Box Area, Box[] Parts)
    {
        public Vector3 Middle { get; } = Area.Place.ToWorld(Area.Size.Center);

        public Vector3[] Points { get; } = [.. from part in Parts from x in new[] { -0.5f, 0, 0.5f } from y in new[] { -0.5f, 0, 0.5f } select part.Place.ToWorld(part.Size.Center + new Vector3(part.Size.Extents.X * x, part.Size.Extents.Y * y, 0))];

        public static Seen? Of(string file, WorldObject thing)
        {
            var parts = WorldObject.FindParts<SceneComponent>(thing.SceneObject);
            var coarse = parts.OfType<LodGroup>().SelectMany(static group => group.Levels.Skip(1)).SelectMany(static level => level.Renderers).ToHashSet();
            MeshRenderer[] seen = [.. parts.OfType<MeshRenderer>().Where(part => !coarse.Contains(part) && Alive(part.Mesh) && part.CastsShadows && Footprint.IsSeen(part.SceneObject))];
            if (seen.Length == 0 || !parts.Any(static part => part is NavigateToNearestPointBehaviour or WorldObjectTouchableBehavior))
            {
                return null;
            }
            var area = parts.OfType<WorldObjectTouchReceiver>().SelectMany(Texts.Known).OfType<BoxCollider>().FirstOrDefault();
            return new Seen(file, thing, Alive(area) ? new Box(area.Transform, new Bounds(area.Center, area.Size)) : new Box(thing.Transform, WorldObjectTouchReceiver.FindArea(thing.Transform, seen)!.Value),
                [.. seen.Select(static part => new Box(part.Transform, part.Mesh!.Bounds))]);
        }
    }
}

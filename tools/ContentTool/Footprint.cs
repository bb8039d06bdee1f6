using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Content;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;

namespace ContentTool;

/// <summary>The ground that a visible thing covers.</summary>
/// <param name="Name">The name of a thing with a file of its own; null for houses, trees and the like.</param>
/// <param name="Corners">The four corners of its box, in x and z.</param>
/// <param name="IsBare">Whether nothing stands there, but pups can't drive there either.</param>
internal sealed record Footprint(string? Name, Vector2[] Corners, bool IsBare = false)
{
    // In metres: things that hang higher leave room below, and on lower ones something can stand.
    private const float Hanging = 2.5f;
    private const float Flat = 0.15f;
    private const float Widest = 30;

    private readonly Vector2 _middle = (Corners[0] + Corners[2]) / 2;
    private readonly float _radius = Vector2.Distance(Corners[0], Corners[2]) / 2;

    /// <summary>The ground under everything in an area.</summary>
    public static List<Footprint> FindAll(TemplatePlan plan, List<SceneObject> roots)
    {
        var own = plan.Roots.Where(static root => root.StandsAlone).Select(static root => root.Name).ToHashSet();
        return [.. roots.SelectMany(root => FindAll(own.Contains(root.Name) ? root.Name : null, root))];
    }

    // Slides and the like are only made when the game runs: their obstacles tell where they will be.
    private static IEnumerable<Footprint> FindAll(string? name, SceneObject root)
        => root.GetComponentsInChildren<MeshRenderer>(true).Where(static part => Alive(part.Mesh) && IsSeen(part.SceneObject)).Select(part => Of(name, part)).OfType<Footprint>()
            .Concat(root.GetComponentsInChildren<PathObstacle>(true).Where(static obstacle => IsSeen(obstacle.SceneObject)).Select(obstacle => new Footprint(name, Clashes.CornersOf(obstacle), IsBare: name is null)));

    /// <summary>The distance to a point; exact only up to the reach.</summary>
    public float DistanceTo(Vector2 point, float reach)
    {
        if (Vector2.Distance(point, _middle) - _radius > reach)
        {
            return reach;
        }
        var (sides, nearest) = (0, float.PositiveInfinity);
        for (var i = 0; i < Corners.Length; i++)
        {
            Vector2 from = Corners[i], way = Corners[(i + 1) % Corners.Length] - from, to = point - from;
            sides += MathF.Sign(way.X * to.Y - way.Y * to.X);
            nearest = MathF.Min(nearest, (to - way * Maths.Clamp01(Vector2.Dot(to, way) / MathF.Max(way.LengthSquared, 1e-6f))).Length);
        }
        return Math.Abs(sides) == Corners.Length ? 0 : nearest;
    }

    /// <summary>Whether it is switched on when the game begins. Objects of a file aren't live, so their parents are asked as well.</summary>
    public static bool IsSeen(SceneObject thing) => thing.ActiveSelf && (!Alive(thing.Transform.Parent) || IsSeen(thing.Transform.Parent.SceneObject));

    private static Footprint? Of(string? name, MeshRenderer part)
    {
        var (box, place) = (part.Mesh!.Bounds, part.Transform.World);
        var whole = box.Transformed(place);
        if (whole.Min.Y > Hanging || whole.Size.Y < Flat || MathF.Max(whole.Size.X, whole.Size.Z) > Widest)
        {
            return null;
        }
        var corners = new[] { (0, 0), (0, 1), (1, 1), (1, 0) }.Select(side => place.Point(new Vector3(side.Item1 == 0 ? box.Min.X : box.Max.X, box.Min.Y, side.Item2 == 0 ? box.Min.Z : box.Max.Z)))
            .Select(static corner => new Vector2(corner.X, corner.Z)).ToArray();
        return new Footprint(name, corners);
    }
}

using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Screen;
using Engine.Screen.Controls;
using Engine.Screen.Letters;

namespace Engine.Driver;

/// <summary>Finds the things that a person at the window can see, and their places in the window.</summary>
internal static class Sight
{
    public const int UsualRows = 60;

    // From the middle of a box outwards, in half sizes.
    private static readonly Vector3[] s_steps =
    [
        Vector3.Zero,
        .. from x in new[] { -0.6f, 0, 0.6f } from y in new[] { 0, 0.6f, -0.6f } from z in new[] { 0, -0.6f, 0.6f } select new Vector3(x, y, z),
    ];

    private static readonly RayHit[] s_hits = new RayHit[32];

    /// <summary>A point of the window where a finger touches the object; null when it is nowhere in the picture.</summary>
    public static Vector2? PlaceOf(SceneObject thing)
    {
        if (!thing.ActiveInHierarchy)
        {
            return null;
        }
        if (thing.GetComponentInParent<Canvas>() is { } canvas && thing.Transform is RectTransform rect)
        {
            var middle = thing.Transform.ToWorld(rect.Rect.Center);
            if (IsMasked(thing, middle))
            {
                return null;
            }
            return canvas.Mode == CanvasMode.Overlay ? InWindow(middle) : IfAlive(canvas.Camera) is { } camera ? Through(camera, middle) : null;
        }
        return Cameras(thing).Select(camera => TouchPoint(thing, camera)).FirstOrDefault(point => point is not null);
    }

    /// <summary>Where one touches the ground at a place of the map, unless it is out of the picture.</summary>
    public static Vector2? GroundAt(Vector2 place)
    {
        var above = new Vector3(place.X, 100, place.Y);
        var ground = Queries.Ray(new Ray(above, Vector3.Down), out var hit, 200, Layers.Mask("Terrain")) ? hit.Point : above with { Y = 0 };
        return Picture.MainCamera is { } camera ? Through(camera, ground) : null;
    }

    /// <summary>The place of the map that lies under a point of the picture, unless there is only sky.</summary>
    public static Vector2? PlaceUnder(Vector2 point)
    {
        if (Picture.MainCamera is not { } camera)
        {
            return null;
        }
        var ray = camera.ScreenToRay(point);
        if (Queries.Ray(ray, out var hit, 400, Layers.Mask("Terrain")))
        {
            return new Vector2(hit.Point.X, hit.Point.Z);
        }
        var end = ray.Direction.Y < 0 ? ray.Origin - ray.Direction * (ray.Origin.Y / ray.Direction.Y) : Vector3.NoPoint;
        return ray.Direction.Y < 0 && ray.Origin.Y > 0 ? new Vector2(end.X, end.Z) : null;
    }

    /// <summary>Whether any part of an object or its children is visible in the window.</summary>
    public static bool IsSeen(SceneObject thing)
        => thing.GetComponentsInChildren<Renderer>().Any(IsSeen) || thing.GetComponentsInChildren<Graphic>().Any(IsSeen);

    /// <summary>All visible texts, or those that fit a condition.</summary>
    public static IEnumerable<(SceneObject Owner, string Text)> Texts(Func<string, bool>? isWanted = null)
    {
        foreach (var text in Every<TextGraphic>.Active.Where(text => isWanted?.Invoke(text.Text) != false && IsSeen(text)))
        {
            yield return (text.SceneObject, text.Text);
        }
        foreach (var text in Every<WorldText>.Active.Where(text => isWanted?.Invoke(text.Text) != false && IsSeen(text)))
        {
            yield return (text.SceneObject, text.Text);
        }
    }

    /// <summary>
    /// Lists the things in the picture with their places. Texts and things that can be touched come first, near ones before far
    /// ones.
    /// </summary>
    public static IEnumerable<string> Describe(int most = UsualRows)
    {
        var texts = Texts().ToLookup(text => text.Owner, text => text.Text);
        var eye = Scenes.FindComponents<Camera>().Where(camera => camera.IsActiveAndEnabled).Select(camera => camera.Transform.Position).FirstOrDefault();
        var seen = Every<Renderer>.Active.Where(IsSeen).Select(renderer => renderer.SceneObject).Select(piece => texts.Contains(piece) ? piece : TouchedFor(piece))
            .Concat(Every<Graphic>.Active.Where(IsSeen).Select(graphic => graphic.SceneObject))
            .Distinct()
            .OrderBy(thing => texts.Contains(thing) ? 0 : thing.GetComponentInParent<Selectable>() is { } ? 1 : IsTouchable(thing) ? 2 : 3)
            .ThenBy(thing => thing.Transform is RectTransform ? 0 : Vector3.Distance(eye, thing.Transform.Position))
            .ToArray();
        return seen.Take(most)
            .Select(thing => $"{Finder.PathOf(thing)} at {Written(PlaceOf(thing))} {string.Join(' ', texts[thing].Select(text => $"\"{text}\""))}".TrimEnd())
            .Concat(seen.Length > most ? [$"and {seen.Length - most} more"] : seen.Length == 0 ? ["nothing"] : []);
    }

    // A thing has many pieces but answers as one: the nearest above them that a finger meets. The ground carries half the
    // world and stands for none of it.
    private static SceneObject TouchedFor(SceneObject piece)
        => piece.GetComponentInParent<Collider>() is { } collider && IsTouchable(collider.SceneObject) ? collider.SceneObject : piece;

    private static bool IsTouchable(SceneObject thing) => thing.GetComponent<Collider>() is { } && thing.GetComponent<Land.Terrain>() is null;

    private static bool IsMasked(SceneObject thing, Vector3 point)
    {
        for (var at = thing.Transform; Alive(at); at = at.Parent)
        {
            if (at.SceneObject.GetComponent<Mask>() is { IsActiveAndEnabled: true } mask && !mask.Contains(at.ToLocal(point)))
            {
                return true;
            }
        }
        return false;
    }

    private static string Written(Vector2? place) => place is { } at ? FormattableString.Invariant($"{at.X:0},{at.Y:0}") : "the edge";

    private static bool IsSeen(Renderer renderer) => renderer.IsActiveAndEnabled && renderer is { IsVisible: true, IsUnseen: false };

    private static bool IsSeen(Graphic graphic)
    {
        if (!graphic.IsActiveAndEnabled || graphic.Color.A <= 0 || PlaceOf(graphic.SceneObject) is null)
        {
            return false;
        }
        for (var at = graphic.Transform; Alive(at); at = at.Parent)
        {
            if (at.SceneObject.GetComponent<CanvasGroup>() is { Alpha: <= 0 })
            {
                return false;
            }
        }
        return true;
    }

    // The last camera to draw comes first, as its picture lies on top.
    private static IEnumerable<Camera> Cameras(SceneObject thing)
        => Camera.All
            .Where(camera => !Alive(camera.Target) && (camera.LayerMask & (1 << thing.Layer)) != 0)
            .OrderByDescending(camera => camera.Order);

    // The middle of a thing may be a hole, or behind something else that can be touched: the best of several points counts.
    private static Vector2? TouchPoint(SceneObject thing, Camera camera)
    {
        // The object's own colliders come first, as those of its children may be invisible zones.
        var colliders = thing.GetComponents<Collider>();
        if (colliders.Count == 0)
        {
            colliders = thing.GetComponentsInChildren<Collider>();
        }
        if (colliders.Count == 0)
        {
            return Through(camera, thing.GetComponentInChildren<Renderer>() is { } renderer ? renderer.Bounds.Center : thing.Transform.Position);
        }
        var box = colliders[0].Bounds;
        colliders.ForEach(collider => box.Encapsulate(collider.Bounds));
        var best = Through(camera, box.Center);
        var fewestBefore = int.MaxValue;
        foreach (var step in s_steps)
        {
            if (fewestBefore > 0 && Through(camera, box.Center + Vector3.Scale(box.Extents, step)) is { } point)
            {
                var hits = s_hits.AsSpan(0, Queries.Ray(camera.ScreenToRay(point), s_hits, layers: camera.LayerMask));
                var before = 0;
                while (before < hits.Length && !colliders.Contains(hits[before].Collider))
                {
                    before++;
                }
                if (before < hits.Length && before < fewestBefore)
                {
                    // A button in the corner lies before all of them.
                    before += EventSystem.HasControlAt(point) ? s_hits.Length : 0;
                    (best, fewestBefore) = before < fewestBefore ? (point, before) : (best, fewestBefore);
                }
            }
        }
        return best;
    }

    private static Vector2? Through(Camera camera, Vector3 point)
    {
        var place = camera.WorldToScreen(point);
        return place.Z > 0 && camera.PixelRect.Contains(new Vector2(place.X, place.Y)) ? InWindow(place) : null;
    }

    private static Vector2? InWindow(Vector3 place)
        => new Rect(0, 0, Window.Width, Window.Height).Contains(new Vector2(place.X, place.Y)) ? new Vector2(place.X, place.Y) : null;

    /// <summary>The components of a kind in all scenes: a game that is steered is asked for them all the time.</summary>
    private static class Every<T> where T : SceneComponent
    {
        private static readonly UntilChange<List<T>> s_all = new(static () => Scenes.FindComponents<T>(includeInactive: true));

        public static IEnumerable<T> Active => s_all.Value.Where(static component => component.SceneObject.ActiveInHierarchy);
    }
}

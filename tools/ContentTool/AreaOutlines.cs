using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Content;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.GameScene;

namespace ContentTool;

/// <summary>
/// Finds things that were placed far outside their area. They would come and go with that area, and not with the ground round them.
/// </summary>
internal sealed class AreaOutlines
{
    // In metres: boats and islands lie so far out at sea, and are seen from the shore.
    private const float Furthest = 20;

    private readonly Dictionary<string, PolygonCollider> _outlines = [];

    public AreaOutlines()
    {
        if (ContentFiles.Open(WorldMaker.Worlds, TemplateReader.Ending) is null)
        {
            return;
        }
        foreach (var area in Resources.Load<SceneObject>(WorldMaker.Worlds)?.GetComponentsInChildren<SandboxAreaBounds>(true) ?? [])
        {
            if (AssetKeys.PathOf(area.SceneKey) is { } scene)
            {
                _outlines[scene] = area.ActualSizeCollider;
            }
        }
    }

    public IEnumerable<string> Names => _outlines.Keys.Select(static scene => scene[(scene.LastIndexOf('/') + 1)..]);

    /// <summary>The border of the area with this scene, or null.</summary>
    public PolygonCollider? Of(string scene) => _outlines.GetValueOrDefault(scene);

    /// <param name="plan">Says which of the roots have files of their own.</param>
    public void FindStrays(string scene, TemplatePlan plan, List<SceneObject> roots, Mistakes problems)
    {
        if (!_outlines.TryGetValue(scene, out var outline))
        {
            return;
        }
        foreach (var own in plan.Roots.Where(static own => own.StandsAlone))
        {
            foreach (var thing in roots.Where(root => root.Name == own.Name).SelectMany(Placed))
            {
                var place = new Vector2(thing.Transform.Position.X, thing.Transform.Position.Z);
                var distance = Vector2.Distance(place, outline.ClosestPoint(place));
                if (distance > Furthest)
                {
                    problems.Add($"{own.Use!.File}: {thing.Name}: at: ({place.X:0.#}, {place.Y:0.#}) is {distance:0} m outside {scene}, with which this comes and goes");
                }
            }
        }
    }

    // An object that has nothing but its place only holds others together.
    private static IEnumerable<SceneObject> Placed(SceneObject thing)
        => thing.Components.Count > 1 ? [thing] : thing.Transform.Children.SelectMany(static child => Placed(child.SceneObject));
}

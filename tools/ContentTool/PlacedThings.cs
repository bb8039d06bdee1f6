using System.Collections.Generic;
using System.Linq;
using Engine.Content;
using Engine.Objects;

namespace ContentTool;

/// <summary>Finds the things with files of their own among all that stands in an area.</summary>
internal static class PlacedThings
{
    /// <summary>The parts of a kind in such things, each with the file of its thing.</summary>
    public static IEnumerable<(string File, SceneObject Thing, T Part)> PartsOf<T>(TemplatePlan plan, List<SceneObject> roots) where T : SceneComponent
        => from own in plan.Roots
           where own.StandsAlone
           from root in roots
           where root.Name == own.Name
           from part in root.GetComponentsInChildren<T>(true)
           select (own.Use!.File, root, part);
}

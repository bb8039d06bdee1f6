using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Objects;

namespace ContentTool;

/// <summary>The numbers of triangles of a model, from near to far. A busy town must stay within what small machines can draw.</summary>
/// <param name="IsFigure">Pups, people and vehicles may have more: a child looks at them all the time.</param>
internal sealed record ModelWeight(IReadOnlyList<int> Levels, bool IsFigure)
{
    private const int MostOfFigure = 12000;
    private const int MostOfProp = 1500;
    private const int MostFromAfar = 200;

    /// <summary>A message if the model has too many triangles, or null.</summary>
    public string? Excess
        => Levels[0] > (IsFigure ? MostOfFigure : MostOfProp) ? $"has {Levels[0]} triangles, but may have {(IsFigure ? MostOfFigure : MostOfProp)}"
            : Levels[^1] > MostFromAfar ? $"has {Levels[^1]} triangles from afar, but may have {MostFromAfar}"
            : null;

    public static ModelWeight Of(SceneObject model)
    {
        var all = model.GetComponentsInChildren<Renderer>(true).ToArray();
        IEnumerable<IEnumerable<Renderer>> levels = model.GetComponent<LodGroup>() is { } group ? group.Levels.Select(static level => level.Renderers) : [all];
        return new ModelWeight(
            [.. levels.Select(static level => level.OfType<MeshRenderer>().Sum(static renderer => renderer.Mesh!.Triangles.Sum(static part => part.Length / 3)))],
            all.Any(static renderer => renderer is SkinnedRenderer));
    }
}

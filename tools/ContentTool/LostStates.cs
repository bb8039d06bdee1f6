using System.Collections.Generic;
using System.Linq;
using System.Text.RegularExpressions;
using Engine.Assets;
using Engine.Content;
using Engine.Objects;
using ZARQ.EditorTools;
using ZARQ.WorldObjects;

namespace ContentTool;

/// <summary>Finds states of things that nothing leads to: neither the state before, nor anybody who knows the state or says its name.</summary>
internal sealed partial class LostStates
{
    private readonly HashSet<string> _said = [.. ContentFiles.All.Where(static entry => entry.Ending is SceneFileReader.Ending or TemplateReader.Ending)
        .SelectMany(static entry => Said().Matches(ContentFiles.Read(entry).Text)).Select(static match => match.Groups[1].Value)
        // Code calls states, too.
        .Concat(TypeNames.All.SelectMany(Texts.ConstantsOf))];

    public void Find(string file, SceneObject root, Mistakes problems)
    {
        var parts = root.GetComponentsInChildren<SceneComponent>(true).Where(static part => part is not WorldObjectContext).ToArray();
        var known = parts.SelectMany(static part => Texts.Known(part).OfType<WorldObjectState>().Where(state => state != part)).ToHashSet();
        foreach (var thing in root.GetComponentsInChildren<WorldObject>(true))
        {
            var first = WorldObject.FindParts<WorldObjectContext>(thing.SceneObject).SelectMany(static context => context.States.Take(1)).FirstOrDefault();
            foreach (var state in WorldObject.FindParts<WorldObjectState>(thing.SceneObject).Where(state => state != first && !known.Contains(state)))
            {
                var name = AuthoredType.Of(state.GetType()).PartName!.Get(state) as string ?? "";
                if (!_said.Contains(name) && !parts.Any(part => part is not WorldObjectState && Texts.Of(part).Any(text => text.Text == name)))
                {
                    problems.Add($"{file}: {thing.SceneObject.Name}: nothing leads to the state \"{name}\"");
                }
            }
        }
    }

    // "Hatched" or "Egg#Hatched", but not where a state gets its name, or more to do.
    [GeneratedRegex("""
        (?<!"(?:name|in|before)": *)"(?:[^"]*#)?(\w+)"(?!:)
        """)]
    private static partial Regex Said();
}

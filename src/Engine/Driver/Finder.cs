using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Objects;

namespace Engine.Driver;

/// <summary>
/// Finds objects by what they are called: "Buoy", "Harbor/Buoy" for one with that parent, "Buoy#2" for the second one.
/// Active ones come first. What no object is called may be a text that one shows.
/// </summary>
internal static class Finder
{
    private const string CopyMark = "(Clone)";

    [AliveOrNull]
    public static SceneObject? Find(string name) => All(name).FirstOrDefault();

    public static SceneObject Get(string name)
        => Find(name) is { } found ? found : throw new DriverException($"there is no {name}", isAboutPicture: true);

    public static IEnumerable<SceneObject> All(string name)
    {
        var (path, number) = SplitNumber(name);
        var parts = path.Split('/', StringSplitOptions.RemoveEmptyEntries);
        var found = Roots().SelectMany(WithChildren).Where(thing => IsCalled(thing.Transform, parts)).OrderBy(thing => !thing.ActiveInHierarchy).ToList();
        if (found.Count == 0)
        {
            found = Sight.Texts().Where(text => text.Text == path).Select(text => text.Owner).ToList();
        }
        return number is null ? found : found.Skip(number.Value - 1).Take(1);
    }

    public static string PathOf(SceneObject thing)
    {
        var path = thing.Name;
        for (var at = thing.Transform.Parent; Alive(at); at = at.Parent)
        {
            path = $"{at.SceneObject.Name}/{path}";
        }
        return path;
    }

    /// <summary>The topmost objects of all scenes.</summary>
    public static IEnumerable<SceneObject> Roots()
        => Scenes.All.Append(Scenes.Kept).SelectMany(scene => scene.Roots).Where(thing => !thing.IsMissing);

    /// <summary>Objects below each other, with their components; those in brackets are switched off.</summary>
    public static IEnumerable<string> Tree(SceneObject thing, int depth = 0)
    {
        if (thing.HideFlags.HasFlag(HideFlags.InTree))
        {
            return [];
        }
        var name = thing.ActiveSelf ? thing.Name : $"({thing.Name})";
        var components = thing.ComponentList.Skip(1).Select(component => component.ComponentEnabled ? component.GetType().Name : $"({component.GetType().Name})");
        return thing.Transform.ChildList.SelectMany(child => Tree(child.SceneObject, depth + 1))
            .Prepend($"{new string(' ', depth * 2)}{name}: {string.Join(", ", components)}".TrimEnd(' ', ':'));
    }

    private static IEnumerable<SceneObject> WithChildren(SceneObject thing)
        => thing.Transform.ChildList.Where(child => !child.IsMissing).SelectMany(child => WithChildren(child.SceneObject)).Prepend(thing);

    private static bool IsCalled(Transform place, string[] parts)
    {
        Transform? at = place;
        for (var i = parts.Length - 1; i >= 0; i--, at = at.Parent)
        {
            if (!Alive(at) || (at.SceneObject.Name != parts[i] && at.SceneObject.Name != parts[i] + CopyMark))
            {
                return false;
            }
        }
        return parts.Length > 0;
    }

    private static (string Path, int? Number) SplitNumber(string name)
    {
        var mark = name.LastIndexOf('#');
        return mark > 0 && int.TryParse(name.AsSpan(mark + 1), NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 0
            ? (name[..mark], number)
            : (name, null);
    }
}

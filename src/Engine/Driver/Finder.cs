using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Objects;

namespace Engine.Driver;

/// <summary>
/// Finds objects by name: "Buoy", "Harbor/Buoy" for one with that parent, "Buoy#2" for the second one. Active objects come
/// first. If no object has the name, objects that show it as a text are found.
/// </summary>
internal static class Finder
{
    private const string CopyMark = "(Clone)";

    // All that are called by these paths, in their order. A wait asks for the same in each frame, and looking through some ten thousand
    // objects would take a fifth of the game's time.
    private static readonly UntilChange<Dictionary<string, List<SceneObject>>> s_called = new(static () => []);

    [AliveOrNull]
    public static SceneObject? Find(string name) => All(name).FirstOrDefault();

    public static SceneObject Get(string name)
        => Find(name) is { } found ? found : throw new DriverException($"there is no {name}", isAboutPicture: true);

    public static IEnumerable<SceneObject> All(string name)
    {
        var (path, number) = SplitNumber(name);
        var called = FindCalled(path);
        List<SceneObject> found = called.Count > 0
            ? [.. called.Where(static thing => thing.ActiveInHierarchy), .. called.Where(static thing => !thing.ActiveInHierarchy)]
            : [.. Sight.Texts(text => text == path).Select(static text => text.Owner)];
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

    private static List<SceneObject> FindCalled(string path)
    {
        var known = s_called.Value;
        if (!known.TryGetValue(path, out var called))
        {
            known[path] = called = [];
            var parts = path.Split('/', StringSplitOptions.RemoveEmptyEntries);
            foreach (var root in Roots())
            {
                Collect(root.Transform, parts, called);
            }
        }
        return called;
    }

    private static void Collect(Transform place, string[] parts, List<SceneObject> called)
    {
        if (IsCalled(place, parts))
        {
            called.Add(place.SceneObject);
        }
        foreach (var child in place.ChildList)
        {
            if (!child.IsMissing)
            {
                Collect(child, parts, called);
            }
        }
    }

    private static bool IsCalled(Transform place, string[] parts)
    {
        Transform? at = place;
        for (var i = parts.Length - 1; i >= 0; i--, at = at.Parent)
        {
            if (!Alive(at) || !IsCalled(at.SceneObject.Name, parts[i]))
            {
                return false;
            }
        }
        return parts.Length > 0;
    }

    private static bool IsCalled(string name, string wanted)
        => name.Length == wanted.Length ? name == wanted
            : name.Length == wanted.Length + CopyMark.Length && name.StartsWith(wanted, StringComparison.Ordinal) && name.EndsWith(CopyMark, StringComparison.Ordinal);

    private static (string Path, int? Number) SplitNumber(string name)
    {
        var mark = name.LastIndexOf('#');
        return mark > 0 && int.TryParse(name.AsSpan(mark + 1), NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 0
            ? (name[..mark], number)
            : (name, null);
    }
}

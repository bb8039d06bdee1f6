/*
 * Turns a dotted path into a value by reflection, to read it as text or to set it from text. Find
 * walks the path from left to right: the first part picks a component by its type name, each later
 * part a member of the value before it, and Item follows the indexes in brackets. Read passes the
 * result to Format; Write lets Find go as far as the last dot and sets the member after it to what
 * Parse makes of the text.
 */
using System;
using System.Collections;
using System.Globalization;
using System.Linq;
using System.Reflection;
using Engine.Objects;

namespace Engine.Driver;

/// <summary>
/// Reads any field or property of a component, also private ones: "Meter.Count", "Pup._tools[1].Name". A missing value
/// reads as "none", and so do all values inside it.
/// </summary>
internal static class Members
{
    /// <summary>
    /// DeclaredOnly limits a search to one type, so the loops climb through BaseType themselves.
    /// That reaches private members of base types, which a search on the derived type alone would
    /// miss.
    /// </summary>
    private const BindingFlags Any = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static string Read(SceneObject thing, string path) => Format(Find(thing, path));

    /// <summary>Only simple values can be written, such as numbers and texts.</summary>
    public static void Write(SceneObject thing, string path, string text)
    {
        // For "Pup.Tools.Size" the owner is the value of "Pup.Tools" and the name is "Size".
        // Without a dot, or with a null owner, the loop doesn't run and the exception follows.
        var end = path.LastIndexOf('.');
        var owner = end < 0 ? null : Find(thing, path[..end]);
        var name = path[(end + 1)..];
        for (var type = owner?.GetType(); type is not null; type = type.BaseType)
        {
            if (type.GetField(name, Any) is { IsInitOnly: false, IsLiteral: false } field)
            {
                field.SetValue(owner, Parse(text, field.FieldType));
                return;
            }
            if (type.GetProperty(name, Any) is { CanWrite: true } property)
            {
                property.SetValue(owner, Parse(text, property.PropertyType), BindingFlags.DoNotWrapExceptions, null, null, null);
                return;
            }
        }
        throw new DriverException($"{path} is nothing that can be set");
    }

    private static object? Find(SceneObject thing, string path)
    {
        object? value = null;
        foreach (var (part, depth) in path.Split('.').Select((part, depth) => (part, depth)))
        {
            var name = part.Split('[')[0];
            // All matching components are kept at first so that an index can choose: "Meter[1]"
            // takes the second. Without an index the array is still there below, and its first
            // component is taken.
            value = depth == 0
                ? thing.ComponentList.Where(component => IsOfType(component, name)).ToArray()
                : value is null ? null : Member(value, name);
            foreach (var index in part.Split('[').Skip(1))
            {
                value = Item(value, index.TrimEnd(']'), path);
            }
            if (depth == 0 && value is SceneComponent[] components)
            {
                value = components.Length > 0 ? components[0] : throw new DriverException(
                    $"{thing.Name} has no {name}, only {string.Join(", ", thing.ComponentList.Select(component => component.GetType().Name))}");
            }
        }
        return value;
    }

    private static object Parse(string text, Type type)
    {
        try
        {
            return type.IsEnum ? Enum.Parse(type, text) : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception fault) when (fault is FormatException or InvalidCastException or OverflowException or ArgumentException)
        {
            throw new DriverException($"{text} is no {type.Name}");
        }
    }

    private static bool IsOfType(SceneComponent component, string name)
    {
        for (var type = component.GetType(); type is not null; type = type.BaseType)
        {
            if (type.Name == name)
            {
                return !component.IsMissing;
            }
        }
        return false;
    }

    private static object? Member(object owner, string name)
    {
        for (var type = owner.GetType(); type is not null; type = type.BaseType)
        {
            if (type.GetField(name, Any) is { } field)
            {
                return field.GetValue(owner);
            }
            if (type.GetProperty(name, Any) is { CanRead: true } property)
            {
                return property.GetValue(owner, BindingFlags.DoNotWrapExceptions, null, null, null);
            }
        }
        throw new DriverException($"{owner.GetType().Name} has no {name}");
    }

    private static object? Item(object? list, string index, string path)
    {
        if (list is null)
        {
            return null;
        }
        if (list is IDictionary map)
        {
            // Keys are compared as Format writes them, so [3] finds the number 3. An unknown key
            // gives null.
            return map.Keys.Cast<object>().Where(key => Format(key) == index).Select(key => map[key]).FirstOrDefault();
        }
        // Only digits are accepted, counted from 0: [-1] throws, while an index past the end gives
        // null.
        return list is IEnumerable items && int.TryParse(index, NumberStyles.None, CultureInfo.InvariantCulture, out var place)
            ? items.Cast<object?>().ElementAtOrDefault(place)
            : throw new DriverException($"there is no [{index}] in {path}");
    }

    /// <summary>
    /// The order matters: a string is also an IEnumerable and would otherwise be written as a list
    /// of its letters. List items go through this method too, so 1.5 and null give [1.5, none].
    /// </summary>
    private static string Format(object? value) => value switch
    {
        null or EngineObject { IsMissing: true } => "none",
        string text => text,
        bool yes => yes ? "true" : "false",
        IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
        IEnumerable items => $"[{string.Join(", ", items.Cast<object?>().Select(Format))}]",
        _ => value.ToString() ?? "",
    };
}

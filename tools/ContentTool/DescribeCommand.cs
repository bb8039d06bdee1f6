using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Text.RegularExpressions;
using Engine.Assets;
using Engine.Content;
using Engine.Objects;
using Roded.Types;
using ZARQ.WorldObjects;

namespace ContentTool;

/// <summary>Explains the words of content: what a behaviour does, what a short word stands for, which values a template takes.</summary>
internal sealed class DescribeCommand : Command
{
    private const string Words = ".words.json";

    public override string Name => "describe";

    public override string Summary => "tells of NAME (a behaviour, component or asset, a short word, or a template with values) what it is for and takes, or of sculpts, timelines or sounds what their files say; without a name, what there is";

    public override int Run(string content, string[] words, TextWriter output)
    {
        var notes = new SourceNotes(Path.Combine(content, ".."));
        var code = 0;
        QuietEngine.Run(content, () => code = words.Length == 0 ? List(content, notes, output) : words.Count(name => !Describe(content, name, notes, output)));
        return code == 0 ? 0 : 1;
    }

    private static int List(string content, SourceNotes notes, TextWriter output)
    {
        output.WriteLine("Templates for whole activities");
        foreach (var template in ContentFiles.FindFolder("Activities").Where(static path => ContentFiles.Open(path, TemplateReader.Ending) is not null))
        {
            output.WriteLine($"  {template}: {FirstSentence(string.Join(' ', CommentsOf(template, content)))}");
        }
        output.WriteLine("\nOther files: " + string.Join(", ", Formats.All.Keys));
        output.WriteLine("\nShort words, of things and of their states: " + string.Join(", ", ContentWords.Of(ContentWords.Objects).Concat(ContentWords.Of("states"))));
        foreach (var purpose in TypeNames.All.Where(static type => !type.IsAbstract && (type.IsSubclassOf(typeof(WorldObjectBehavior)) || type.IsSubclassOf(typeof(WorldObjectBaseController))))
            .GroupBy(notes.FolderOf).OrderBy(static purpose => purpose.Key, StringComparer.Ordinal))
        {
            output.WriteLine($"\n{purpose.Key}");
            foreach (var type in purpose.OrderBy(static type => type.Name, StringComparer.Ordinal))
            {
                output.WriteLine($"  {type.Name}: {notes.Of(type)}");
            }
        }
        return 0;
    }

    private static bool Describe(string content, string name, SourceNotes notes, TextWriter output)
    {
        if (Formats.All.TryGetValue(name, out var format))
        {
            output.WriteLine(format);
        }
        else if ((TypeNames.Find(name, typeof(object)) ?? FindBase(name)) is { } type)
        {
            Describe(content, type, notes, output);
        }
        else if (ContentFiles.Open(name, TemplateReader.Ending) is not null)
        {
            output.WriteLine($"{name}: {string.Join("\n  ", CommentsOf(name, content))}");
        }
        else if (FindWord(name) is { } word)
        {
            output.WriteLine(word);
        }
        else
        {
            output.WriteLine($"There is nothing called \"{name}\"" + Spelling.Suggest(name, TypeNames.All.Where(static known => known.IsSubclassOf(typeof(SceneComponent)) || known.IsSubclassOf(typeof(DataAsset)))
                .Select(static known => known.Name).Concat(ContentWords.Of("states")).Concat(ContentWords.Of(ContentWords.Objects)).Concat(ContentFiles.FindFolder("Activities")).Concat(Formats.All.Keys)));
            return false;
        }
        return true;
    }

    // Content can't name an abstract class, but those who write a new behaviour want to read about its base.
    private static Type? FindBase(string name) => TypeNames.All.FirstOrDefault(type => type.IsAbstract && type.IsSubclassOf(typeof(SceneComponent)) && type.Name == name);

    private static void Describe(string content, Type type, SourceNotes notes, TextWriter output)
    {
        output.WriteLine($"{type.Name}: {notes.Of(type)}");
        if (type.IsEnum)
        {
            output.WriteLine("  " + string.Join(", ", Enum.GetNames(type)));
            return;
        }
        object? usual = null;
        try
        {
            usual = type.IsAbstract ? null : Activator.CreateInstance(type, nonPublic: true);
        }
        catch (Exception problem) when (problem is TargetInvocationException or MissingMethodException)
        {
            // Types that can't be made outside the game, or only from something, are described without their usual values.
        }
        foreach (var member in AuthoredType.Of(type).Members.GroupBy(static member => member.Info.DeclaringType).Reverse().SelectMany(static own => own))
        {
            var said = notes.Of(member.Info.DeclaringType!, member.Name);
            output.WriteLine($"  {member.ContentName}: {KindOf(member)}{(usual is null ? "" : UsualOf(member.Get(usual)))}{(said.Length > 0 ? ". " + said : "")}");
        }
        var uses = Directory.EnumerateFiles(content, "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .SelectMany(file => File.ReadLines(file).Select((line, i) => (File: file, Line: i + 1, Text: line)).Where(line => line.Text.Contains($"\"{type.Name}\"", StringComparison.Ordinal)).Take(1)).Take(3).ToArray();
        if (uses.Length > 0)
        {
            output.WriteLine("  Used in " + string.Join(", ", uses.Select(use => $"content/{Path.GetRelativePath(content, use.File)}:{use.Line}")));
        }
    }

    private static string KindOf(AuthoredMember member)
    {
        if (member.Info.GetCustomAttribute<TypeSafeEnumAttribute>()?.Type is { } words)
        {
            return "a word of " + words.Name;
        }
        var type = Nullable.GetUnderlyingType(member.Type) ?? member.Type;
        return type == typeof(bool) ? "true or false"
            : type == typeof(string) ? "text"
            : type.IsPrimitive ? "number"
            : type.IsEnum ? string.Join(" | ", Enum.GetNames(type).Take(8)) + (Enum.GetNames(type).Length > 8 ? " ..." : "")
            : type.IsArray ? "list of " + type.GetElementType()!.Name
            : type.IsGenericType ? $"{type.Name.Split('`')[0]} of {string.Join(", ", type.GetGenericArguments().Select(static part => part.Name))}"
            : type.Name;
    }

    private static string UsualOf(object? value) => value switch
    {
        null or "" => "",
        ICollection all => all.Count == 0 ? "" : $", usually {all.Count} of them",
        bool flag => flag ? ", usually true" : "",
        _ when value.GetType().IsPrimitive || value is string || value.GetType().IsEnum => FormattableString.Invariant($", usually {value}"),
        _ => "",
    };

    private static string FirstSentence(string text) => text.IndexOf(". ", StringComparison.Ordinal) is >= 0 and var end ? text[..(end + 1)] : text;

    // The comments at the top of a template's file, up to where its parts begin.
    private static IEnumerable<string> CommentsOf(string template, string content)
    {
        var lines = File.ReadLines(Path.Combine(content, ContentFiles.Find(template)[0].Path + TemplateReader.Ending));
        return lines.TakeWhile(static line => !Regex.IsMatch(line, """^  "(use|components|states|children|set)":""")).Where(static line => line.Trim() is not ("{" or "")).Select(static line => line.TrimStart('/', ' '));
    }

    private static string? FindWord(string name)
    {
        foreach (var entry in ContentFiles.All.Where(static entry => entry.Ending == Words))
        {
            var lines = File.ReadAllLines(entry.FullPath);
            var at = Array.FindIndex(lines, line => line.TrimStart().StartsWith($"\"{name}\":", StringComparison.Ordinal));
            if (at >= 0)
            {
                var notes = lines.Take(at).Reverse().TakeWhile(static line => line.TrimStart().StartsWith("//", StringComparison.Ordinal)).Reverse();
                return $"{name}: {string.Join(' ', notes.Select(static line => line.Trim()[2..].Trim()))}\n  {lines[at].Trim().TrimEnd(',')}";
            }
        }
        return null;
    }
}

using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;

namespace ContentTool;

/// <summary>Reads the comments of types and their fields from the source code.</summary>
internal sealed partial class SourceNotes(string project)
{
    // The lines of each file, by the types that it declares.
    private readonly Dictionary<string, string[]> _sources = FindSources(Path.Combine(project, "src"));

    /// <summary>The folder of a type's file, which says what the type is for.</summary>
    public string FolderOf(Type type) => _sources.TryGetValue(NameOf(type), out var lines) ? lines[0] : "";

    /// <summary>A type without words of its own does what its base does.</summary>
    public string Of(Type type) => OfType(NameOf(type)) is { Length: > 0 } own ? own : type.BaseType is { } above ? Of(above) : "";

    /// <param name="member">The member's name in the code.</param>
    public string Of(Type type, string member) => OfMember(NameOf(type), member);

    private string OfType(string type) => Find(type, $@"\b(class|struct|record|enum|interface) {Regex.Escape(type)}\b");

    private string OfMember(string type, string member) => Find(type, $@"^\s*(public|protected|internal|private)[^(=]*\b{Regex.Escape(member)}\b\s*(=|;|\{{|$)");

    // What is said of something else: of a type, or of a member of this type or of another.
    private string OfOther(string type, string name)
        => name.Split('.') is [.., var owner, var member] ? OfMember(owner, member) : _sources.ContainsKey(name) ? OfType(name) : OfMember(type, name);

    private string Find(string type, string declaration)
    {
        if (!_sources.TryGetValue(type, out var lines))
        {
            return "";
        }
        var at = Array.FindIndex(lines, line => !line.TrimStart().StartsWith("//", StringComparison.Ordinal) && Regex.IsMatch(line, declaration)) - 1;
        while (at >= 0 && lines[at].TrimStart().StartsWith('['))
        {
            at--;
        }
        var notes = new List<string>();
        for (; at >= 0 && lines[at].TrimStart().StartsWith("///", StringComparison.Ordinal); at--)
        {
            notes.Insert(0, lines[at].TrimStart()[3..].Trim());
        }
        var text = Inherited().Replace(string.Join(' ', notes), inherited => OfOther(type, inherited.Groups[1].Value));
        return Tag().Replace(Reference().Replace(text, static reference => reference.Groups[1].Value.Split('.', '(')[^1]), "").Trim();
    }

    // The first line of each entry is the folder of the file. Several forms of a generic type share a name.
    private static Dictionary<string, string[]> FindSources(string folder)
    {
        var sources = new Dictionary<string, string[]>();
        foreach (var file in Directory.Exists(folder) ? Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories).Where(static file => !file.Replace('\\', '/').Contains("/obj/")) : [])
        {
            string[] lines = [Path.GetFileName(Path.GetDirectoryName(file))!, .. File.ReadLines(file)];
            foreach (var name in lines.Select(static line => Declaration().Match(line)).Where(static found => found.Success).Select(static found => found.Groups[1].Value))
            {
                if (!sources.ContainsKey(name) || Path.GetFileNameWithoutExtension(file) == name)
                {
                    sources[name] = lines;
                }
            }
        }
        return sources;
    }

    private static string NameOf(Type type) => type.Name.Split('`')[0];

    [GeneratedRegex(@"^\s*(?:public|internal|protected|private)[\w ]* (?:class|struct|record|enum|interface) (\w+)")]
    private static partial Regex Declaration();

    [GeneratedRegex("""<inheritdoc cref="([^"(]+)[^"]*"\s*/>""")]
    private static partial Regex Inherited();

    [GeneratedRegex("""<(?:see|paramref) (?:cref|name)="([^"]+)"\s*/>""")]
    private static partial Regex Reference();

    [GeneratedRegex("</?[a-z]+[^>]*>")]
    private static partial Regex Tag();
}

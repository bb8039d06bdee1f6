using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using System.Text.Json;

namespace ContentTool;

/// <summary>
/// Finds the line of a file that a message is about. Those who write messages know names, not lines: the object is looked for by the
/// path of its names, then its component, then the field.
/// </summary>
internal sealed class SourceText
{
    private readonly Part? _root;
    private readonly string? _rootName;

    /// <param name="rootName">The name of the object that the whole file describes, if there is one.</param>
    public SourceText(byte[] bytes, string? rootName)
    {
        _rootName = rootName;
        var lineStarts = new List<long> { 0 };
        for (var i = 0; i < bytes.Length; i++)
        {
            if (bytes[i] == '\n')
            {
                lineStarts.Add(i + 1);
            }
        }
        int LineAt(long offset)
        {
            var found = lineStarts.BinarySearch(offset);
            return found >= 0 ? found + 1 : ~found;
        }
        try
        {
            var json = new Utf8JsonReader(bytes, new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true, MaxDepth = 128 });
            _root = json.Read() ? Read(ref json, "", LineAt) : null;
        }
        catch (JsonException)
        {
            // The file can't be read, and the message that says so has its line already.
        }
    }

    /// <summary>Null when the file doesn't mention it.</summary>
    public int? LineOf(string? thing, string? field, string problem)
    {
        if (_root is null)
        {
            return null;
        }
        var scope = _root;
        var names = (thing ?? "").Split('#');
        var path = names[0].Split('/', StringSplitOptions.RemoveEmptyEntries);
        foreach (var name in path.Skip(path.FirstOrDefault() == _rootName ? 1 : 0))
        {
            scope = scope.All.FirstOrDefault(part => part != scope && part.IsCalled(name)) ?? scope;
        }
        // The message may name a component, and others that are written inside of that.
        foreach (var name in names.Skip(1))
        {
            // Others may mention a state before it stands there itself.
            scope = scope.All.FirstOrDefault(part => part != scope && part.Has("name", name))
                ?? scope.All.FirstOrDefault(part => part != scope && (part.Has("type", name) || part.Has("as", name) || part.Text == name)) ?? scope;
        }
        // "Ball has no such field" is about a record of that type, one of many in a list.
        scope = scope.All.FirstOrDefault(part => part.Has("type", problem.Split(' ')[0]) && part.Parts.Exists(said => said.Name == field)) ?? scope;
        if (field is not null && scope.All.FirstOrDefault(part => part.Name == field || part.Name == "m_" + field || part.Name == "_" + field) is { } said)
        {
            // The problem may be one text of many in a list.
            return said.All.FirstOrDefault(part => part.Text.Length > 0 && problem.Contains($"\"{part.Text}\"", StringComparison.Ordinal))?.Line ?? said.Line;
        }
        // Otherwise the last quoted words of the message that stand in the file, such as a name that leads nowhere.
        return Quoted(problem).Select(text => scope.All.FirstOrDefault(part => part.Name == text || part.Text == text)?.Line).FirstOrDefault(static line => line is not null)
            ?? scope.All.FirstOrDefault(part => part.IsListOf(problem))?.Line ?? scope.Line;
    }

    /// <summary>Whether the file itself names the thing, or what is wrong with it.</summary>
    public bool Says(string? thing, string problem)
    {
        var words = Quoted(problem).ToArray();
        return _root?.All.Any(part => words.Contains(part.Name) || (part.Text.Length > 0 && (part.Text == thing || words.Contains(part.Text))) || part.IsListOf(problem)) == true;
    }

    /// <summary>Values that an object has already: whoever wrote them sees only one of the two.</summary>
    public IEnumerable<(string Name, int Line)> FindDoubles()
        => _root?.All.SelectMany(static part => part.Parts.Where(static inner => inner.Name.Length > 0).GroupBy(static inner => inner.Name).SelectMany(static same => same.Skip(1)))
            .Select(static part => (part.Name, part.Line)) ?? [];

    private static IEnumerable<string> Quoted(string problem) => problem.Split('"').Where(static (_, i) => i % 2 == 1);

    private static Part Read(ref Utf8JsonReader json, string name, Func<long, int> lineAt)
    {
        var part = new Part(name, json.TokenType switch
        {
            JsonTokenType.String => json.GetString()!,
            JsonTokenType.Number => Encoding.UTF8.GetString(json.ValueSpan),
            _ => "",
        }, lineAt(json.TokenStartIndex));
        var (isObject, isList) = (json.TokenType == JsonTokenType.StartObject, json.TokenType == JsonTokenType.StartArray);
        while ((isObject || isList) && json.Read() && json.TokenType is not (JsonTokenType.EndObject or JsonTokenType.EndArray))
        {
            var inner = "";
            if (isObject)
            {
                inner = json.GetString()!;
                json.Read();
            }
            part.Parts.Add(Read(ref json, inner, lineAt));
        }
        return part;
    }

    private sealed record Part(string Name, string Text, int Line)
    {
        public List<Part> Parts { get; } = [];

        public IEnumerable<Part> All => Parts.SelectMany(static part => part.All).Prepend(this);

        /// <summary>Whether the message begins with this list of numbers.</summary>
        public bool IsListOf(string problem)
            => problem.StartsWith('[') && Parts.Count > 0 && problem.StartsWith($"[{string.Join(',', Parts.Select(static part => part.Text))}]", StringComparison.Ordinal);

        public bool Has(string name, string text) => Parts.Exists(part => part.Name == name && part.Text == text);

        // A placed template has the template's name unless it has its own.
        public bool IsCalled(string name)
            => Parts.Find(static part => part.Name == "name") is { } own ? own.Text == name
                : Parts.Find(static part => part.Name == "use") is { } used && used.Text[(used.Text.LastIndexOf('/') + 1)..] == name;
    }
}

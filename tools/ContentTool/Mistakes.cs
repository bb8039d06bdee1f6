using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine.Assets;
using Engine.Content;

namespace ContentTool;

/// <summary>
/// The mistakes that a check has found: each cause once, with the file and the line in which to mend it.
/// Messages come as "path: object: field: problem".
/// </summary>
internal sealed class Mistakes(string content)
{
    private readonly HashSet<string> _messages = [];
    private readonly Dictionary<string, SourceText> _sources = [];

    public void Add(string message) => _messages.Add(message);

    /// <summary>Keeps only the mistakes of some files.</summary>
    /// <param name="isMeant">Is given the path of a file, without its ending.</param>
    public void KeepOnly(Func<string, bool> isMeant)
        => _messages.RemoveWhere(message => FilesOf(message.Split(": ")[0].Split(TreeReader.Fills)[0]).Length > 0 && !message.Split(": ")[0].Split(TreeReader.Fills).Any(isMeant));

    public IEnumerable<string> Lines => _messages.Select(Place).GroupBy(static mistake => mistake.Cause).Select(static same =>
        {
            // A broken template is reported by everybody who uses it, but must be mended in its own file.
            var first = same.MinBy(static mistake => (!mistake.IsWritten, mistake.File, mistake.Line));
            var others = same.Select(static mistake => (mistake.File, mistake.Line)).Distinct().Count() - 1;
            return first.Text + (others > 0 ? $" (and in {others} more places)" : "");
        }).Order(StringComparer.Ordinal);

    private (string File, int Line, bool IsWritten, string Cause, string Text) Place(string message)
    {
        var parts = message.Split(": ");
        if (parts.Length > 1 && parts[0].Contains(TreeReader.Fills, StringComparison.Ordinal))
        {
            // A template that was filled with wrong values: the mistake lies in the file that gave them.
            var filled = parts[0].Split(TreeReader.Fills);
            var writer = Array.Find(filled, file => FilesOf(file).Any(found => SourceOf(found.FullPath).Says(null, parts[^1]))) ?? filled[^1];
            // The value may come from further up, but only the last giver is known.
            return Place(writer == filled[^1] ? writer + message[parts[0].Length..] : $"{writer}: {parts[^1]} (for {filled[Array.IndexOf(filled, writer) + 1]})");
        }
        if (parts.Length < 2 || FilesOf(parts[0]) is not { Length: > 0 } files)
        {
            return ("", 0, true, message, message);
        }
        var (thing, field, problem) = parts.Length switch
        {
            2 => (null, null, parts[1]),
            3 => (parts[1], parts[1], parts[2]),
            _ => (parts[1], parts[2], string.Join(": ", parts[3..])),
        };
        if (problem.StartsWith("line ", StringComparison.Ordinal) || thing?.StartsWith("line ", StringComparison.Ordinal) == true)
        {
            return (files[0].Name, 0, true, message, files[0].Name + message[parts[0].Length..]);
        }
        var (name, line) = files.Select(file => (file.Name, Line: SourceOf(file.FullPath).LineOf(thing, field, problem))).OrderByDescending(static found => found.Line ?? 0).First();
        return (name, line ?? 0, files.Any(file => SourceOf(file.FullPath).Says(thing, problem)), problem, (line is null ? name : $"{name}:{line}") + message[parts[0].Length..]);
    }

    // Several files can share a path, such as a timeline and its clip. A source, which the game never reads, counts only if there is no other.
    private (string Name, string FullPath)[] FilesOf(string path)
    {
        var folder = Path.GetDirectoryName(Path.Combine(content, path));
        var files = !Directory.Exists(folder) ? [] : Directory.EnumerateFiles(folder, Path.GetFileName(path) + ".*")
            .Where(static file => file.EndsWith(".json", StringComparison.Ordinal))
            .Order(StringComparer.Ordinal)
            .Select(file => (Name: $"{Path.GetFileName(content)}/{Path.GetRelativePath(content, file).Replace('\\', '/')}", FullPath: file)).ToArray();
        return Array.FindAll(files, static file => !ContentFiles.IsRaw(Path.GetFileName(file.FullPath))) is { Length: > 0 } read ? read : files;
    }

    private SourceText SourceOf(string file) => _sources.TryGetValue(file, out var known) ? known : _sources[file] = new SourceText(File.ReadAllBytes(file),
        file.EndsWith(TemplateReader.Ending, StringComparison.Ordinal) ? Path.GetFileName(file)[..^TemplateReader.Ending.Length] : null);
}

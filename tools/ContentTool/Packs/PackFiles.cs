using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Engine.Assets;

namespace ContentTool.Packs;

/// <summary>
/// Finds the files of a world: its folder, the models of its sculpts, and its sounds and voices. Files that the rest of the game or its
/// code names stay with the game.
/// </summary>
internal sealed partial class PackFiles
{
    private readonly string _content;
    private readonly HashSet<string> _files = [];

    // The files by the texts that name them: a path without ending, or the bare name of a sound.
    private readonly Dictionary<string, List<string>> _names = [];

    private PackFiles(string content) => _content = content;

    /// <summary>The files that go into the pack, by their places in the content folder.</summary>
    public IReadOnlyList<string> Packed => [.. _files.Order(StringComparer.Ordinal)];

    /// <summary>Files of the world that the game needs without it, too.</summary>
    public List<string> Kept { get; } = [];

    public static PackFiles Find(string content, IReadOnlyList<string> folders)
    {
        var pack = new PackFiles(content);
        foreach (var folder in folders)
        {
            pack.AddFolder(folder);
            pack.AddFolder("Models/" + folder);
            pack.AddSounds(folder);
        }
        pack.KeepWhatOthersName(folders);
        return pack;
    }

    /// <summary>Whether a file is only a source, which the game never reads.</summary>
    public static bool IsRaw(string file) => ContentFiles.IsRaw(file) || Path.GetExtension(file) is Maker.Marked or Maker.Half or ".md" or ".film";

    private void AddFolder(string folder)
    {
        foreach (var file in AllIn(folder).Where(static file => !IsRaw(file)))
        {
            // "Things/Snail" stands for Things/Snail/Snail.
            var path = WithoutEnding(file);
            var parts = path.Split('/');
            Add(file, path);
            if (parts.Length > 1 && parts[^1] == parts[^2])
            {
                Add(file, path[..path.LastIndexOf('/')]);
            }
        }
    }

    // Sounds lie in the common folder, under the names in the recipes of the world's folder.
    private void AddSounds(string folder)
    {
        var keys = AllIn(folder).Where(static file => file.EndsWith(".sounds.json", StringComparison.Ordinal) || file.EndsWith(".lines.json", StringComparison.Ordinal))
            .SelectMany(file => Key().Matches(File.ReadAllText(Path.Combine(_content, file)))).Select(static match => match.Groups[1].Value).ToHashSet();
        foreach (var file in AllIn("Audio"))
        {
            var name = Path.GetFileName(WithoutEnding(file));
            if (keys.Contains(name))
            {
                Add(file, name);
                // One of several sounds is asked for by their common name.
                Add(file, name[..(name.LastIndexOf('_') + 1)] + "RANDOM");
                Add(file, name[..(name.LastIndexOf('_') + 1)] + "{0}");
            }
        }
    }

    private void Add(string file, string name)
    {
        _files.Add(file);
        if (!_names.TryGetValue(name, out var files))
        {
            _names[name] = files = [];
        }
        files.Add(file);
    }

    // A file that stays names others, which must stay as well.
    private void KeepWhatOthersName(IReadOnlyList<string> folders)
    {
        var outside = new Queue<string>(AllIn("").Where(file => !_files.Contains(file) && IsText(file) && !Array.Exists([.. folders], folder => file.StartsWith(folder + "/", StringComparison.Ordinal)))
            .Select(file => Path.Combine(_content, file)).Concat(FindCode()));
        while (outside.TryDequeue(out var file))
        {
            foreach (var name in Text().Matches(File.ReadAllText(file)).Select(static match => match.Groups[1].Value).Distinct())
            {
                foreach (var kept in (_names.GetValueOrDefault(name) ?? []).Where(_files.Remove).ToArray())
                {
                    Kept.Add(kept);
                    if (IsText(kept))
                    {
                        outside.Enqueue(Path.Combine(_content, kept));
                    }
                }
            }
        }
        Kept.Sort(StringComparer.Ordinal);
    }

    private IEnumerable<string> FindCode()
        => Path.Combine(_content, "..", "src") is var sources && Directory.Exists(sources)
            ? Directory.EnumerateFiles(sources, "*.cs", SearchOption.AllDirectories).Where(static file => !file.Replace('\\', '/').Contains("/obj/", StringComparison.Ordinal))
            : [];

    private IEnumerable<string> AllIn(string folder)
        => Path.Combine(_content, folder) is var path && Directory.Exists(path)
            ? Directory.EnumerateFiles(path, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(_content, file).Replace('\\', '/'))
            : [];

    private static bool IsText(string file) => !IsRaw(file) && (file.EndsWith(".json", StringComparison.Ordinal) || file.EndsWith(".xml", StringComparison.Ordinal));

    // The name by which "Snail.template.json" is used is Snail.
    private static string WithoutEnding(string file) => file.IndexOf('.', file.LastIndexOf('/') + 1) is > 0 and var end ? file[..end] : file;

    [GeneratedRegex("""(?m)^\s*\{?\s*"([A-Za-z][A-Za-z0-9_]+)"\s*:""")]
    private static partial Regex Key();

    [GeneratedRegex("\"([^\"\\n]+)\"")]
    private static partial Regex Text();
}

using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Engine.Assets;
using Roded.Audio;

namespace ContentTool;

/// <summary>
/// Finds lines that somebody has spoken, and that neither content nor code ever plays. Those that may stay so are listed in
/// Unsaid.txt, with the reason.
/// </summary>
internal static partial class NeverSaid
{
    // All keys there are, in the game's own list; to be in it says nothing.
    private const string Keys = "eVoiceOverData.cs";

    // Who says it for all: whatever names this pup's line plays that of the pup at work.
    private const string ForAll = "DORVO";

    /// <summary>Their keys, and those of exceptions that somebody says by now.</summary>
    public static (IReadOnlyList<string> Lines, IReadOnlyList<string> Outdated) Find(string content)
    {
        var (named, patterns) = FindNamed(content);
        var lines = Resources.PathsIn(AudioManager.DefaultVOPath).Select(static path => Path.GetFileName(path)!).Distinct()
            .Where(line => !KeysOf(line).Any(key => named.Contains(key) || patterns.IsMatch(key))).Order(StringComparer.Ordinal).ToArray();
        var excused = Excused.Read("Unsaid.txt");
        return ([.. lines.Except(excused)], [.. excused.Except(lines)]);
    }

    // What a line is called by: alone, as one of several, as a pup's own, or as other words for the same.
    private static IEnumerable<string> KeysOf(string line)
    {
        var ofAnyPup = OfPup().Replace(line, "");
        var family = Member().Replace(ofAnyPup, "");
        string[] keys = [line, ofAnyPup, .. family == ofAnyPup || line.Contains("_ALT", StringComparison.OrdinalIgnoreCase) ? [family] : Array.Empty<string>(), family + "_RANDOM", family + "_SEQUENCE"];
        return keys.Concat(keys.Select(static key => Pup().Replace(key, ForAll)));
    }

    private static (HashSet<string> Keys, Regex Patterns) FindNamed(string content)
    {
        var code = Path.Combine(content, "..", "src");
        var files = SourceFiles.Find(content, ".json").Where(static file => !VoicesCommand.HasLines(file)).Concat(SourceFiles.Find(content, ".xml")).Select(file => Path.Combine(content, file))
            .Concat(Directory.Exists(code) ? Directory.EnumerateFiles(code, "*.cs", SearchOption.AllDirectories).Where(static file => Path.GetFileName(file) != Keys) : []);
        var (keys, patterns) = (new HashSet<string>(), new HashSet<string>());
        foreach (var file in files)
        {
            var text = Comment().Replace(File.ReadAllText(file), "");
            // "X_RANDOM_WITH_DISABLE" is "X_RANDOM" as well.
            keys.UnionWith(Key().Matches(text).Select(static match => Ending().Replace(match.Value, "$1")));
            patterns.UnionWith(Pattern().Matches(text).Select(static match => Ending().Replace(match.Value, "$1")));
        }
        return (keys, new Regex($"^(?:{string.Join('|', patterns.Select(static pattern => Gap().Replace(pattern, @"\w+")).Append("-"))})$"));
    }

    [GeneratedRegex(@"(?m)^\s*//.*$")]
    private static partial Regex Comment();

    [GeneratedRegex("[A-Z][A-Z0-9]*(_[A-Za-z0-9]+)+")]
    private static partial Regex Key();

    // "MOTO_${who}", "COUNTDOWN_{0}": put together when it is said.
    [GeneratedRegex(@"[A-Z]{3}[A-Z0-9]*_[A-Z0-9_]*((\$?\{\w+\}|\$[A-Za-z]+)[A-Z0-9_]*)+")]
    private static partial Regex Pattern();

    [GeneratedRegex(@"\$?\{\w+\}|\$[A-Za-z]+")]
    private static partial Regex Gap();

    [GeneratedRegex("(_RANDOM|_SEQUENCE)_.*$")]
    private static partial Regex Ending();

    [GeneratedRegex("_([0-9]+|[A-Z]|[Aa](LT|lt)[0-9]*)$")]
    private static partial Regex Member();

    [GeneratedRegex("_(DORVO|TAMBLO|LIRRA|GRUMO|PELKO|BRINDO|NIVKA|SAURIN)$")]
    private static partial Regex OfPup();

    [GeneratedRegex("(?<=_)(TAMBLO|LIRRA|GRUMO|PELKO|BRINDO|NIVKA|SAURIN|FERROX|RUSKO)(?=_|$)")]
    private static partial Regex Pup();
}

using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Engine.Assets;
using Roded.Audio;
using ZARQ.Audio;

namespace ContentTool;

/// <summary>
/// Finds recorded lines that neither content nor code ever plays. Unsaid.txt lists those that may stay so, with the reason.
/// </summary>
internal static partial class NeverSaid
{
    // The game's list of all keys doesn't count as a use.
    private const string Keys = "eVoiceOverData.cs";

    // When a line of this pup is played, the game takes the same line of the pup at work: so all pups' lines are used.
    private const string ForAll = "DORVO";

    /// <returns>The keys of such lines, and the exceptions that are played by now.</returns>
    public static (IReadOnlyList<string> Lines, IReadOnlyList<string> Outdated) Find(string content)
    {
        var (named, patterns) = FindNamed(content);
        var lines = Resources.PathsIn(AudioManager.DefaultVOPath).Select(static path => Path.GetFileName(path)!).Distinct()
            .Where(line => !KeysOf(line).Any(key => named.Contains(key) || patterns.IsMatch(key))).Order(StringComparer.Ordinal).ToArray();
        var excused = Excused.Read("Unsaid.txt");
        return ([.. lines.Except(excused)], [.. excused.Except(lines)]);
    }

    // The keys by which a line can be played: its own, the common one of several lines, a pup's, or another wording's.
    private static IEnumerable<string> KeysOf(string line)
    {
        var ofAnyPup = VoiceoverFamilies.OfPup().Replace(line, "");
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
            // "X_RANDOM_WITH_DISABLE" plays the same lines as "X_RANDOM".
            keys.UnionWith(Key().Matches(text).Select(static match => Ending().Replace(match.Value, "$1")));
            patterns.UnionWith(Pattern().Matches(text).Select(static match => Ending().Replace(match.Value, "$1")));
        }
        return (keys, new Regex($"^(?:{string.Join('|', patterns.Select(static pattern => Gap().Replace(pattern, @"\w+")).Append("-"))})$"));
    }

    [GeneratedRegex(@"(?m)^\s*//.*$")]
    private static partial Regex Comment();

    [GeneratedRegex("[A-Z][A-Z0-9]*(_[A-Za-z0-9]+)+")]
    private static partial Regex Key();

    // Finds keys that are put together when they are played, such as "MOTO_${who}" and "COUNTDOWN_{0}".
    [GeneratedRegex(@"[A-Z]{3}[A-Z0-9]*_[A-Z0-9_]*((\$?\{\w+\}|\$[A-Za-z]+)[A-Z0-9_]*)+")]
    private static partial Regex Pattern();

    [GeneratedRegex(@"\$?\{\w+\}|\$[A-Za-z]+")]
    private static partial Regex Gap();

    [GeneratedRegex("(_RANDOM|_SEQUENCE)_.*$")]
    private static partial Regex Ending();

    [GeneratedRegex("_([0-9]+|[A-Z]|[Aa](LT|lt)[0-9]*)$")]
    private static partial Regex Member();

    [GeneratedRegex("(?<=_)(TAMBLO|LIRRA|GRUMO|PELKO|BRINDO|NIVKA|SAURIN|FERROX|RUSKO)(?=_|$)")]
    private static partial Regex Pup();
}

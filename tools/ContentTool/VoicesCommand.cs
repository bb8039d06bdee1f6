using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json;
using System.Text.RegularExpressions;
using ContentTool.Sounds;
using Engine.Content;

namespace ContentTool;

/// <summary>
/// Speaks lines with the voices of content/Recipes/VO/Speakers.json, for content/Audio/VO. Lines stand in X.lines.json beside their
/// activity, with the French ones in X.lines.fr.json, or in Recipes/VO. A line of PUP is spoken by each pup: the game plays it in the
/// voice of the pup at work.
/// </summary>
internal sealed partial class VoicesCommand : RecordingCommand
{
    public const string Speakers = Recipes.Folder + "VO/Speakers.json";

    // There are thousands of lines, so each is packed as small as it can be with every word still clear.
    private const int Quality = 1;

    private const string AnyPup = "PUP";
    private static readonly string[] s_pups = ["DORVO", "TAMBLO", "LIRRA", "GRUMO", "PELKO", "BRINDO", "NIVKA"];

    // The pups of other worlds, who speak the lines of PUP only there.
    private static readonly (string Folder, string Pup)[] s_local = [("SaurVale/", "SAURIN"), ("Races/", "FERROX"), ("Recipes/VO/", "SAURIN"), ("Recipes/VO/", "FERROX")];

    // The tones in which a line can be said, as percentages of speed and pitch.
    private static readonly Dictionary<string, (double Speed, double Pitch)> s_directions = new()
    {
        ["slowly"] = (86, 100),
        ["quickly"] = (112, 100),
        ["high"] = (100, 112),
        ["low"] = (100, 90),
    };

    // More than there are words to respell, which each line is searched for.
    static VoicesCommand() => Regex.CacheSize = 100;

    public override string Name => "voices";

    public override string Summary => "speaks the lines that have changed; --all speaks all, NAME those that begin so";

    public override IEnumerable<Recording> Find(string content)
    {
        var (cast, synthesizer) = (Recipes.Open(content, Speakers), SynthesizerOf(content));
        var files = SourceFiles.Find(content, ".json").Select(static file => (Name: file, Match: LinesFile().Match(file))).Where(static file => file.Match.Success)
            .ToLookup(static file => file.Match.Groups["language"].Value, static file => file.Name);
        var lines = new Dictionary<string, string>();
        foreach (var language in files.OrderBy(static language => language.Key, StringComparer.Ordinal))
        {
            foreach (var (file, key, line) in language.SelectMany(file => Read(content, file).Select(line => (file, line.Key, line.Value))))
            {
                if (language.Key.Length == 0)
                {
                    lines[key] = line;
                }
                else if (!lines.ContainsKey(key))
                {
                    throw new ContentException(file, key, null, "there is no such line in English");
                }
                else if (Named().Match(line) is { Success: true } named && IsSpeaker(cast, named.Groups["who"].Value))
                {
                    throw new ContentException(file, key, null, $"a translation has no speaker of its own: \"{named.Value.Trim()}\" would be read aloud");
                }
                // A translation is said by the speaker of the English line.
                var spoken = language.Key.Length == 0 ? line : $"{lines[key][..lines[key].IndexOfAny([',', ':'])]}: {line}";
                foreach (var (own, words) in ForEachPup(file, key, spoken))
                {
                    yield return Find(content, file, own, words, language.Key, cast, synthesizer);
                }
            }
        }
    }

    public static bool HasLines(string file) => LinesFile().IsMatch(file);

    public static Synthesizer SynthesizerOf(string content) => new(Path.GetFullPath(Path.Combine(content, "..")));

    /// <summary>Exchanges the words that would be read wrongly.</summary>
    /// <param name="cast">What stands in <see cref="Speakers"/>.</param>
    /// <param name="language">Empty for English.</param>
    public static string Respell(JsonElement cast, string text, string language)
        => cast.GetProperty(language.Length == 0 ? "said" : "said." + language).EnumerateObject()
            .Aggregate(text, static (all, word) => Regex.Replace(all, $@"(?<![\w\[]){word.Name}(?!\w)", word.Value.GetString()!.Replace("$", "$$")));

    /// <summary>How somebody is cast, as it is written.</summary>
    /// <param name="cast">What stands in <see cref="Speakers"/>.</param>
    /// <param name="file">Where the name stands, for a mistake; so does the key.</param>
    public static JsonElement SpeakerOf(JsonElement cast, string name, string file, string? key)
        => cast.GetProperty("speakers").TryGetProperty(name, out var speaker) ? speaker
            : throw new ContentException(file, key, null, $"there is no speaker \"{name}\" in {Speakers}, only {string.Join(", ", NamesOf(cast))}");

    public static IEnumerable<string> NamesOf(JsonElement cast) => cast.GetProperty("speakers").EnumerateObject().Select(static speaker => speaker.Name);

    private static bool IsSpeaker(JsonElement cast, string name) => name == AnyPup || NamesOf(cast).Contains(name);

    private static (string Key, string Line)[] ForEachPup(string file, string key, string line)
        => line.StartsWith(AnyPup, StringComparison.Ordinal) && line[AnyPup.Length] is ',' or ':'
            ? [.. s_pups.Concat(s_local.Where(local => file.StartsWith(local.Folder, StringComparison.Ordinal)).Select(static local => local.Pup)).Select(pup => ($"{key}_{pup}", pup + line[AnyPup.Length..]))]
            : [(key, line)];

    private static Dictionary<string, string> Read(string content, string file)
        => Recipes.Read<Dictionary<string, string>>(Recipes.Open(content, file), file, null);

    // Reads a line such as "DORVO, slowly: (bark) Let's go!".
    private static Recording Find(string content, string file, string key, string line, string language, JsonElement cast, Synthesizer synthesizer)
    {
        var parts = Line().Match(line);
        var who = parts.Groups["who"].Value;
        var directions = parts.Groups["how"].Value.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (!parts.Success || !directions.All(s_directions.ContainsKey))
        {
            throw new ContentException(file, key, null,
                $"a line begins with one of the speakers, perhaps how it is spoken ({string.Join(", ", s_directions.Keys)}) and a colon, and ends as a sentence does");
        }
        var json = SpeakerOf(cast, who, file, key);
        var speaker = Recipes.Read<Speaker>(json, Speakers, who);
        speaker = speaker with
        {
            Speed = directions.Aggregate(speaker.Speed, static (speed, how) => speed * s_directions[how].Speed / 100),
            Pitch = directions.Aggregate(speaker.Pitch, static (pitch, how) => pitch * s_directions[how].Pitch / 100),
        };
        var text = Respell(cast, parts.Groups["text"].Value, language);
        var sound = parts.Groups["sound"].Value;
        var before = sound.Length == 0 ? null : Path.Combine(content, "Audio", "VO", $"PUP_REACTIONS_{sound.ToUpperInvariant()}_{who}_1.ogg");
        var path = Path.Combine(content, "Audio", "VO", language, key + ".ogg");
        var mark = OggFile.MarkOf(json.GetRawText(), string.Join(',', directions), sound, text);
        return new Recording(language.Length == 0 ? key : $"{language}/{key}", file, !OggFile.IsMadeFrom(path, mark), () =>
        {
            var spoken = speaker.Say(synthesizer, text, language, before);
            Pack();
            if (Speaker.Correct(spoken, path))
            {
                Pack();
            }

            void Pack() => OggFile.Write(path, spoken, isStereo: false, Quality, mark, who, Synthesizer.Rate);
        });
    }

    [GeneratedRegex(@"^(?<who>\w+)(?<how>(, \w+)*): (\((?<sound>\w+)\) )?(?<text>.*[.!?])$")]
    private static partial Regex Line();

    // What a translation must not begin with: "DORVO: " or "DORVO, slowly: ".
    [GeneratedRegex(@"^(?<who>\w+)(, \w+)*: ")]
    private static partial Regex Named();

    [GeneratedRegex(@"(^|[./])lines(\.(?<language>[a-z]{2}))?\.json$", RegexOptions.IgnoreCase)]
    private static partial Regex LinesFile();
}

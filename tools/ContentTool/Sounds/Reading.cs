using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.RegularExpressions;

namespace ContentTool.Sounds;

/// <summary>Turns words into sounds, written in the signs that the speaking model has learned: "Ahoy, pups!" is "əhˈY, pˈʌps!".</summary>
internal static partial class Reading
{
    private const string Vowels = "aiuæɐɑɒɔəɛɜɪʊʌAIOQWY";

    // What espeak-ng writes, and what the model has learned instead: one sign for each double vowel.
    private static readonly (string, string)[] s_english =
    [
        ("a^ɪ", "I"), ("a^ʊ", "W"), ("d^ʒ", "ʤ"), ("e^ɪ", "A"), ("t^ʃ", "ʧ"), ("ɔ^ɪ", "Y"), ("ə^l", "ᵊl"), ("ʔˌn̩", "tn"), ("ʔn", "tn"), ("ʔ", "t"),
        ("n̩", "ᵊn"), ("l̩", "ᵊl"), ("m̩", "ᵊm"), ("r", "ɹ"), ("x", "k"), ("ç", "k"), ("ɐ", "ə"), ("ɬ", "l"), ("\u0303", ""),
    ];
    private static readonly (string, string)[] s_american =
    [
        .. s_english, ("o^ʊ", "O"), ("ɜːɹ", "ɜɹ"), ("ɜː", "ɜɹ"), ("ɪə", "iə"), ("ɚ", "əɹ"), ("oː", "ɔ"), ("o", "ɔ"), ("ː", ""), ("ɹɹ", "ɹ"), ("ɾ", "T"),
    ];
    private static readonly (string, string)[] s_british = [.. s_english, ("e^ə", "ɛː"), ("i^ə", "ɪə"), ("ə^ʊ", "Q"), ("ɚ", "ə"), ("æ", "a"), ("ɪ\n", "i\n")];
    private static readonly (string, string)[] s_french = [("r", "ʁ")];

    // English words that are said with no stress, and with half of it. A word before a pause has at least half.
    private static readonly HashSet<string> s_soft = Words("""
        and are as at be been by can could for from get gone got had has have he he'd he'll he's her hers his if is it it's its my of or she she'd
        she'll she's than that their there there's these they they'd they'll they're they've this those through was we we'd we'll we're we've were
        will with won't would you you'd you'll you're you've your
        """);
    private static readonly HashSet<string> s_half = Words("""
        aren't but couldn't down go him how i i'd i'll i'm i've made make me might near not on our put shall should so some them though up us what
        when where which while who who's whose why
        """);

    // Words that sound otherwise within a sentence: before a consonant, and before a vowel.
    private static readonly Dictionary<string, (string Consonant, string Vowel)> s_within = new()
    {
        ["a"] = ("ɐ", "ɐ"), ["an"] = ("ɐn", "ɐn"), ["am"] = ("ɐm", "ɐm"), ["in"] = ("ɪn", "ɪn"), ["the"] = ("ðə", "ði"), ["to"] = ("tə", "tʊ"),
    };

    public static string OfFrench(string text) => Read(text, static words => string.Join(' ', Speak([words], "fr-fr", s_french)));

    /// <param name="text">What stands between [[ and ]] are sounds already, in the letters of espeak-ng.</param>
    public static string OfEnglish(string text, bool isBritish) => Read(text, phrase => ReadEnglish([.. Word().Matches(phrase).Select(static word => word.Value)], isBritish));

    private static HashSet<string> Words(string list) => [.. list.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)];

    // Reads from pause to pause.
    private static string Read(string text, Func<string, string> read)
        => string.Concat(Phrase().Matches(text).Select(phrase =>
            phrase.Groups["pause"] is { Success: true, Value: var pause } ? (pause.StartsWith("..", StringComparison.Ordinal) ? "…" : pause[..1]) + " "
            : Word().IsMatch(phrase.Value) ? read(phrase.Value) : "")).Trim();

    // espeak-ng runs small words together ("I am" is "aɪɐm"), and the model knows only single ones. So each is read alone.
    private static string ReadEnglish(string[] words, bool isBritish)
    {
        // Where an accent has a name of its own in espeak-ng.
        var read = isBritish ? Speak(words, "en-gb-x-rp", s_british) : Speak(words, "en-us", s_american);
        for (var i = read.Length - 1; i >= 0; i--)
        {
            var (word, isLast) = (words[i].ToLowerInvariant(), i == read.Length - 1);
            read[i] = !isLast && s_within.TryGetValue(word, out var within) ? Vowels.Contains(read[i + 1].TrimStart('ˈ', 'ˌ')[0]) ? within.Vowel : within.Consonant
                : s_half.Contains(word) || isLast && s_soft.Contains(word) ? read[i].Replace('ˈ', 'ˌ')
                : s_soft.Contains(word) ? read[i].Replace("ˈ", "").Replace("ˌ", "")
                : read[i];
        }
        return string.Join(' ', read);
    }

    // The sounds of each word, or of each group of words.
    private static string[] Speak(string[] words, string voice, (string Theirs, string Ours)[] signs)
    {
        var program = Programs.Start("espeak-ng", "espeak-ng", ["-q", "--ipa", "--tie=^", "-v", voice, "--stdin"]);
        program.StandardInput.Write(string.Join("\n\n", words) + "\n");
        program.StandardInput.Close();
        var heard = OtherLanguage().Replace(program.StandardOutput.ReadToEnd(), "");
        Programs.End(program);
        heard = signs.Aggregate(heard, static (all, sign) => all.Replace(sign.Theirs, sign.Ours, StringComparison.Ordinal));
        return [.. heard.Split('\n').Select(static line => Between().Replace(line, "").Trim()).Where(static line => line.Length > 0)];
    }

    [GeneratedRegex(@"(?<words>(\[\[.*?\]\]|[^.!?,;:…—])+)|(?<pause>[.!?,;:…—]+)")]
    private static partial Regex Phrase();

    [GeneratedRegex(@"\[\[.*?\]\]|[\w'’-]*\w[\w'’-]*")]
    private static partial Regex Word();

    // espeak-ng tells when it takes a word for one of another language.
    [GeneratedRegex(@"\([a-z^-]+\)")]
    private static partial Regex OtherLanguage();

    [GeneratedRegex(@"[\^_-]")]
    private static partial Regex Between();
}

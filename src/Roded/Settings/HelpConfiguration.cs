using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Configurations.Filtering;
using Roded.Debugging;
using Roded.Json;
using Roded.Localization.Configurations;

namespace Roded.Settings;

/// <summary>A question of the help page and its answer, both by the keys of their texts.</summary>
public sealed class QuestionAnswerPair
{
    public QuestionAnswerPair()
    {
    }

    public QuestionAnswerPair(Hashtable json)
    {
        ArgumentNullException.ThrowIfNull(json);
        Answer = json[Keys.Answer] as string ?? "";
        Question = json[Keys.Question] as string ?? "";
        Platforms.AddRange((json[Keys.Platforms] as ArrayList ?? []).OfType<string>().Where(static platform => platform.Length > 0));
    }

    /// <summary>The platforms on which the answer is shown.</summary>
    public List<string> Platforms { get; set; } = [];

    public string Answer { get; set; }

    public string Question { get; set; }

    public static class Keys
    {
        public const string Question = "Question";
        public const string Answer = "Answer";
        public const string Platforms = "Platforms";
    }
}

/// <summary>How to play, and where to read more.</summary>
public sealed class HelpConfiguration : FilterableConfiguration
{
    public const string ConfigFilename = "Help";

    private static readonly string[] s_platformKeywords = ["GOOGLEPLAY", "ANDROID"];

    private readonly LocalizedUrl _helpAndFaqUrl = Defaults.HelpAndFaqURL;

    public override string Key => ConfigFilename;

    /// <summary>Answers by their questions, in the order of the file.</summary>
    public Dictionary<string, string> HowToPlay { get; private set; } = [];

    public string HelpAndFaqUrl => _helpAndFaqUrl.Url;

    public static bool ShouldShowQuestionAnswerPair(QuestionAnswerPair pair)
        => pair is null || (pair.Platforms.Exists(static platform => Array.IndexOf(s_platformKeywords, platform) >= 0)
            && !string.IsNullOrEmpty(pair.Answer) && !string.IsNullOrEmpty(pair.Question));

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!Alive(file) || file.Values is not { } root)
        {
            return;
        }
        if (root[Keys.HelpAndFaqUrl] is Hashtable url)
        {
            _helpAndFaqUrl.Load(url);
        }
        var howToPlay = new Dictionary<string, string>();
        foreach (var pair in (root[Keys.HowToPlay] as ArrayList ?? []).OfType<Hashtable>().Select(static json => new QuestionAnswerPair(json)).Where(ShouldShowQuestionAnswerPair))
        {
            if (!howToPlay.TryAdd(pair.Question, pair.Answer))
            {
                Devorni.LogWarning("Settings", $"Attempted to add the same {pair.Question} twice. Check your Help.json file for conflicts.");
            }
        }
        HowToPlay = howToPlay;
    }

    public static class Keys
    {
        public const string HelpAndFaqUrl = "HelpAndFaqUrl";
        public const string HowToPlay = "HowToPlay";
    }

    public static class Defaults
    {
        public static readonly LocalizedUrl HelpAndFaqURL = new();
    }
}

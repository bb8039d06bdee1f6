using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using ContentTool.Sounds;
using Engine.Content;

namespace ContentTool;

/// <summary>Speaks the lines of content/Recipes/VO/Lines.json with the voices of Speakers.json, for content/Audio/VO.</summary>
internal sealed class VoicesCommand : RecordingCommand
{
    private const string Lines = "VO/Lines.json";
    private const string Speakers = "VO/Speakers.json";

    public override string Name => "voices";

    public override string Summary => "speaks the lines that have changed; --all speaks all, NAME those that begin so";

    public override IEnumerable<Recording> Find(string content)
    {
        var voices = Recipes.Open(content, Speakers);
        var names = Recipes.Read<Dictionary<string, string>>(voices.GetProperty("names"), Speakers, "names");
        var speakers = voices.GetProperty("speakers");
        foreach (var line in Recipes.Open(content, Lines).EnumerateObject())
        {
            if (line.Value.GetString()?.Split(": ", 2) is not [var who, [.., '.' or '!' or '?'] text] || !speakers.TryGetProperty(who, out var json))
            {
                throw new ContentException(Lines, line.Name, null, "a line begins with one of the speakers and a colon, and ends as a sentence does");
            }
            var speaker = Recipes.Read<Speaker>(json, Speakers, who);
            text = names.Aggregate(text, static (all, name) => all.Replace(name.Key, name.Value, StringComparison.Ordinal));
            var path = Path.Combine(content, "Audio", "VO", line.Name + ".ogg");
            var mark = OggFile.MarkOf(json.GetRawText(), text);
            yield return new Recording(line.Name, !OggFile.IsMadeFrom(path, mark), () => OggFile.Write(path, speaker.Say(text), isStereo: false, 1, mark));
        }
    }
}

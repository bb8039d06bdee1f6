using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Text.Json;
using System.Threading;
using System.Threading.Tasks;
using ContentTool.Sounds;
using Engine.Content;

namespace ContentTool;

/// <summary>Speaks the lines of content/Recipes/VO/Lines.json with the voices of Speakers.json, for content/Audio/VO.</summary>
internal sealed class VoicesCommand : Command
{
    public override string Name => "voices";

    public override string Summary => "speaks the lines that have changed; NAME... only those that begin so; --all speaks them anew";

    public override int Run(string content, string[] words, TextWriter output)
    {
        const string linesFile = "VO/Lines.json";
        const string speakersFile = "VO/Speakers.json";
        var watch = Stopwatch.StartNew();
        var problems = new ConcurrentBag<string>();
        var spoken = 0;
        Dictionary<string, JsonElement> speakers;
        JsonProperty[] lines;
        try
        {
            speakers = Recipes.Open(Path.Combine(content, "Recipes", speakersFile)).EnumerateObject().ToDictionary(static speaker => speaker.Name, static speaker => speaker.Value);
            lines = [.. Recipes.Open(Path.Combine(content, "Recipes", linesFile)).EnumerateObject()];
        }
        catch (Exception exception) when (exception is ContentException or IOException)
        {
            output.WriteLine(exception.Message);
            return 1;
        }
        var names = words.Where(static word => !word.StartsWith('-')).ToArray();
        Parallel.ForEach(lines.Where(line => names.Length == 0 || names.Any(name => line.Name.StartsWith(name, StringComparison.Ordinal))), line =>
        {
            try
            {
                if (line.Value.GetString()?.Split(": ", 2) is not [var who, var text] || !speakers.TryGetValue(who, out var speaker))
                {
                    throw new ContentException(linesFile, line.Name, null, "begins with one of the speakers and a colon");
                }
                var path = Path.Combine(content, "Audio", "VO", line.Name + ".ogg");
                var mark = OggFile.MarkOf(speaker.GetRawText(), text);
                if (words.Contains("--all") || !OggFile.IsMadeFrom(path, mark))
                {
                    OggFile.Write(path, Recipes.Read<Speaker>(speaker, speakersFile, who).Say(text), isStereo: false, 1, mark);
                    Interlocked.Increment(ref spoken);
                }
            }
            catch (Exception exception) when (exception is ContentException or IOException)
            {
                problems.Add(exception.Message);
            }
        });
        foreach (var problem in problems.Order(StringComparer.Ordinal))
        {
            output.WriteLine(problem);
        }
        output.WriteLine($"{spoken} lines spoken in {watch.Elapsed.TotalSeconds:0.0} s, {problems.Count} with mistakes.");
        return problems.IsEmpty ? 0 : 1;
    }
}

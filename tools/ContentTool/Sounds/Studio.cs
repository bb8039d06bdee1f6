using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json;
using System.Text.RegularExpressions;
using System.Threading;

namespace ContentTool.Sounds;

/// <summary>A sound that may have to be made; made only when its recipe or one of its instruments has changed.</summary>
internal sealed record Job(string Name, Action Make);

/// <summary>Finds recipes and puts what they make in its place: what lies in Recipes/SFX goes to Audio/SFX.</summary>
internal sealed partial class Studio(string content, bool makesAll)
{
    private const string SoundsEnding = ".sounds.json";
    private const string TuneEnding = ".tune.json";

    private readonly JsonElement _common = Sounds.Recipes.Open(Path.Combine(content, "Recipes", "Instruments.json"));
    private int _made;

    public string Recipes { get; } = Path.Combine(content, "Recipes");

    public int Made => _made;

    public IEnumerable<Job> Read(string path)
    {
        var file = Path.GetRelativePath(Recipes, path);
        return path.EndsWith(SoundsEnding, StringComparison.Ordinal) ? ReadSounds(path, file)
            : path.EndsWith(TuneEnding, StringComparison.Ordinal) ? [ReadTune(path, file)]
            : [];
    }

    private Job ReadTune(string path, string file)
    {
        var json = Sounds.Recipes.Open(path);
        var recipe = Sounds.Recipes.Read<TuneRecipe>(json, file, null);
        var name = Path.GetFileName(file)[..^TuneEnding.Length];
        var mark = OggFile.MarkOf([json.GetRawText(), .. TextsOf(recipe.Parts.Values.Select(static part => part.With), _common)]);
        return new Job(name, () =>
        {
            if (IsOld(file, name, mark))
            {
                Write(file, name, Tune.Play(name, recipe, new Band(Sounds.Recipes.Instruments(_common, file))), isStereo: true, mark);
            }
        });
    }

    private IEnumerable<Job> ReadSounds(string path, string file)
    {
        var json = Sounds.Recipes.Open(path);
        var instruments = Sounds.Recipes.Instruments(_common, file);
        // Some are only for the sounds of one file.
        if (json.TryGetProperty("instruments", out var own))
        {
            foreach (var (name, instrument) in Sounds.Recipes.Instruments(own, file))
            {
                instruments[name] = instrument;
            }
        }
        var band = new Band(instruments);
        var (level, room) = (json.GetProperty("level").GetDouble(), json.GetProperty("room").GetDouble());
        foreach (var sound in json.GetProperty("sounds").EnumerateObject())
        {
            // Most are only a list of what is played.
            var recipe = sound.Value.ValueKind == JsonValueKind.Array
                ? new SoundRecipe { Layers = Sounds.Recipes.Read<Layer[]>(sound.Value, file, sound.Name) }
                : Sounds.Recipes.Read<SoundRecipe>(sound.Value, file, sound.Name);
            var played = recipe.Layers.Concat(recipe.Start?.Layers ?? []).Concat(recipe.End?.Layers ?? []).Select(static layer => layer.With);
            var mark = OggFile.MarkOf([sound.Value.GetRawText(), $"{level} {room}", .. TextsOf(played, _common, own)]);
            foreach (var (name, higher) in NamesOf(sound.Name, recipe.Climbs))
            {
                yield return new Job(name, () =>
                {
                    if (new[] { name, recipe.Start?.Name, recipe.End?.Name }.Any(each => each is not null && IsOld(file, each, mark)))
                    {
                        foreach (var (each, tape) in band.Play(name, recipe, level, room, higher))
                        {
                            Write(file, each, tape, recipe.IsStereo, mark);
                        }
                    }
                });
            }
        }
    }

    /// <summary>"Bump_{1-3}" stands for three sounds.</summary>
    private static IEnumerable<(string Name, double Higher)> NamesOf(string name, double[] climbs)
    {
        var range = Range().Match(name);
        if (!range.Success)
        {
            yield return (name, 0);
            yield break;
        }
        var first = int.Parse(range.Groups[1].Value);
        for (var i = 0; i <= int.Parse(range.Groups[2].Value) - first; i++)
        {
            var higher = climbs.Length > 0 ? climbs[i % climbs.Length] + 12 * (i / climbs.Length) : i * 5 % 4 - 1.5;
            yield return (name.Replace(range.Value, $"{first + i}"), higher);
        }
    }

    private bool IsOld(string file, string name, string mark) => makesAll || !OggFile.IsMadeFrom(PathOf(file, name), mark);

    private void Write(string file, string name, Tape tape, bool isStereo, string mark)
    {
        OggFile.Write(PathOf(file, name), tape, isStereo, 2, mark);
        Interlocked.Increment(ref _made);
    }

    private string PathOf(string file, string name) => Path.Combine(content, "Audio", Path.GetDirectoryName(file)!, name + ".ogg");

    private static IEnumerable<string> TextsOf(IEnumerable<string> instruments, params JsonElement[] sources)
        => from name in instruments.Distinct()
           from source in sources
           where source.ValueKind == JsonValueKind.Object && source.TryGetProperty(name, out _)
           select source.GetProperty(name).GetRawText();

    [GeneratedRegex(@"\{(\d+)-(\d+)\}")]
    private static partial Regex Range();
}

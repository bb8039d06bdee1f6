/*
 * Turns the recipes of a content folder into recordings, each with a name, its source file,
 * whether its sound must be made anew, and an action that makes it. Find gives the tunes first and
 * then the effects, and reads a recipe only when the caller steps on to it. Nothing is played
 * during the search: Tune.Play, Band.Play and OggFile.Write run inside the action. What is old is
 * told by a mark made from the texts of a recipe and its instruments, which is written with the
 * sound and asked for through OggFile.IsMadeFrom.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine.Content;

namespace ContentTool.Sounds;

/// <summary>Finds recipes and makes their sounds: those of tunes in Recipes/Music go to Audio/Music, and effects to Audio/SFX.</summary>
internal sealed partial class Studio(string content)
{
    private const string SoundsEnding = ".sounds.json";
    private const string TuneEnding = ".tune.json";

    // The loudness of effects outdoors, in decibels.
    private const double UsualLevel = -22;
    /// <summary>
    /// Like the level, these hold for a file of effects that has no "room" or "bright" of its own.
    /// </summary>
    private const double UsualRoom = 0.12;
    private const double UsualBrightness = 12;

    // The instruments that every recipe may use; a file of effects can have more of its own.
    private readonly JsonElement _common = Recipes.Open(content, Recipes.Folder + "Instruments.json");

    public IEnumerable<Recording> Find()
    {
        foreach (var file in SourceFiles.Find(content, TuneEnding))
        {
            yield return FindTune(file);
        }
        foreach (var recording in SourceFiles.Find(content, SoundsEnding).SelectMany(FindSounds))
        {
            yield return recording;
        }
    }

    private Recording FindTune(string file)
    {
        var json = OpenTune(file);
        var recipe = Recipes.Read<TuneRecipe>(json, file, null);
        var name = Path.GetFileName(file)[..^TuneEnding.Length];
        var path = PathOf(file, name);
        // The mark is made from the merged recipe, so a change in the tune that this one is "like"
        // makes it old too. Of the common instruments, only those that a part plays with count.
        var mark = OggFile.MarkOf([json.GetRawText(), .. TextsOf(recipe.Parts.Values.Select(static part => part.With), _common)]);
        var band = new Band(Recipes.Instruments(_common, file));
        return new Recording(name, file, !OggFile.IsMadeFrom(path, mark), Named(file, name, () => OggFile.Write(path, Tune.Play(name, recipe, band), isStereo: true, 0, mark)));
    }

    // A tune that is "like" another has the same music but for what it says itself, such as other players.
    private JsonElement OpenTune(string file)
    {
        var json = Recipes.Open(content, file);
        if (!json.TryGetProperty("like", out var other))
        {
            return json;
        }
        // The other tune is sought in the folder of this one, by its name without the ending.
        var all = JsonObject.Create(Recipes.Open(content, Path.Combine(Path.GetDirectoryName(file)!, other.GetString() + TuneEnding)))!;
        foreach (var (name, value) in JsonObject.Create(json)!.Where(static pair => pair.Key != "like"))
        {
            // Objects are merged one level deep: a part that this tune names replaces the other's
            // part as a whole, while parts that it doesn't name stay. Lists, numbers and texts
            // replace the other's value. The clones are needed because a JsonNode can have only
            // one parent.
            if (value is JsonObject parts && all[name] is JsonObject known)
            {
                foreach (var (part, recipe) in parts)
                {
                    known[part] = recipe?.DeepClone();
                }
            }
            else
            {
                all[name] = value?.DeepClone();
            }
        }
        return JsonSerializer.SerializeToElement(all);
    }

    private IEnumerable<Recording> FindSounds(string file)
    {
        var json = Recipes.Open(content, file);
        var instruments = Recipes.Instruments(_common, file);
        if (json.TryGetProperty("instruments", out var own))
        {
            foreach (var (name, instrument) in Recipes.Instruments(own, file))
            {
                // For this file alone, its own instrument goes before a common one of the same
                // name.
                instruments[name] = instrument;
            }
        }
        var band = new Band(instruments);
        double Usual(string name, double usual) => json.TryGetProperty(name, out var value) ? value.GetDouble() : usual;
        var manner = new SoundManner(Usual("level", UsualLevel), Usual("room", UsualRoom), Usual("bright", UsualBrightness));
        // Without "sounds", each property of the file is read as a sound, so a file with settings
        // or instruments needs "sounds" around its recipes.
        foreach (var sound in (json.TryGetProperty("sounds", out var sounds) ? sounds : json).EnumerateObject())
        {
            // Most recipes are only a list of layers.
            var recipe = sound.Value.ValueKind == JsonValueKind.Array
                ? new SoundRecipe { Layers = Recipes.Read<Layer[]>(sound.Value, file, sound.Name) }
                : Recipes.Read<SoundRecipe>(sound.Value, file, sound.Name);
            var played = recipe.Layers.Concat(recipe.Start?.Layers ?? []).Concat(recipe.End?.Layers ?? []).Select(static layer => layer.With);
            // The layers of start and end are in it as well, and all sounds of a range share the
            // one mark.
            var mark = OggFile.MarkOf([sound.Value.GetRawText(), $"{manner}", .. TextsOf(played, _common, own)]);
            foreach (var (name, higher) in NamesOf(sound.Name, recipe.Climbs))
            {
                // One action writes the sound and also its start and end, so a single old file
                // among them is enough to make all again.
                var isOld = new[] { name, recipe.Start?.Name, recipe.End?.Name }.Any(each => each is not null && !OggFile.IsMadeFrom(PathOf(file, each), mark));
                yield return new Recording(name, file, isOld, Named(file, name, () =>
                {
                    foreach (var (each, tape) in band.Play(name, recipe, manner, higher))
                    {
                        OggFile.Write(PathOf(file, each), tape, recipe.IsStereo, 2, mark);
                    }
                }));
            }
        }
    }

    // Adds the name of the sound to the message when its notes can't be read.
    private static Action Named(string file, string name, Action make) => () =>
    {
        // Catches what Tune throws for a missing section, for instance; exceptions of other kinds
        // pass unchanged.
        try
        {
            make();
        }
        catch (FormatException exception)
        {
            throw new ContentException(file, name, null, exception.Message, exception);
        }
    };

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
        // Both ends of the range count. One that ends below its start gives no sound at all.
        for (var i = 0; i <= int.Parse(range.Groups[2].Value) - first; i++)
        {
            // The climbs are gone through again an octave higher each time: with 0, 4 and 7, the
            // fourth sound is 12 higher and the fifth 16. Without climbs, the sounds go through
            // -1.5, -0.5, 0.5 and 1.5 and start over.
            var higher = climbs.Length > 0 ? climbs[i % climbs.Length] + 12 * (i / climbs.Length) : i * 5 % 4 - 1.5;
            yield return (name.Replace(range.Value, $"{first + i}"), higher);
        }
    }

    /// <summary>
    /// A recipe in the recipe folder keeps its subfolder below Audio; one that lies elsewhere, such
    /// as beside an activity, goes to SFX.
    /// </summary>
    private string PathOf(string file, string name)
        => Path.Combine(content, "Audio", file.StartsWith(Recipes.Folder, StringComparison.Ordinal) ? Path.GetDirectoryName(file[Recipes.Folder.Length..])! : "SFX", name + ".ogg");

    /// <summary>
    /// Gives the text of each instrument once for every source that has it. A file without
    /// instruments passes an undefined element, on which TryGetProperty would throw, hence the look
    /// at its kind.
    /// </summary>
    private static IEnumerable<string> TextsOf(IEnumerable<string> instruments, params JsonElement[] sources)
        => from name in instruments.Distinct()
           from source in sources
           where source.ValueKind == JsonValueKind.Object && source.TryGetProperty(name, out _)
           select source.GetProperty(name).GetRawText();

    [GeneratedRegex(@"\{(\d+)-(\d+)\}")]
    private static partial Regex Range();
}

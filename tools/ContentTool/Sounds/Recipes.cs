using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Assets;
using Engine.Content;

namespace ContentTool.Sounds;

/// <summary>A line that one instrument plays.</summary>
internal sealed class Layer
{
    public required string With { get; init; }

    /// <summary>The notes, written as <see cref="Notation"/> says.</summary>
    public required string Play { get; init; }

    /// <summary>Seconds that each word of <see cref="Play"/> takes.</summary>
    public double Step { get; init; } = 0.1;

    /// <summary>How often the line is played in a row.</summary>
    public int Times { get; init; } = 1;
    public double At { get; init; }
    public double Loud { get; init; } = 1;
    public double Pan { get; init; }

    /// <summary>Whether the first note of a loop sounds all the time, without a beginning or an end.</summary>
    public bool Holds { get; init; }
    public Scatter? Scatter { get; init; }
}

/// <summary>Plays a line again and again, each time a little different: drops, leaves, birds.</summary>
internal sealed class Scatter
{
    public required int Count { get; init; }

    /// <summary>The time in which all plays begin, in seconds.</summary>
    public required double Over { get; init; }

    /// <summary>Above 1 most of the plays begin early.</summary>
    public double Rush { get; init; } = 1;

    /// <summary>By how many semitones plays differ, up or down.</summary>
    public double Pitch { get; init; }
    public double Pan { get; init; }

    /// <summary>How much softer some plays are, from 0 to 1.</summary>
    public double Soft { get; init; } = 0.5;
}

/// <summary>The sound before or after a loop: the loop itself as it gets going or runs down, and more layers if wanted.</summary>
internal sealed class Edge
{
    public required string Name { get; init; }
    public required double Over { get; init; }

    /// <summary>The speed of the loop at the outer end.</summary>
    public double Speed { get; init; } = 1;
    public Layer[] Layers { get; init; } = [];
}

/// <summary>An effect, as a recipe file describes it.</summary>
internal sealed class SoundRecipe
{
    public required Layer[] Layers { get; init; }

    /// <summary>The loudness in decibels, as <see cref="Loudness"/> measures it.</summary>
    public double? Level { get; init; }

    /// <summary>How loud the echo of the room is.</summary>
    public double? Room { get; init; }

    /// <summary>The percentage of the sound's power that lies above 2000 Hertz at least.</summary>
    public double? Bright { get; init; }

    /// <summary>The length of a loop in seconds; 0 for a sound that plays once.</summary>
    public double Loop { get; init; }
    public Edge? Start { get; init; }
    public Edge? End { get; init; }
    public bool IsStereo { get; init; }

    /// <summary>
    /// For a name that stands for several sounds, such as "Bump_{1-5}": by how many semitones each is higher than the first. The list
    /// repeats itself an octave above. Without it the sounds differ only a little.
    /// </summary>
    public double[] Climbs { get; init; } = [];
}

/// <summary>The values of all sounds in a file that have none of their own.</summary>
internal sealed record SoundManner(double Level, double Room, double Bright);

/// <summary>How a tune ends.</summary>
internal enum TuneEnd
{
    /// <summary>It begins again with its first bar.</summary>
    Repeats,

    /// <summary>Another tune follows at once.</summary>
    Leads,

    /// <summary>Nothing follows, so the last notes fade out.</summary>
    Rings,
}

/// <summary>A piece of music.</summary>
internal sealed class TuneRecipe
{
    /// <summary>Beats a minute.</summary>
    public required double Tempo { get; init; }
    public int Beats { get; init; } = 4;

    /// <summary>The part of a beat that its first half takes: above 0.5 the tune swings.</summary>
    public double Swing { get; init; } = 0.5;

    /// <summary>By how many semitones the whole tune is played higher than written.</summary>
    public int Key { get; init; }
    public double Level { get; init; } = -22;
    public TuneEnd End { get; init; }

    /// <summary>Seconds of silence between two rounds.</summary>
    public double Rest { get; init; }

    /// <summary>The names of the sections in the order in which they are played.</summary>
    public required string Form { get; init; }
    public required Dictionary<string, TunePart> Parts { get; init; }

    /// <summary>The sections by their names. Each has "chords" and the notes of each part, bar by bar; "like" takes what is missing from another section.</summary>
    public required Dictionary<string, Dictionary<string, string>> Sections { get; init; }
}

/// <summary>An instrument in a tune.</summary>
internal sealed class TunePart
{
    public required string With { get; init; }
    public double Loud { get; init; } = 1;
    public double Pan { get; init; }
    public double Room { get; init; } = 0.25;
    public int Octave { get; init; }
}

/// <summary>Reads recipes of sounds: files in content/Recipes, or beside the activity to which they belong.</summary>
internal static class Recipes
{
    private static readonly JsonSerializerOptions s_options = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        AllowOutOfOrderMetadataProperties = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        Converters = { new JsonStringEnumConverter() },
    };

    public static T Read<T>(JsonElement json, string file, string? thing)
    {
        try
        {
            return json.Deserialize<T>(s_options) is { } read ? read : throw new JsonException("nothing is written here");
        }
        catch (Exception exception) when (exception is JsonException or NotSupportedException)
        {
            throw new ContentException(file, thing, null, exception.Message.Split(" Path:")[0], exception);
        }
    }

    /// <summary>The folder of recipes that belong to no activity.</summary>
    public const string Folder = "Recipes/";

    public static JsonElement Open(string content, string file)
    {
        var path = Path.Combine(content, file);
        return TreeReader.Parse(new AssetFile(file, path, File.ReadAllBytes(path)));
    }

    public static Dictionary<string, Instrument> Instruments(JsonElement json, string file)
        => json.EnumerateObject().ToDictionary(static pair => pair.Name, pair => Read<Instrument>(pair.Value, file, pair.Name));
}

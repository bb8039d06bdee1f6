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

    /// <summary>See <see cref="Notation"/>.</summary>
    public required string Play { get; init; }

    /// <summary>Seconds of each word of it.</summary>
    public double Step { get; init; } = 0.1;

    /// <summary>How often it is played in a row.</summary>
    public int Times { get; init; } = 1;
    public double At { get; init; }
    public double Loud { get; init; } = 1;
    public double Pan { get; init; }

    /// <summary>In a loop: the first note sounds on and on, without a beginning or an end.</summary>
    public bool Holds { get; init; }
    public Scatter? Scatter { get; init; }
}

/// <summary>Plays a line again and again, each time a little different: drops, leaves, birds.</summary>
internal sealed class Scatter
{
    public required int Count { get; init; }

    /// <summary>Seconds.</summary>
    public required double Over { get; init; }

    /// <summary>Above 1 most of them come early.</summary>
    public double Rush { get; init; } = 1;

    /// <summary>Semitones, up or down.</summary>
    public double Pitch { get; init; }
    public double Pan { get; init; }

    /// <summary>How much softer some are, from 0 to 1.</summary>
    public double Soft { get; init; } = 0.5;
}

/// <summary>What is heard before a loop or after it: the loop itself as it gets going or runs down, and more if wanted.</summary>
internal sealed class Edge
{
    public required string Name { get; init; }
    public required double Over { get; init; }

    /// <summary>How fast it runs at the outer end.</summary>
    public double Speed { get; init; } = 1;
    public Layer[] Layers { get; init; } = [];
}

/// <summary>An effect, as a recipe file describes it.</summary>
internal sealed class SoundRecipe
{
    public required Layer[] Layers { get; init; }

    /// <summary>See <see cref="Loudness"/>.</summary>
    public double? Level { get; init; }

    /// <summary>How loud the room answers.</summary>
    public double? Room { get; init; }

    /// <summary>How many percent of it lie above 2000 Hertz at least.</summary>
    public double? Bright { get; init; }

    /// <summary>Seconds after which it starts over; 0 for a sound that plays once.</summary>
    public double Loop { get; init; }
    public Edge? Start { get; init; }
    public Edge? End { get; init; }
    public bool IsStereo { get; init; }

    /// <summary>
    /// Where the name stands for several, as "Bump_{1-5}" does: by how many semitones each is higher than the first, the
    /// list going on an octave above. Without it each is only a little different.
    /// </summary>
    public double[] Climbs { get; init; } = [];
}

/// <summary>What the sounds of one file have in common, unless one says otherwise.</summary>
internal sealed record SoundManner(double Level, double Room, double Bright);

/// <summary>What comes after a tune's last bar.</summary>
internal enum TuneEnd
{
    /// <summary>Its first bar again.</summary>
    Repeats,

    /// <summary>Another tune, at once.</summary>
    Leads,

    /// <summary>Nothing, so it rings on until it is gone.</summary>
    Rings,
}

/// <summary>A piece of music.</summary>
internal sealed class TuneRecipe
{
    /// <summary>Beats a minute.</summary>
    public required double Tempo { get; init; }
    public int Beats { get; init; } = 4;

    /// <summary>The part of a beat that its first half takes.</summary>
    public double Swing { get; init; } = 0.5;

    /// <summary>Semitones by which all of it is played higher than written.</summary>
    public int Key { get; init; }
    public double Level { get; init; } = -22;
    public TuneEnd End { get; init; }

    /// <summary>Seconds between two rounds, in which the place's own air is heard.</summary>
    public double Rest { get; init; }

    /// <summary>The sections in the order they are played.</summary>
    public required string Form { get; init; }
    public required Dictionary<string, TunePart> Parts { get; init; }

    /// <summary>For each section its "chords" and what each part plays, bar by bar; "like" takes what it lacks from another.</summary>
    public required Dictionary<string, Dictionary<string, string>> Sections { get; init; }
}

/// <summary>A player in a tune.</summary>
internal sealed class TunePart
{
    public required string With { get; init; }
    public double Loud { get; init; } = 1;
    public double Pan { get; init; }
    public double Room { get; init; } = 0.25;
    public int Octave { get; init; }
}

/// <summary>Reads what describes sounds: files in content/Recipes, or beside the activity that they belong to.</summary>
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

    /// <summary>What lies there with others.</summary>
    public const string Folder = "Recipes/";

    public static JsonElement Open(string content, string file)
    {
        var path = Path.Combine(content, file);
        return TreeReader.Parse(new AssetFile(file, path, File.ReadAllBytes(path)));
    }

    public static Dictionary<string, Instrument> Instruments(JsonElement json, string file)
        => json.EnumerateObject().ToDictionary(static pair => pair.Name, pair => Read<Instrument>(pair.Value, file, pair.Name));
}

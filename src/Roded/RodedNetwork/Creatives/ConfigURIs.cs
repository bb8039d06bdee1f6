using System;
using System.Collections;
using System.Linq;
using Engine.Numbers;
using Roded.Extensions;

namespace Roded.RodedNetwork.Creatives;

/// <summary>Several pictures or films for the same purpose, of which one is drawn, some more often than others.</summary>
public sealed class ConfigURIs
{
    private const int DefaultWeight = 100;

    public CreativeInfo[] Creatives { get; private init; }

    /// <summary>The one that was drawn last; null before that.</summary>
    public string WeightSelectedURI { get; private set; }

    /// <summary>Null if there is no list. Entries that are no tables are left out.</summary>
    public static ConfigURIs FromArrayList(ArrayList list) => list is null ? null : new ConfigURIs
    {
        Creatives = [.. list.OfType<Hashtable>().Select(static entry => new CreativeInfo { URI = entry.GetValue("URI", ""), Weight = entry.GetValue("Weight", DefaultWeight) })],
    };

    /// <param name="canShow">Draws only from those that it lets through, if there are any.</param>
    public void CalculateWeightedCreative(Predicate<string> canShow = null)
    {
        var possible = canShow is null ? Creatives : Array.FindAll(Creatives, creative => canShow(creative.URI));
        possible = possible.Length > 0 ? possible : Creatives;
        var index = GetRandomWeightedIndex(possible);
        WeightSelectedURI = index < 0 ? WeightSelectedURI : possible[index].URI;
    }

    private static int GetRandomWeightedIndex(CreativeInfo[] creatives)
    {
        var sum = creatives.Sum(static creative => creative.Weight);
        var drawn = SharedRandom.Value;
        var reached = 0f;
        return Array.FindIndex(creatives, creative => drawn <= (reached += creative.Weight / sum));
    }
}

public sealed class CreativeInfo
{
    /// <summary>Its name on the server.</summary>
    public string URI { get; set; }

    public float Weight { get; set; }
}

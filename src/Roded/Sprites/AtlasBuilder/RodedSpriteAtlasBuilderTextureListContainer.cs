/*
 * Holds an ordered list of pictures and passes simple changes straight on to it, so indices shift
 * after a removal and a bad index fails as it does in a List. Sorting by name is the one operation
 * with logic of its own: it splits both names into runs of digits and other characters, and
 * compares them with the numbers padded.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text.RegularExpressions;

namespace Roded.Sprites.AtlasBuilder;

/// <summary>The pictures of an atlas, or of a group of them.</summary>
[Serializable]
public sealed partial class RodedSpriteAtlasBuilderTextureListContainer
{
    private static readonly Regex s_regex = Runs();

    public List<RodedSpriteAtlasBuilderTextureInfo> TextureInfos = [];

    public int Count => TextureInfos.Count;

    public RodedSpriteAtlasBuilderTextureInfo this[int index]
    {
        get => TextureInfos[index];
        set => TextureInfos[index] = value;
    }

    /// <summary>
    /// Skips over null entries without failing; the paths must match exactly, including case.
    /// </summary>
    public bool Contains(string path) => TextureInfos.Exists(info => info?.TexturePath == path);

    public void Add(string path) => AddTextureInfo(new RodedSpriteAtlasBuilderTextureInfo(path));

    public void AddTextureInfo(RodedSpriteAtlasBuilderTextureInfo texture) => TextureInfos.Add(texture);

    public void Clear() => TextureInfos.Clear();

    public void RemoveRange(int index, int count) => TextureInfos.RemoveRange(index, count);

    public void RemoveAt(int index) => TextureInfos.RemoveAt(index);

    public int FindIndex(Predicate<RodedSpriteAtlasBuilderTextureInfo> match) => TextureInfos.FindIndex(match);

    /// <summary>Removes only the first picture that matches.</summary>
    public void Remove(Predicate<RodedSpriteAtlasBuilderTextureInfo> match)
    {
        if (FindIndex(match) is >= 0 and var index)
        {
            RemoveAt(index);
        }
    }

    public void SetOverlapForAll(bool overlap) => TextureInfos.ForEach(info => info.OverlapVertices = overlap);

    /// <summary>"Tile2" comes before "Tile10"; those without a name come first.</summary>
    public void SortByName() => TextureInfos.Sort(static (a, b) => string.IsNullOrEmpty(b?.Name) ? string.IsNullOrEmpty(a?.Name) ? 0 : 1
        : string.IsNullOrEmpty(a?.Name) ? -1
        : CompareNaturally(a.Name, b.Name));

    /// <summary>
    /// Both names must be non-empty, which SortByName ensures; without a run, Max would throw. For
    /// "Tile2" and "Tile10" the longest run is "Tile", so the width is 4 and "Tile0002" is compared
    /// with "Tile0010".
    /// </summary>
    private static int CompareNaturally(string a, string b)
    {
        var (ofA, ofB) = (s_regex.Matches(a), s_regex.Matches(b));
        var width = ofA.Concat(ofB).Max(static run => run.Length);
        // Digits too long for an int stay as they are. Leading zeros don't count: "Tile02" and
        // "Tile2" compare as equal.
        string Pad(MatchCollection runs) => string.Concat(runs.Select(run
            => int.TryParse(run.ValueSpan, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) ? number.ToString(CultureInfo.InvariantCulture).PadLeft(width, '0') : run.Value));
        return string.Compare(Pad(ofA), Pad(ofB), StringComparison.CurrentCulture);
    }

    [GeneratedRegex(@"\d+|\D+")]
    private static partial Regex Runs();
}

/*
 * Holds the list of pattern changes, one entry for each track piece, and fills it in one of two
 * ways. LoadFromJsonFile builds it from nested tables through Read and its small helpers, which
 * put defaults in place of missing values. SetAllOverrides builds it from the marks on existing
 * patterns instead.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Configurations.Filtering;
using Roded.Json;
using static ZARQ.PatternGeneration.DeterministicTileObject;

namespace ZARQ.PatternGeneration;

/// <summary>Adds and removes patterns of tracks without a new version of the game.</summary>
public sealed class TileObjectOverridesConfiguration : FilterableConfiguration
{
    public const string FILE_NAME = "TileObjectOverridesConfiguration";

    [Authored]
    private List<TrackPieceOverrideData> m_OverrideList = [];

    public override string Key => FILE_NAME;

    public List<TrackPieceOverrideData> Overrides => m_OverrideList;

    /// <summary>For editor tools: takes over the patterns that are marked as changes.</summary>
    public void SetAllOverrides(List<TracksPattern> trackPiecePatterns)
    {
        // Empties the list in place, so whoever holds Overrides sees the change. Loading puts a
        // new list there instead, and a reference taken earlier keeps the old entries.
        m_OverrideList.Clear();
        foreach (var track in trackPiecePatterns)
        {
            var changes = new TrackPieceOverrideData(track.m_Name);
            foreach (var difficulty in track.m_TracksPatterns)
            {
                foreach (var pattern in difficulty.m_DifficultyPattern)
                {
                    // A pattern with both marks counts as added only.
                    if (pattern.m_IsMarkedAsAddOverride)
                    {
                        changes.InsertAddedPatternOverride(new AddedPatternOverride(difficulty.m_Name, pattern.m_Name, pattern.m_Tiles));
                    }
                    else if (pattern.m_IsMarkedAsRemoveOverride)
                    {
                        changes.InsertRemovedPatternOverride(new PatternOverride(difficulty.m_Name, pattern.m_Name));
                    }
                }
            }
            // A track without marked patterns gets an entry too, with two empty lists.
            m_OverrideList.Add(changes);
        }
    }

    protected override void LoadFromJsonFile(JsonFile file)
    {
        // Without a file or this key the present list stays. If the key is there but holds no
        // list, the result is an empty one.
        if (Alive(file) && file.ContainsKey(nameof(m_OverrideList)))
        {
            m_OverrideList = [.. Tables(file.Values, nameof(m_OverrideList)).Select(Read)];
        }
    }

    private static TrackPieceOverrideData Read(Hashtable table)
    {
        // The keys in quotes are fixed text and do not follow a renamed field, unlike the nameof
        // key of the outer list.
        var changes = new TrackPieceOverrideData(table["m_TrackPieceName"] as string ?? "");
        // Goes straight into the list, past InsertRemovedPatternOverride, so entries that occur
        // twice in the file are both kept.
        changes.RemovedPatternOverrides.AddRange(Tables(table, "m_RemovedPatterns").Select(static one => new PatternOverride(DifficultyOf(one), NameOf(one))));
        changes.AddedPatternOverrides.AddRange(Tables(table, "m_AddedPatterns").Select(static one => new AddedPatternOverride(DifficultyOf(one), NameOf(one),
            [.. (one["m_Tiles"] as ArrayList ?? []).OfType<IConvertible>().Select(static tile => (eTileType)Number(tile))])));
        return changes;
    }

    // A missing or damaged entry counts as an empty list.
    private static IEnumerable<Hashtable> Tables(Hashtable table, string key) => (table[key] as ArrayList ?? []).OfType<Hashtable>();

    private static ePatternDifficulty DifficultyOf(Hashtable table) => table["m_PatternDifficulty"] is IConvertible number ? (ePatternDifficulty)Number(number) : ePatternDifficulty.NONE;

    private static string NameOf(Hashtable table) => table["m_PatternName"] as string ?? "";

    /// <summary>
    /// Text counts as 0 and is not parsed, so "3" gives 0. Fractions are rounded, with halves going
    /// to the even number: 2.5 gives 2. A number too large for an int throws. The casts to the
    /// enums do not check that a value is defined.
    /// </summary>
    private static int Number(IConvertible value) => value is string ? 0 : value.ToInt32(System.Globalization.CultureInfo.InvariantCulture);
}

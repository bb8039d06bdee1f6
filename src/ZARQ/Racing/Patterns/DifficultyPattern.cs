/*
 * Draws a random pattern among those not yet marked as used, and clears all marks once none is
 * left.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using static ZARQ.PatternGeneration.DeterministicTileObject;

namespace ZARQ.PatternGeneration;

/// <summary>All arrangements of one difficulty. Each has its turn before one comes again.</summary>
[Serializable]
public sealed class DifficultyPattern
{
    internal const string NoPattern = "No Pattern";

    [Authored]
    public ePatternDifficulty m_Name;

    [Authored]
    public List<TrackPiecePattern> m_DifficultyPattern = [];

    /// <returns>Null when there is none.</returns>
    public List<eTileType> GetRandomAvailablePattern(out string name)
    {
        name = NoPattern;
        if (m_DifficultyPattern.Count == 0)
        {
            return null;
        }
        var left = m_DifficultyPattern.FindAll(static one => !one.m_IsUsed);
        // A new round may open with the pattern that closed the last one: after A, B the next draw
        // can be B again.
        if (left.Count == 0)
        {
            ResetPatternUsed();
            left = m_DifficultyPattern;
        }
        var pattern = left[SharedRandom.Range(0, left.Count)];
        pattern.m_IsUsed = true;
        name = pattern.m_Name;
        // The pattern's own list, not a copy, so changes to it would last.
        return pattern.m_Tiles;
    }

    public void ResetPatternUsed() => m_DifficultyPattern.ForEach(static one => one.m_IsUsed = false);
}

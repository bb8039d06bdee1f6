/*
 * Keeps two independent lists for one track piece: putting a pattern into one does not take it out
 * of the other. Entries are matched by difficulty and name, as PatternOverride.Equals defines it.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.PatternGeneration;

/// <summary>The patterns that a configuration removes from one kind of track piece, and those that it adds.</summary>
[Serializable]
public sealed class TrackPieceOverrideData
{
    /// <summary>The same name as in <see cref="TracksPattern.m_Name"/>.</summary>
    [Authored]
    private string m_TrackPieceName = "";

    [Authored]
    private List<PatternOverride> m_RemovedPatterns = [];

    [Authored]
    private List<AddedPatternOverride> m_AddedPatterns = [];

    public TrackPieceOverrideData()
    {
    }

    public TrackPieceOverrideData(string name) => m_TrackPieceName = name;

    public string TrackPieceName => m_TrackPieceName;

    /// <summary>
    /// Hands out the list itself; the configuration fills it directly when it reads a file.
    /// </summary>
    public List<PatternOverride> RemovedPatternOverrides => m_RemovedPatterns;

    public List<AddedPatternOverride> AddedPatternOverrides => m_AddedPatterns;

    public void InsertAddedPatternOverride(AddedPatternOverride added)
    {
        // Removes the equal entry first, so a pattern with the same difficulty and name but new
        // tiles replaces the old one and moves to the end.
        m_AddedPatterns.Remove(added);
        m_AddedPatterns.Add(added);
    }

    public void InsertRemovedPatternOverride(PatternOverride removed)
    {
        m_RemovedPatterns.Remove(removed);
        m_RemovedPatterns.Add(removed);
    }

    /// <summary>
    /// Uses the pattern's own Equals, so a plain PatternOverride can be looked up among the added
    /// ones. The pattern must not be null.
    /// </summary>
    public bool HasAddedOverride(PatternOverride pattern) => m_AddedPatterns.Exists(pattern.Equals);

    public bool HasRemovalOverride(PatternOverride pattern) => m_RemovedPatterns.Contains(pattern);

    public void ClearAddedPatternOverride(AddedPatternOverride added) => m_AddedPatterns.Remove(added);

    public void ClearRemovedPatternOverride(PatternOverride removed) => m_RemovedPatterns.Remove(removed);

    public void ClearAllAddedPatterns() => m_AddedPatterns.Clear();
}

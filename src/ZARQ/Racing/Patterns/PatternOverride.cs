/*
 * Identifies an arrangement by its difficulty and name, so that lists of changes can find, replace
 * and remove entries by value. The derived class adds the tiles but inherits the comparison.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;
using static ZARQ.PatternGeneration.DeterministicTileObject;

namespace ZARQ.PatternGeneration;

/// <summary>Names one arrangement. Two that name the same are equal.</summary>
[Serializable]
public class PatternOverride : IEquatable<PatternOverride>
{
    [Authored]
    protected ePatternDifficulty m_PatternDifficulty = ePatternDifficulty.NONE;

    [Authored]
    protected string m_PatternName = "";

    public PatternOverride()
    {
    }

    public PatternOverride(ePatternDifficulty difficulty, string name) => (m_PatternDifficulty, m_PatternName) = (difficulty, name);

    public ePatternDifficulty PatternDifficulty => m_PatternDifficulty;

    public string PatternName => m_PatternName;

    /// <summary>
    /// The tiles of an AddedPatternOverride play no part: two with the same difficulty and name are
    /// equal even if their tiles differ. The comparison of names is exact, including case.
    /// </summary>
    public bool Equals(PatternOverride other) => other is not null && m_PatternDifficulty == other.m_PatternDifficulty && m_PatternName == other.m_PatternName;

    public override bool Equals(object other) => Equals(other as PatternOverride);

    /// <summary>
    /// Must use the same fields as Equals, or equal overrides could be missed in hashed
    /// collections.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(m_PatternDifficulty, m_PatternName);
}

/// <summary>An arrangement that comes with a configuration.</summary>
[Serializable]
public sealed class AddedPatternOverride : PatternOverride
{
    [Authored]
    private List<eTileType> m_Tiles = [];

    public AddedPatternOverride()
    {
    }

    /// <summary>
    /// Keeps the given list itself, so later changes to it show here too.
    /// </summary>
    public AddedPatternOverride(ePatternDifficulty difficulty, string name, List<eTileType> tiles) : base(difficulty, name) => m_Tiles = tiles;

    public List<eTileType> Tiles => m_Tiles;
}

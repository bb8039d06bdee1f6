using System;
using System.Collections.Generic;
using Engine;
using Engine.Objects;
using static ZARQ.PatternGeneration.DeterministicTileObject;

namespace ZARQ.PatternGeneration;

/// <summary>One arrangement of things in the lanes of a piece of track.</summary>
[Serializable]
public sealed class TrackPiecePattern
{
    [Authored]
    public string m_Name = "";

    /// <summary>Row by row from where one comes in, each from the left lane to the right.</summary>
    [Authored]
    public List<eTileType> m_Tiles = new(45);

    /// <summary>The same as one sees it from above, a letter for each lane: <c>["o.o", ".#."]</c>. One comes in at the bottom.</summary>
    [Authored]
    public List<string> m_Rows = [];

    /// <summary>For tools: it is taken out by a configuration, or comes with one.</summary>
    [Authored]
    public bool m_IsMarkedAsRemoveOverride;

    /// <inheritdoc cref="m_IsMarkedAsRemoveOverride"/>
    [Authored]
    public bool m_IsMarkedAsAddOverride;

    /// <summary>This piece has been laid already.</summary>
    [NotAuthored]
    public bool m_IsUsed;

    public TrackPiecePattern()
    {
    }

    public TrackPiecePattern(string name, List<eTileType> tiles) => (m_Name, m_Tiles) = (name, tiles);

    /// <summary>Translates the letters of the rows into tiles.</summary>
    internal void ReadRows(IReadOnlyDictionary<string, eTileType> letters)
    {
        if (m_Rows.Count == 0)
        {
            return;
        }
        m_Tiles.Clear();
        for (var row = m_Rows.Count - 1; row >= 0; row--)
        {
            foreach (var letter in m_Rows[row])
            {
                if (!letters.TryGetValue(letter.ToString(), out var tile) && letter != '.')
                {
                    EngineLog.Error($"Nothing in the lanes is called \"{letter}\" (pattern {m_Name}).");
                }
                m_Tiles.Add(tile);
            }
        }
    }
}

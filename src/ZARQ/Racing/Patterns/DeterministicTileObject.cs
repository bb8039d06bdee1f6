using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.PatternGeneration;

/// <summary>Everything that can lie in the lanes of a track, and how it is arranged.</summary>
public sealed class DeterministicTileObject : DataAsset
{
    /// <summary>The things that can lie in a lane. Configurations store the numbers.</summary>
    public enum eTileType
    {
        NONE = 0,
        BASE_TILE = 1,
        COIN = 2,
        ICE_CHUNK = 3,
        METAL_CHUNK = 4,
        HOLLOW_LOG_HORIZONTAL = 5,
        HOLLOW_LOG_VERTICAL = 6,
        FALLEN_TREE = 7,
        RAMP = 8,
        RAMP_TREATS = 10,
        BOOST_PAD = 9,
        COUNT = 10,
    }

    /// <summary>Lanes: left, middle, right.</summary>
    [Authored]
    private int m_GridWidth = 3;

    [Authored]
    private int m_GridHeight;

    /// <summary>The thing that each letter in the rows of a pattern stands for. A dot is an empty cell.</summary>
    [Authored]
    private Dictionary<string, eTileType> m_Letters = [];

    [Authored]
    private List<TracksPattern> m_PatternSetup = [];

    [Authored]
    private List<VisualKeys> m_Visuals = [];

    /// <summary>Only editor tools use this.</summary>
    [Authored]
    private TileObjectOverridesConfiguration m_Overrides;

    public int GridWidth => m_GridWidth;

    public int GridHeight => m_GridHeight;

    public List<TracksPattern> PatternSetup => m_PatternSetup;

    public List<VisualKeys> Visuals => m_Visuals;

    public TileObjectOverridesConfiguration Overrides => m_Overrides;

    /// <summary>One of the looks of a thing, by chance; null for a thing without any.</summary>
    public AssetReference GetVisualReference(eTileType tile)
        => m_Visuals.Find(visual => visual.m_Name == tile)?.TileVisuals is { Count: > 0 } looks ? looks[SharedRandom.Range(0, looks.Count)] : null;

    protected override void OnAssetEnabled()
    {
        base.OnAssetEnabled();
        foreach (var track in m_PatternSetup)
        {
            foreach (var difficulty in track.m_TracksPatterns)
            {
                difficulty.m_DifficultyPattern.ForEach(pattern => pattern.ReadRows(m_Letters));
            }
        }
    }
}

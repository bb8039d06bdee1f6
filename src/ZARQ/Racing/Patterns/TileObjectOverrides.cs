using System.Collections.Generic;
using Engine.Objects;
using Roded.Patterns.Singleton;

namespace ZARQ.PatternGeneration;

/// <summary>Holds the changes to the patterns of all tracks that come with the configuration.</summary>
public sealed class TileObjectOverrides : Singleton<TileObjectOverrides>
{
    private TileObjectOverridesConfiguration _configuration;

    public List<TrackPieceOverrideData> Overrides => _configuration.Overrides ?? [];

    protected override void Initialize()
    {
        base.Initialize();
        _configuration = DataAsset.Create<TileObjectOverridesConfiguration>();
        _configuration.Load();
    }
}

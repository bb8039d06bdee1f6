using System.Collections.Generic;
using Engine.Objects;
using Roded.Patterns.Singleton;

namespace ZARQ.PatternGeneration;

/// <summary>What the configuration changes in the lanes of all tracks.</summary>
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

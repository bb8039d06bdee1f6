using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Configurations.Filtering;
using Roded.Json;

namespace ZARQ.WorldMap;

/// <summary>Which places the map does not offer.</summary>
public sealed class WorldMapConfiguration : FilterableConfiguration
{
    public override string Key => nameof(WorldMapConfiguration);

    public WorldMapConfigData Data { get; private set; } = new([]);

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (Alive(file))
        {
            var names = (file.Values[nameof(WorldMapConfigData.DisabledLocations)] as ArrayList ?? []).OfType<string>();
            Data = new([.. names.Where(static name => Enum.IsDefined(typeof(Location), name)).Select(Enum.Parse<Location>)]);
        }
    }

    public sealed record WorldMapConfigData(List<Location> DisabledLocations);
}

using System;
using System.Collections.Generic;
using ZARQ.Worlds;

namespace Tiles;

/// <summary>What somebody has noted down about a map.</summary>
[Serializable]
public class TileProperties
{
    public List<TileProperty> properties;

    public Location GetLocation()
    {
        foreach (var property in properties ?? [])
        {
            if (property.name?.Contains("Location", StringComparison.Ordinal) == true && Enum.TryParse<Location>(property.value, out var location))
            {
                return location;
            }
        }
        return Location.None;
    }
}

/// <summary>One such note.</summary>
[Serializable]
public class TileProperty
{
    public string name;
    public string value;
}

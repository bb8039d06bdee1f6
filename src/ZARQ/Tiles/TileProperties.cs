/*
 * Reads the location from a map's custom properties; the first one that has Location in its name
 * and a value that parses wins.
 */
using System;
using System.Collections.Generic;
using ZARQ.Worlds;

namespace Tiles;

/// <summary>The custom properties of a map.</summary>
[Serializable]
public class TileProperties
{
    /// <summary>
    /// Null counts as empty.
    /// </summary>
    public List<TileProperty> properties;

    public Location GetLocation()
    {
        foreach (var property in properties ?? [])
        {
            // Case matters in name and value; numbers parse too. A value that fails is passed
            // over.
            if (property.name?.Contains("Location", StringComparison.Ordinal) == true && Enum.TryParse<Location>(property.value, out var location))
            {
                return location;
            }
        }
        return Location.None;
    }
}

/// <summary>One custom property.</summary>
[Serializable]
public class TileProperty
{
    public string name;
    public string value;
}

using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Worlds;

namespace ZARQ.WorldMap;

/// <summary>The looks of the cards of worlds and locations.</summary>
public sealed class LocationData : DataAsset
{
    [Authored]
    private List<LocationTrayData> _locationTrayDatas = [];

    /// <returns>Null when there is none.</returns>
    public LocationTrayData GetLocationTrayData(World world, Location location)
        => _locationTrayDatas.Find(data => data.WorldType == (string)world && data.Location == location);
}

[Serializable]
public class LocationTrayData
{
    /// <summary>The name of the world.</summary>
    public string WorldType = World.NONE;

    /// <summary>None for a whole world.</summary>
    public Location Location;

    public string BackgroundSpriteID = "";

    public Texture ColourRamp;

    /// <summary>The name of this entry in editor tools.</summary>
    public string m_Name => Location == Location.None ? WorldType : Location.ToString();
}

using System;
using System.Collections.Generic;
using Engine.Numbers;
using ZARQ.Worlds;

namespace ZARQ.WorldMap;

/// <summary>Where on the globe something lies, and how far round it one still looks at it.</summary>
[Serializable]
public class WorldMapScrollerData
{
    /// <summary>In degrees around the axis of the globe.</summary>
    public float Angle;

    /// <summary>How far it reaches below and above its angle.</summary>
    public Vector2 EdgeThreshold;

    /// <summary>Its lower edge belongs to it, its upper edge to the next.</summary>
    public bool Contains(float angle) => angle >= Angle - EdgeThreshold.X && angle < Angle + EdgeThreshold.Y;
}

[Serializable]
public class WorldMapLocationScrollData
{
    public Location Location;
    public WorldMapScrollerData RotationData = new();
}

[Serializable]
public class WorldMapWorldScrollData
{
    /// <summary>The name of the world.</summary>
    public string WorldType = World.NONE;

    public WorldMapScrollerData RotationData = new();

    /// <summary>Places of that world that lie elsewhere than the world itself. A single one stands for the whole world.</summary>
    public List<WorldMapLocationScrollData> OverrideLocationScrollData = [];
}

using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Minigames.DUVK;

/// <summary>All arrangements of things on the river, for each difficulty, written as one sees them from above.</summary>
public sealed class RiverLayouts : DataAsset
{
    /// <summary>The thing that each letter in the layouts stands for.</summary>
    public Dictionary<string, RiverThingKind> Things = [];

    public List<RiverLayout> Easy = [];
    public List<RiverLayout> Medium = [];
    public List<RiverLayout> Hard = [];
}

/// <summary>One arrangement of things on a stretch of river.</summary>
[Serializable]
public sealed class RiverLayout
{
    /// <summary>From the far end to the near one, a letter for each lane. A dot is water.</summary>
    public List<string> Rows = [];

    /// <summary>A guest who can appear in this layout.</summary>
    public SceneObject Cameo;
}

/// <summary>A kind of thing on the river.</summary>
[Serializable]
public sealed class RiverThingKind
{
    public SceneObject What;
    public eRiverThingRole Role;
}

public enum eRiverThingRole
{
    Treat,

    /// <summary>A treat for players who have missed many.</summary>
    PityTreat,

    Obstacle,
    Jump,
}

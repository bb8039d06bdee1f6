using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Minigames.DUVK;

/// <summary>All arrangements of things on the river, for each difficulty, written as one sees them from above.</summary>
public sealed class RiverLayouts : DataAsset
{
    /// <summary>What each letter stands for.</summary>
    public Dictionary<string, RiverThingKind> Things = [];

    public List<RiverLayout> Easy = [];
    public List<RiverLayout> Medium = [];
    public List<RiverLayout> Hard = [];
}

/// <summary>One arrangement.</summary>
[Serializable]
public sealed class RiverLayout
{
    /// <summary>From the far end to the near one, a letter for each lane. A dot is water.</summary>
    public List<string> Rows = [];

    /// <summary>Who may be on a visit here.</summary>
    public SceneObject Cameo;
}

/// <summary>Something that floats.</summary>
[Serializable]
public sealed class RiverThingKind
{
    public SceneObject What;
    public eRiverThingRole Role;
}

public enum eRiverThingRole
{
    Treat,

    /// <summary>Only for who has missed many.</summary>
    PityTreat,

    Obstacle,
    Jump,
}

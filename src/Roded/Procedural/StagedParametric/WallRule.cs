using System;
using Engine.Objects;

namespace Roded.Procedural.StagedParametric;

/// <summary>A look for walls between certain tiles. A type that isn't named may be any.</summary>
[Serializable]
public class WallRule
{
    [Authored]
    private string _ceilingType;

    [Authored]
    private string _floorType;

    [Authored]
    private string _prefabPath;

    public string CeilingType { get => _ceilingType; set => _ceilingType = value; }

    public string FloorType { get => _floorType; set => _floorType = value; }

    public string PrefabPath { get => _prefabPath; set => _prefabPath = value; }
}

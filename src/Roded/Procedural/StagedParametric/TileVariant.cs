using System;
using Engine.Objects;

namespace Roded.Procedural.StagedParametric;

/// <summary>Another look of a tile, which is drawn by its weight.</summary>
[Serializable]
public class TileVariant
{
    [Authored]
    private string _prefabPath;

    [Authored]
    private float _weight;

    public string PrefabPath { get => _prefabPath; set => _prefabPath = value; }

    public float Weight { get => _weight; set => _weight = value; }
}

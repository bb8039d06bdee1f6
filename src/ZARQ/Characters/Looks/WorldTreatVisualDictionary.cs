using System;
using Engine.Assets;
using Roded.Types;

namespace ZARQ.Characters;

/// <summary>How treats look in one world.</summary>
[Serializable]
public sealed class TreatVisualData
{
    public bool SetMaterialColour;
    public AssetReference RewardVisualReference;
    public AssetReference TreatVisualReference;
}

[Serializable]
public sealed class WorldTreatVisualPair : SerializableKeyValuePair<string, TreatVisualData>;

/// <summary>The treats of each world, by the world's name.</summary>
[Serializable]
public sealed class WorldTreatVisualDictionary : EditableSerializableDictionary<string, TreatVisualData, WorldTreatVisualPair>
{
    public override void AfterRead() => AddAll(static (key, _) => key + "_DUPLICATE");
}

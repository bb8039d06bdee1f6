using System;
using Roded.Types;

namespace ZARQ.Progression;

[Serializable]
public sealed class WorldTypeToItemProgressionPair : SerializableKeyValuePair<string, ItemProgression>;

/// <summary>The prizes of each world. A second entry for a world is kept under another name.</summary>
[Serializable]
public sealed class WorldItemProgressionDictionary : EditableSerializableDictionary<string, ItemProgression, WorldTypeToItemProgressionPair>
{
    public override void AfterRead() => AddAll(static (key, _) => key + "_DUPLICATE");
}

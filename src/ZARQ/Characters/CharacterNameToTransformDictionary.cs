using System;
using Engine.Objects;
using Roded.Types;

namespace ZARQ.Characters;

[Serializable]
public sealed class CharacterNameToTransformPair : SerializableKeyValuePair<CharacterName, Transform>;

/// <summary>A place for each pup. A second one for the same pup goes to the next in the list of pups.</summary>
[Serializable]
public sealed class CharacterNameToTransformDictionary : EditableSerializableDictionary<CharacterName, Transform, CharacterNameToTransformPair>
{
    public override void AfterRead() => AddAll(static (key, _) => key + 1);
}

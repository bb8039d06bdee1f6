using System;
using Roded.Types;

namespace ZARQ.Characters;

[Serializable]
public sealed class CharacterNameToStringPair : SerializableKeyValuePair<CharacterName, string>;

/// <summary>A text for each pup. A second one for the same pup goes to the next in the list of pups.</summary>
[Serializable]
public sealed class CharacterNameToStringDictionary : EditableSerializableDictionary<CharacterName, string, CharacterNameToStringPair>
{
    public override void AfterRead() => AddAll(static (key, _) => key + 1);
}

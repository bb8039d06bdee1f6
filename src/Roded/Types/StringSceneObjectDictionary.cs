using System;
using Engine.Objects;

namespace Roded.Types;

[Serializable]
public sealed class StringSceneObjectPair : SerializableKeyValuePair<string, SceneObject>;

/// <summary>Scene objects by name. Names that are empty or taken get their place in the list behind them.</summary>
[Serializable]
public sealed class StringSceneObjectDictionary : EditableSerializableDictionary<string, SceneObject, StringSceneObjectPair>
{
    public override void AfterRead() => AddAll(static (key, index) => key + index);
}

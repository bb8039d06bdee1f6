using System;
using Engine.Numbers;

namespace Roded.Types;

/// <summary>Colours by name. Names that are empty or taken get their place in the list behind them.</summary>
[Serializable]
public sealed class StringColorDictionary : EditableSerializableDictionary<string, Color, SerializableKeyValuePair<string, Color>>
{
    public override void AfterRead() => AddAll(static (key, index) => key + index);
}

using Engine.Assets;
using Roded.Types;

namespace ZARQ.NPC;

/// <summary>The template of each thing that may be missing.</summary>
public sealed class NPCGoalReferences : EditableSerializableDictionary<eNPCMissionGoalType, AssetReference, NPCGoalToAssetReference>
{
    /// <summary>Null when there is none.</summary>
    public AssetReference Get(eNPCMissionGoalType goalType) => TryGetValue(goalType, out var reference) ? reference : null;

    public override void AfterRead() => AddAll(static (goalType, _) => goalType + 1);
}

public sealed class NPCGoalToAssetReference : SerializableKeyValuePair<eNPCMissionGoalType, AssetReference>
{
}

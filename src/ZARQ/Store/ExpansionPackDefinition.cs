using Engine.Objects;

namespace ZARQ.Store;

/// <summary>The content packs in the order in which they came out.</summary>
public sealed class ExpansionPackDefinition : DataAsset
{
    [Authored]
    public string[] PacksInReleaseOrder { get; private set; } = [];
}

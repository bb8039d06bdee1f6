using Engine.Objects;

namespace Roded.Procedural.StagedParametric;

/// <summary>A world definition in a file of its own.</summary>
public abstract class WorldDefinitionAsset : DataAsset
{
    public virtual WorldDefinition Data => null;
}

/// <summary>The same for one kind of definition.</summary>
public abstract class WorldDefinitionAsset<T> : WorldDefinitionAsset where T : WorldDefinition, new()
{
    [Authored]
    private T _data = new();

    public override WorldDefinition Data => _data;
}

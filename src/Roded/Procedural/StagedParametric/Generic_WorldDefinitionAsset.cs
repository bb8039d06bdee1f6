namespace Roded.Procedural.StagedParametric;

/// <summary>A world of the usual tiles.</summary>
public sealed class Generic_WorldDefinitionAsset : WorldDefinitionAsset<Generic_WorldDefinition>;

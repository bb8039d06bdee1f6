using System;

namespace ZARQ.Store;

/// <summary>The kind of an item, to which the name of its field refers.</summary>
public enum PackDefinitionAffectedAttribute
{
    PackName = 0,
    VariableName = 1,
}

/// <summary>A text that names an item of a pack.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PackDefinitionItemAttribute(string packName, PackDefinitionAffectedAttribute affected) : Attribute
{
    public string PackName { get; } = packName;

    public PackDefinitionAffectedAttribute Affected { get; } = affected;
}

/// <summary>A text that names a pack.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PackDefinitionPackAttribute : Attribute;

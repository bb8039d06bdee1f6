using System;

namespace Roded.Attributes;

// Notes to an editor on how to show a field. The running game reads none of them.

/// <summary>A number whose bits are members of an enumeration.</summary>
public sealed class BitmaskAttribute(Type propertyType) : Attribute
{
    public Type PropertyType { get; } = propertyType;
}

public sealed class RodedHideInInspectorAttribute : Attribute;

/// <summary>A class that the editor sets up when it opens.</summary>
public sealed class RodedInitializeOnLoadAttribute : Attribute;

/// <summary>Shown or hidden by what another field says.</summary>
public abstract class ConditionalAttribute : Attribute
{
    protected ConditionalAttribute(string conditionalFieldName, bool isInverted)
    {
        ArgumentNullException.ThrowIfNull(conditionalFieldName);
        ConditionalFieldName = conditionalFieldName;
        IsInverted = isInverted;
    }

    public string ConditionalFieldName { get; }

    public bool IsInverted { get; }
}

public sealed class ConditionalHideAttribute(string conditionalFieldName) : ConditionalAttribute(conditionalFieldName, isInverted: true);

public sealed class ConditionalShowAttribute(string conditionalFieldName) : ConditionalAttribute(conditionalFieldName, isInverted: false);

public sealed class DisplayNameAttribute(string displayName) : Attribute
{
    public string DisplayName { get; } = displayName;
}

public sealed class NonNegativeAttribute : Attribute;

public sealed class ReadOnlyAttribute : Attribute;

using System;

namespace Roded.Videos.Assets.Attributes;

/// <summary>For editors: the field only matters while another one has one of these values.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ConditionalHideAttribute(string conditionalSourceField = "", params int[] validIntValues) : Attribute
{
    public string ConditionalSourceField => conditionalSourceField;

    public int[] ValidIntValues => validIntValues;

    /// <summary>Whether the field is hidden instead of greyed out.</summary>
    public bool HideInInspector { get; init; }

    public bool Inverse { get; init; }
}

using System;

namespace Roded.Types;

/// <summary>Tells an editor whose members to offer for a field that holds the text of one.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TypeSafeEnumAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;
}

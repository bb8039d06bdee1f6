using System;
using System.Collections.Generic;
using System.Reflection;
using Engine.Objects;

namespace Roded.Collections;

/// <summary>Orders fields by their names, those that are missing first.</summary>
public sealed class FieldInfoNameComparer(StringComparison comparison) : IComparer<FieldInfo>
{
    private readonly StringComparison _comparison = comparison;

    public int Compare(FieldInfo x, FieldInfo y) => MissingFirst.Compare(x, y) ?? string.Compare(x.Name, y.Name, _comparison);
}

/// <summary>Orders scene objects by their names, those that are missing first.</summary>
public sealed class ObjectNameComparer(StringComparison comparison) : IComparer<SceneObject>
{
    private readonly StringComparison _comparison = comparison;

    public int Compare(SceneObject x, SceneObject y) => MissingFirst.Compare(x, y) ?? string.Compare(x.Name, y.Name, _comparison);
}

internal static class MissingFirst
{
    /// <summary>Null when both are there and differ, so that more must be asked.</summary>
    public static int? Compare(object x, object y)
    {
        var (hasX, hasY) = (Alive(x), Alive(y));
        return ReferenceEquals(x, y) || (!hasX && !hasY) ? 0 : !hasX ? -1 : !hasY ? 1 : null;
    }
}

using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Collections;

/// <summary>Tells engine objects apart by their ids, whether they are alive or not.</summary>
public sealed class InstanceIDEqualityComparer<T> : IEqualityComparer<T> where T : EngineObject
{
    public bool Equals(T a, T b) => a.InstanceId == b.InstanceId;

    public int GetHashCode(T obj) => obj.InstanceId;
}

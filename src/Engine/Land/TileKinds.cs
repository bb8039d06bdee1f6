using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Land;

/// <summary>All that tiles can be. One list serves all maps, wherever they come from.</summary>
public sealed class TileKinds : DataAsset
{
    public List<TileKind> Kinds = [];

    /// <param name="name">As a map has it: a letter, or one of its names.</param>
    public TileKind? Find(string? name)
        => string.IsNullOrEmpty(name) ? null : Kinds.Find(kind => kind.Letter == name || IsCalled(kind.Name, name) || IsCalled(kind.AlsoCalled, name));

    private static bool IsCalled(string? name, string wanted) => string.Equals(name, wanted, StringComparison.OrdinalIgnoreCase);
}

using System.Collections.Generic;
using System.Linq;

namespace ZARQ.Store;

/// <summary>An item in a pack of content, such as a pup.</summary>
public sealed record PackItem(string Name)
{
    public override string ToString() => $"[PackItem Name={Name}]";
}

/// <summary>Content that is released together: a pup, or a world with its characters.</summary>
public sealed class Pack(string name, IEnumerable<string> items, bool isDisabled)
{
    public string Name { get; } = name;

    public bool IsDisabled { get; } = isDisabled;

    public IReadOnlyList<PackItem> Items { get; } = [.. items.Select(static item => new PackItem(item))];

    /// <summary>Null when the pack doesn't have it.</summary>
    public PackItem GetItem(string itemName) => Items.LastOrDefault(item => item.Name == itemName);

    public bool Contains(string itemName) => GetItem(itemName) is not null;

    public override string ToString() => $"[Pack Name={Name}]";
}

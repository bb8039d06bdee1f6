using System.Collections.Generic;

namespace ZARQ.Store;

/// <summary>Something that a pack of content brings, such as a pup.</summary>
public sealed record PackItem(string name);

/// <summary>Content that is loaded together.</summary>
public sealed record Pack(string name, List<PackItem> items);

/// <summary>Which packs of content there are. Everything is on the device yet.</summary>
public static class PackDefinition
{
    public static Pack GetPack(string packName) => null;

    public static Pack GetPackForItem(string itemName) => null;
}

using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Objects;
using Roded.Debugging;
using Roded.Patterns.Singleton;

namespace ZARQ.Store;

/// <summary>Lists all packs of content and their items.</summary>
public sealed class PackDefinition : Singleton<PackDefinition>
{
    public PackDefinitionConfiguration Configuration { get; private set; }

    public IEnumerable<Pack> Packs => Configuration.Packs.Values;

    /// <summary>Null, and a line in the log, for one that nobody knows.</summary>
    public Pack GetPack(string packName)
    {
        if (Configuration.Packs.TryGetValue(packName, out var pack))
        {
            return pack;
        }
        LogNewEntry(packName + "  **PACK**");
        return null;
    }

    public bool Contains(string packName) => GetPack(packName) is not null;

    public bool ContainsItem(string itemName) => Configuration.ItemToPackNameMap.ContainsKey(itemName);

    /// <summary>In the order in which they stand there. An item can have the name of its pack.</summary>
    public IReadOnlyList<Pack> GetPacksForItem(string itemName)
    {
        var packs = Configuration.ItemToPackNameMap.GetValueOrDefault(itemName, []).Select(GetPack).OfType<Pack>().ToArray();
        if (packs.Length > 0)
        {
            return packs;
        }
        LogNewEntry(itemName);
        return GetPack(itemName) is { } pack ? [pack] : [];
    }

    public Pack GetPackForItem(string itemName) => GetPacksForItem(itemName).FirstOrDefault();

    protected override void Initialize()
    {
        Configuration = DataAsset.Create<PackDefinitionConfiguration>();
        Configuration.Load();
    }

    private static void LogNewEntry(string entry) => Devorni.LogWarning(nameof(PackDefinition), $"{entry} is not part of PackDefinition and may need to be added!");

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => Existing?.Clear();
}

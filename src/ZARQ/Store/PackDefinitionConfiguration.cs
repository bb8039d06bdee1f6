/*
 * Turns the JSON table of packs into two lookups: from a pack's name to the pack, and from an
 * item's name to the names of the packs that list it. PackDefinition answers its questions from
 * both, so they have to be filled together. Each load clears them first, so nothing of an earlier
 * load remains.
 */
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Configurations;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Json;

namespace ZARQ.Store;

/// <summary>The configuration file with all packs and their items.</summary>
public sealed class PackDefinitionConfiguration : DynamicConfiguration
{
    public override string Key => "PackDefinition";

    public Dictionary<string, Pack> Packs { get; } = [];

    /// <summary>The packs that have an item, by their names.</summary>
    public Dictionary<string, List<string>> ItemToPackNameMap { get; } = [];

    protected override void LoadFromJsonFile(JsonFile file)
    {
        Packs.Clear();
        ItemToPackNameMap.Clear();
        var disabled = file.Values.GetValue<ArrayList>("DISABLED_PACKS", null) ?? [];
        // A pack whose value isn't a list is still added, just without items.
        foreach (var (name, items) in (file.Values.GetValue<Hashtable>("PACKS", null) ?? []).Cast<DictionaryEntry>().Select(static entry => ((string)entry.Key, entry.Value as ArrayList ?? [])))
        {
            if (!Packs.TryAdd(name, new Pack(name, items.OfType<string>().Where(static item => item.Length > 0), disabled.Contains(name))))
            {
                Devorni.Log(nameof(PackDefinition), $"The pack '{name}' already exists.");
                continue;
            }
            foreach (var item in items.Cast<object>().Where(static item => item is not null).Select(static item => item.ToString()))
            {
                if (!ItemToPackNameMap.TryGetValue(item, out var packs))
                {
                    // An item in two packs keeps both names, in the order the table yields them;
                    // PackDefinition.GetPackForItem takes the first.
                    ItemToPackNameMap[item] = packs = [];
                }
                packs.Add(name);
            }
        }
    }
}

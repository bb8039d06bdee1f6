/*
 * Answers whether an item is switched off, using two lists of names read from one JSON
 * configuration. The singleton creates and loads that configuration in Initialize, and IsInactive
 * then looks only at the inactive list. A name that stands in neither list therefore counts as not
 * inactive.
 */
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Objects;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;
using Roded.Patterns.Singleton;

namespace ZARQ.Store;

/// <summary>Items that are switched on or off from outside.</summary>
public sealed class ActiveItemManager : Singleton<ActiveItemManager>
{
    private ActiveItemManagerConfiguration _configuration;

    public bool IsInactive(string itemName) => _configuration.InactiveItems.Contains(itemName);

    protected override void Initialize()
    {
        _configuration = DataAsset.Create<ActiveItemManagerConfiguration>();
        _configuration.Load();
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => Existing?.Clear();
}

public sealed class ActiveItemManagerConfiguration : FilterableConfiguration
{
    public override string Key => "ActiveItems";

    public IReadOnlyList<string> ActiveItems { get; private set; } = [];

    public IReadOnlyList<string> InactiveItems { get; private set; } = [];

    protected override void LoadFromJsonFile(JsonFile file) => (ActiveItems, InactiveItems) = (Read(file, "ACTIVE"), Read(file, "INACTIVE"));

    /// <summary>
    /// A missing key gives an empty array, and entries that aren't strings are dropped, so a list
    /// of "A" and 3 becomes just "A".
    /// </summary>
    private static string[] Read(JsonFile file, string key) => [.. (file.Values.GetValue<ArrayList>(key, null) ?? []).OfType<string>()];
}

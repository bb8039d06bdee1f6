/*
 * Lets filters replace root values of a configuration's document before they are loaded.
 * ProcessFilters sorts the blocks under "Filters" by priority and hands each one, with the
 * configuration, to the filter it names. SetOverrides gathers replacements in _overrides, and
 * ApplyOverrides lays them over the document's values and calls LoadFromJsonFile. Preprocess takes
 * these steps for the document it is given; ReloadOverrides repeats them for the current one when
 * FilterStatusHandler reports a change.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Configurations.Filtering;

/// <summary>
/// A configuration whose document may hold "Filters": other values for some players. The filter with the highest
/// priority has the last word.
/// </summary>
public abstract class FilterableConfiguration : DynamicConfiguration
{
    private const string Tag = nameof(FilterableConfiguration);

    // Made only for a document that names them: some listen from then on.
    private static readonly Dictionary<string, Func<object>> s_filters = new()
    {
        [typeof(DateTimeFilter).FullName] = static () => new DateTimeFilter(),
        [typeof(InternalDeviceFilter).FullName] = static () => new InternalDeviceFilter(),
        [typeof(OSVersionFilter).FullName] = static () => new OSVersionFilter(),
        [typeof(RegionFilter).FullName] = static () => new RegionFilter(),
        [typeof(SaveManagerFilter).FullName] = static () => new SaveManagerFilter(),
    };

    /// <summary>
    /// Replacements by root key. Emptied before each run of the filters, or values from a filter
    /// that no longer matches would be applied again.
    /// </summary>
    private readonly Hashtable _overrides = [];

    public void SetOverrides(Hashtable overrides)
    {
        foreach (DictionaryEntry entry in overrides ?? [])
        {
            // The last call wins. If filters with priorities 1 and 5 both set a key, the one with
            // 5 runs later and its value stays.
            _overrides[entry.Key] = entry.Value;
        }
    }

    /// <summary>Looks at the filters again. Values that an earlier one replaced stay until the next document.</summary>
    public virtual void ReloadOverrides()
    {
        _overrides.Clear();
        // A part that makes no sense replaces nothing.
        Guard.Run(() =>
        {
            ProcessFilters(Configuration, this);
            ApplyOverrides(Configuration, _overrides);
        }, this);
    }

    public virtual void ApplyOverrides(JsonFile file, Hashtable overrides)
    {
        if (!Alive(file) || overrides is null)
        {
            return;
        }
        var before = file.Values;
        // The copy leaves the old table as it was, for the way back below. It is shallow: nested
        // tables are shared, and an override replaces a root value as a whole instead of merging
        // into it.
        file.Values = (Hashtable)before.Clone();
        foreach (DictionaryEntry entry in overrides)
        {
            file.Values[entry.Key] = entry.Value;
        }
        try
        {
            // This can throw, for example when Sense.Within meets a number out of its range. If it
            // succeeds, the file keeps the changed values.
            LoadFromJsonFile(file);
        }
        catch
        {
            // A failed load may have set some fields already, so the old values are loaded once
            // more before the exception goes on to the caller.
            file.Values = before;
            LoadFromJsonFile(file);
            throw;
        }
    }

    public static void ProcessFilters(JsonFile file, FilterableConfiguration configuration)
    {
        if (GetRootObject<Hashtable>(file, "Filters") is not { } filters)
        {
            return;
        }
        // Sorted upwards, so the highest priority is processed last and can overwrite the others.
        var order = new SortedList<int, string>();
        foreach (DictionaryEntry entry in filters)
        {
            if (entry.Key is not string { Length: > 0 } name || entry.Value is null)
            {
                continue;
            }
            if (entry.Value is Hashtable block)
            {
                // A block without a priority counts as 0.
                Place(order, block.GetValue("Priority", 0), name);
            }
            else
            {
                // Anything but a table, such as a bare list, is the old format. It has no room for
                // a priority and is placed at 0.
                PrioritizeOldFilterFormat(order, file.FileKey, name);
            }
        }
        foreach (var name in order.Values)
        {
            Process(file, configuration, name, filters[name]);
        }
    }

    public static void PrioritizeOldFilterFormat(SortedList<int, string> order, string fileKey, string name)
    {
        Devorni.LogWarning(Tag, $"Old format of filter detected for JSON: {fileKey}. This may still work but filter priorities or content could be wrong when dealing with multiple filters.");
        Place(order, 0, name);
    }

    /// <summary>Null, and a line in the log, when there is no such type or it is none of these.</summary>
    public static T CreateInstance<T>(string typeName, string nameSpace) where T : class
    {
        if (string.IsNullOrEmpty(typeName))
        {
            return null;
        }
        // "RegionFilter" in the namespace of IFilter becomes
        // "Roded.Configurations.Filtering.RegionFilter", the form of the keys in s_filters. A new
        // filter must be added there before a document can name it.
        var fullName = $"{nameSpace}.{typeName}";
        if (s_filters.TryGetValue(fullName, out var make) && make() is T instance)
        {
            return instance;
        }
        Devorni.LogException(Tag, $"Invalid filter type: \"{fullName}\".");
        return null;
    }

    /// <summary>
    /// Null also when the key is missing or its value has another type.
    /// </summary>
    public static T GetRootObject<T>(JsonFile file, string key) where T : class => Alive(file) ? file.Values[key] as T : null;

    protected override void OnAssetEnabled()
    {
        base.OnAssetEnabled();
        FilterStatusHandler.RegisterCallback(ReloadOverrides);
    }

    protected override void OnAssetDisabled()
    {
        // Without this the static list would keep the configuration in memory and go on calling it
        // while disabled.
        FilterStatusHandler.DeregisterCallback(ReloadOverrides);
        base.OnAssetDisabled();
    }

    /// <summary>
    /// Unlike in ReloadOverrides no Guard stands around these steps, so an exception reaches the
    /// caller.
    /// </summary>
    protected override void Preprocess(JsonFile file)
    {
        _overrides.Clear();
        ProcessFilters(file, this);
        ApplyOverrides(file, _overrides);
    }

    // Of two that want the same place, one goes a step down.
    private static void Place(SortedList<int, string> order, int priority, string name)
    {
        // The list takes one name for each number. With 5 and 4 taken, another 5 ends at 3. A
        // Hashtable promises no order, so equal priorities don't settle which filter runs last.
        while (order.ContainsKey(priority))
        {
            priority--;
        }
        order[priority] = name;
    }

    private static void Process(JsonFile file, FilterableConfiguration configuration, string name, object block)
    {
        var filter = CreateInstance<IFilter>(name, typeof(IFilter).Namespace);
        // The new format keeps its data as a list under "Content"; in the old one the block itself
        // is the data.
        var data = block is Hashtable table ? table["Content"] as ArrayList : block;
        if (data is null)
        {
            Devorni.LogError(Tag, $"Incorrect format of filter 'Content' detected within JSON: {file.FileKey}. Filter overrides will not be applied.");
        }
        else if (filter is null)
        {
            Devorni.LogError(Tag, $"The Filter Type '{name}' could not be found. This filter was requested by the json file '{file.FileKey}'. You might have a spelling mistake in the filter name or an out of date module.");
        }
        else
        {
            filter.Process(configuration, data);
        }
    }
}

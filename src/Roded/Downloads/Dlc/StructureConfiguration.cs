using System.Collections;
using System.Linq;
using Roded.Json;

namespace Roded.Downloads.Dlc;

/// <summary>The names of content, from the large to the small: "world.maps.zone".</summary>
public sealed class StructureConfiguration : BaseConfiguration
{
    public override string Key => "DLCStructure";

    protected override void LoadFromJsonFile(JsonFile file)
    {
        ConfigurationContent.Clear();
        foreach (var entry in file.Values.Cast<DictionaryEntry>())
        {
            if (entry.Value is Hashtable inner)
            {
                Add((string)entry.Key, inner);
            }
        }
    }

    private void Add(string prefix, Hashtable table)
    {
        foreach (var entry in table.Cast<DictionaryEntry>())
        {
            var key = $"{prefix}.{entry.Key}";
            if (entry.Value is Hashtable inner)
            {
                Add(key, inner);
            }
            else if (entry.Value is string value)
            {
                ConfigurationContent.Add(key, value);
            }
        }
    }
}

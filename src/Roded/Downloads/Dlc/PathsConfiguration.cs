using System.Collections;
using System.Linq;
using Roded.Json;

namespace Roded.Downloads.Dlc;

/// <summary>The paths of all content, by name.</summary>
public sealed class PathsConfiguration : BaseConfiguration
{
    public override string Key => "DLCPaths";

    protected override void LoadFromJsonFile(JsonFile file)
    {
        ConfigurationContent.Clear();
        foreach (var entry in file.Values.Cast<DictionaryEntry>())
        {
            if (entry.Value is string { Length: > 0 } path)
            {
                ConfigurationContent[(string)entry.Key] = path;
            }
        }
    }
}

using System.Collections;
using Engine.Objects;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Configurations;

/// <summary>Reads nothing ahead: values are taken from the document when somebody asks.</summary>
public sealed class ConfigurationManagerConfiguration : FilterableConfiguration
{
    private JsonFile _own;

    public override string Key => "Configurations";

    // A copy that was never loaded gets its document from a text.
    [AliveOrNull]
    private JsonFile Document => IfAlive(Configuration) ?? IfAlive(_own);

    public T GetValue<T>(string key, T defaultValue) => Document is { } file ? file.Values.GetValue(key, defaultValue) : defaultValue;

    public string ToJsonString() => Document?.ToJson(sortKeysAlphabetically: false);

    public void FromJsonString(string json)
    {
        if (string.IsNullOrEmpty(json))
        {
            return;
        }
        var file = Document ?? (_own = Create<JsonFile>());
        file.Values = json.HashtableFromJson() ?? new Hashtable();
    }

    protected override void LoadFromJsonFile(JsonFile file)
    {
    }
}

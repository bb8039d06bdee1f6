using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Roded.Json;

/// <summary>Checks and reshapes strict JSON, as servers speak it. Configurations are read by <see cref="RodedJson"/>.</summary>
public static class JsonUtility
{
    public static string Format(string json, bool prettyPrint)
        => json is null ? null : Parse(json).ToString(prettyPrint ? Formatting.Indented : Formatting.None);

    /// <summary>Mistakes are written to the log.</summary>
    public static bool IsValid(string json)
    {
        try
        {
            Parse(SanitizeDataServerJson(json));
            return true;
        }
        catch (JsonException exception)
        {
            EngineLog.Error(exception.Message);
            return false;
        }
    }

    /// <summary>Every value without insides by its path: "a.b[0]".</summary>
    public static Dictionary<string, JToken> FlattenJson(string json)
        => ((JObject)Parse(json)).Descendants().Where(static token => !token.HasValues).Aggregate(new Dictionary<string, JToken>(), Accumulate);

    public static string Serialize(object obj)
    {
        var text = new StringWriter();
        using (var writer = new JsonTextWriter(text) { Formatting = Formatting.Indented, Indentation = 4 })
        {
            JsonSerializer.CreateDefault().Serialize(writer, obj);
        }
        return text.ToString();
    }

    private static JToken Parse(string json)
    {
        // Texts that look like dates stay the texts they are.
        using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
        var value = JToken.ReadFrom(reader);
        while (reader.Read())
        {
            // Only comments may follow the document; the reader throws at anything else.
        }
        return value;
    }

    // The data server ends its texts with a zero, and what follows is left over from an older one.
    private static string SanitizeDataServerJson(string input)
        => input?.IndexOf('\0') is { } end and >= 0 ? input[..end] : input;

    private static Dictionary<string, JToken> Accumulate(Dictionary<string, JToken> items, JToken jToken)
    {
        items[jToken.Path] = jToken;
        return items;
    }
}

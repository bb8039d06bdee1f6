using System.IO;
using Newtonsoft.Json;

namespace Roded.KELDA.Utilities;

/// <summary>Writes plain records as text that people read as well.</summary>
public static class JSONUtility
{
    public static string Serialize(object value, Formatting formatting = Formatting.Indented)
    {
        using var text = new StringWriter { NewLine = "\n" };
        using (var writer = new JsonTextWriter(text) { Formatting = formatting, Indentation = 4 })
        {
            JsonSerializer.CreateDefault().Serialize(writer, value);
        }
        return text.ToString();
    }

    public static T Deserialize<T>(string text) => JsonConvert.DeserializeObject<T>(text);
}

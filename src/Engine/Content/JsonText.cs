using System;
using System.Buffers;
using System.Text.Json;

namespace Engine.Content;

/// <summary>Content that other content was made into, as if a file said it.</summary>
internal static class JsonText
{
    /// <summary>How deep content may go.</summary>
    public const int MaxDepth = 128;

    public static JsonElement Write(Action<Utf8JsonWriter> write)
    {
        var text = new ArrayBufferWriter<byte>(1024);
        using (var writer = new Utf8JsonWriter(text, new JsonWriterOptions { SkipValidation = true }))
        {
            write(writer);
        }
        var reader = new Utf8JsonReader(text.WrittenSpan, new JsonReaderOptions { MaxDepth = MaxDepth });
        return JsonElement.ParseValue(ref reader);
    }
}

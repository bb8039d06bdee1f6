using System;
using System.Buffers;
using System.Text.Json;

namespace Engine.Content;

/// <summary>Reads what a file must say, and writes content that other content was made into, as if a file said it.</summary>
internal static class JsonText
{
    /// <summary>How deep content may go.</summary>
    public const int MaxDepth = 128;

    // Thousands of pieces are written for one place; nobody keeps the room for them.
    [ThreadStatic]
    private static ArrayBufferWriter<byte>? s_room;

    /// <summary>A value that can't be left out.</summary>
    public static JsonElement Needed(this JsonElement json, string name)
        => json.TryGetProperty(name, out var value) ? value : throw new FormatException($"\"{name}\" is missing");

    public static JsonElement Write(Action<Utf8JsonWriter> write)
    {
        // Calls can be nested, so the buffer is taken out while it is in use.
        var text = s_room ?? new ArrayBufferWriter<byte>(1024);
        s_room = null;
        using (var writer = new Utf8JsonWriter(text, new JsonWriterOptions { SkipValidation = true }))
        {
            write(writer);
        }
        var reader = new Utf8JsonReader(text.WrittenSpan, new JsonReaderOptions { MaxDepth = MaxDepth });
        var piece = JsonElement.ParseValue(ref reader);
        text.ResetWrittenCount();
        s_room = text;
        return piece;
    }
}

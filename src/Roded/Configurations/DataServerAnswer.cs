using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json;
using Roded.Debugging;

namespace Roded.Configurations;

/// <summary>The configuration server's answer: documents by their keys, and the country in which it believes the player to be.</summary>
internal sealed class DataServerAnswer
{
    public string CountryCode { get; private init; } = "";

    public string RegionCode { get; private init; } = "";

    public IReadOnlyList<string> Keys { get; private init; } = [];

    /// <summary>The signed document of each key, or a text that says that ours is as good.</summary>
    public IReadOnlyDictionary<string, string> Texts { get; private init; } = new Dictionary<string, string>();

    /// <summary>Why a key has no document.</summary>
    public IReadOnlyDictionary<string, string> Errors { get; private init; } = new Dictionary<string, string>();

    /// <summary>Null for a text that is no such answer. May be called on any thread.</summary>
    public static DataServerAnswer Read(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            var root = document.RootElement;
            if (root.ValueKind != JsonValueKind.Object)
            {
                return null;
            }
            var place = Member(root, "IPLocationInfo", JsonValueKind.Object);
            var keys = Member(Member(root, "query", JsonValueKind.Object), "s", JsonValueKind.Array) is { } list
                ? list.EnumerateArray().Where(static key => key.ValueKind == JsonValueKind.String).Select(static key => key.GetString()).ToArray()
                : [];
            return new DataServerAnswer
            {
                CountryCode = place is null ? Text(root, "ClientCountryCode") : Text(place, "country_iso_code"),
                RegionCode = Text(place, "subdivision_1_name"),
                Keys = keys,
                Texts = keys.Distinct().Where(key => Member(root, key, JsonValueKind.String) is not null).ToDictionary(static key => key, key => Text(root, key)),
                Errors = keys.Distinct().Where(key => Member(root, key, JsonValueKind.Object) is not null)
                    .ToDictionary(static key => key, key => Text(Member(root, key, JsonValueKind.Object), "error")),
            };
        }
        // The latter for texts with half a letter in them.
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            Devorni.LogError(nameof(DataServerClient), $"Exception encountered whilst parsing DataServerClient Parsing\nException: {exception}");
            return null;
        }
    }

    private static JsonElement? Member(JsonElement? from, string name, JsonValueKind kind)
        => from is { } table && table.TryGetProperty(name, out var value) && value.ValueKind == kind ? value : null;

    private static string Text(JsonElement? from, string name) => Member(from, name, JsonValueKind.String)?.GetString() ?? "";
}

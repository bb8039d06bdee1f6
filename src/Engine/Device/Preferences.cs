using System;
using System.Collections.Generic;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Threading.Tasks;

namespace Engine.Device;

/// <summary>
/// Small values by key that outlive the game: numbers and texts. Reading with another type gives the fallback.
/// They are written at the end of the game, when it loses the focus, and with all other <see cref="Saves"/>.
/// </summary>
public static class Preferences
{
    private const string File = "preferences.json";

    // The same once more, for the case that the first one is damaged.
    private const string Copy = "preferences.copy.json";

    // The last version of the file, in case the current one is damaged.
    private const string Before = File + UserFiles.BeforeEnding;

    // Where the sum over the file stands: on the outermost level.
    private static readonly byte[] s_checkMark = "\n  \"Check\": \""u8.ToArray();

    private static Dictionary<string, object>? s_values;
    private static bool s_isChanged;
    private static Task<bool>? s_writing;

    // The file exists, but couldn't be read. It isn't written then, as its data would be lost.
    private static bool s_isUnread;

    private static Dictionary<string, object> Values => s_values ??= ReadAny();

    public static int GetInt(string key, int fallback = 0) => Get(key, fallback);
    public static float GetFloat(string key, float fallback = 0) => Get(key, fallback);
    public static string GetText(string key, string fallback = "") => Get(key, fallback);

    public static void SetInt(string key, int value) => Set(key, value);
    public static void SetFloat(string key, float value) => Set(key, value);
    public static void SetText(string key, string value) => Set(key, value ?? "");

    public static bool Has(string key) => Values.ContainsKey(key);

    public static void Delete(string key)
    {
        if (Values.Remove(key))
        {
            MarkChanged();
        }
    }

    public static void DeleteAll(Predicate<string>? isKept = null)
    {
        foreach (var key in Values.Keys)
        {
            // Removing entries during the loop is allowed for this dictionary.
            if (isKept?.Invoke(key) != true)
            {
                Delete(key);
            }
        }
    }

    /// <summary>Writes them now, if there is anything new. False when that failed; the old ones are whole then.</summary>
    public static bool Save()
    {
        SaveLater();
        UserFiles.Finish();
        HearOfWriting();
        return !s_isChanged;
    }

    /// <summary>Writes them while the game goes on, if there is anything new.</summary>
    public static void SaveLater()
    {
        HearOfWriting();
        if (!s_isChanged)
        {
            return;
        }
        if (ReadMissed())
        {
            var values = new Dictionary<string, object>(Values);
            s_writing = UserFiles.WriteLater(() => Encode(values), [File, Copy], Before);
            s_isChanged = false;
        }
        else
        {
            Saves.MarkChanged();
        }
    }

    private static byte[] Encode(Dictionary<string, object> values)
    {
        // A number keeps its kind by where it stands.
        var numbers = new SortedDictionary<string, int>();
        var fractions = new SortedDictionary<string, float>();
        var texts = new SortedDictionary<string, string>();
        foreach (var (key, value) in values)
        {
            switch (value)
            {
                case int number:
                    numbers[key] = number;
                    break;
                case float fraction:
                    fractions[key] = fraction;
                    break;
                default:
                    texts[key] = (string)value;
                    break;
            }
        }
        return Checksum.Seal(JsonSerializer.SerializeToUtf8Bytes(new StoredPreferences(numbers, fractions, texts, Checksum.Blank), PreferencesJson.Default.StoredPreferences), s_checkMark);
    }

    internal static void Update() => HearOfWriting();

    internal static void Reset()
    {
        s_values = null;
        s_isChanged = false;
        s_writing = null;
        s_isUnread = false;
    }

    private static void HearOfWriting()
    {
        if (s_writing is { IsCompleted: true } writing)
        {
            s_writing = null;
            if (!writing.IsCompletedSuccessfully || !writing.Result)
            {
                MarkChanged();
            }
        }
    }

    private static Dictionary<string, object> ReadAny()
    {
        // A file whose sum is wrong is still better than none.
        var values = Read(File, isChecked: true) ?? ReadOther(Copy, isChecked: true) ?? Read(File, isChecked: false) ?? ReadOther(Copy, isChecked: false);
        s_isUnread = values is null && (UserFiles.IsHeld(File) || UserFiles.IsHeld(Copy));
        if (values is null && !s_isUnread)
        {
            values = ReadOther(Before, isChecked: true);
        }
        return values ?? [];
    }

    // Settings that were saved while the file couldn't be read began from nothing, so the values in the file win.
    private static bool ReadMissed()
    {
        if (s_isUnread)
        {
            foreach (var (key, value) in ReadAny())
            {
                Values[key] = value;
            }
        }
        return !s_isUnread;
    }

    private static Dictionary<string, object>? Read(string file, bool isChecked)
    {
        if (UserFiles.Read(file) is not { } bytes)
        {
            return null;
        }
        try
        {
            if (JsonSerializer.Deserialize(bytes, PreferencesJson.Default.StoredPreferences) is { Numbers: not null, Fractions: not null, Texts: not null } stored
                && (!isChecked || Checksum.IsWhole(bytes, s_checkMark) != false))
            {
                var values = new Dictionary<string, object>();
                foreach (var (key, value) in stored.Numbers)
                {
                    values[key] = value;
                }
                foreach (var (key, value) in stored.Fractions)
                {
                    values[key] = value;
                }
                foreach (var (key, value) in stored.Texts)
                {
                    values[key] = value ?? "";
                }
                return values;
            }
        }
        catch (JsonException)
        {
            // The warning below reports it.
        }
        if (isChecked)
        {
            EngineLog.Warning($"{file} is damaged.");
        }
        return null;
    }

    private static Dictionary<string, object>? ReadOther(string file, bool isChecked)
    {
        var values = Read(file, isChecked);
        if (values is not null)
        {
            // The next save makes the broken file whole again.
            MarkChanged();
        }
        return values;
    }

    private static T Get<T>(string key, T fallback) => Values.TryGetValue(key, out var value) && value is T found ? found : fallback;

    private static void Set(string key, object value)
    {
        if (!Values.TryGetValue(key, out var old) || !old.Equals(value))
        {
            Values[key] = value;
            MarkChanged();
        }
    }

    private static void MarkChanged()
    {
        s_isChanged = true;
        Saves.MarkChanged();
    }
}

/// <summary>The file of preferences.</summary>
internal sealed record StoredPreferences(SortedDictionary<string, int> Numbers, SortedDictionary<string, float> Fractions, SortedDictionary<string, string> Texts, string? Check);

// The code that reads and writes this is made by the compiler; otherwise a start would wait for it.
[JsonSourceGenerationOptions(WriteIndented = true, NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals)]
[JsonSerializable(typeof(StoredPreferences))]
internal sealed partial class PreferencesJson : JsonSerializerContext;

using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Text;
using System.Text.RegularExpressions;
using Engine.Assets;
using Engine.Objects;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Roded.Debugging;
using Roded.Projects;

namespace Roded.Json;

/// <summary>
/// A JSON document of a configuration, from content, from a file or from a server's answer. The getters read its top level; deeper levels
/// are tables and lists.
/// </summary>
public sealed class JsonFile : DataAsset
{
    public const string HashKey = ":hash";
    public const string ResourcesFilePath = "Configs/";

    private const string Tag = nameof(JsonFile);
    private const string Platform = "_GooglePlay";

    private static readonly Regex s_arrayListEntryRegex = new(@"ArrayList[\[](\d+)[\]]");
    private static readonly Regex s_arrayListSuffixRegex = new(@"[\[](\d+)[\]]");

    [NotAuthored]
    public string LastJsonDataBeforeParse;

    [NotAuthored]
    public string LastJsonDataAfterParse;

    private string _dataFilePath = "";
    private string _fileKey = "";
    private Hashtable _values;

    public Hashtable Values
    {
        get => _values ??= [];
        set => _values = value;
    }

    /// <summary>The file's name up to its first "_".</summary>
    public string FileKey
    {
        get => _fileKey;
        set => _fileKey = value;
    }

    /// <summary>Where the configuration lies, this platform's own before the general one; null when there is neither.</summary>
    public static string DefaultPathWithKey(string key, bool appendPlatform)
    {
        var identifier = UniqueProjectIdentifier.GlobalIdentifier;
        var suffix = identifier.Length > 0 ? $"{Platform}_{identifier}" : Platform;
        var path = ResourcesFilePath + key;
        if (appendPlatform && CheckResourcesFileExists(path + suffix))
        {
            return path + suffix;
        }
        if (!CheckResourcesFileExists(path))
        {
            return null;
        }
        if (appendPlatform)
        {
            Devorni.Log(Tag, $"Could not find file for {key} at default path for {suffix}. Using default. (iOS).");
        }
        return path;
    }

    public static bool CheckResourcesFileExists(string path) => Resources.Load<TextAsset>(path) is not null;

    /// <summary>Reads a resource below "Configs/", or else a file. If there is neither, the document stays as it was.</summary>
    public void Initialize(string filePath)
    {
        if (string.IsNullOrEmpty(filePath))
        {
            return;
        }
        _dataFilePath = filePath;
        _fileKey = Path.GetFileNameWithoutExtension(filePath).Split('_')[0];
        if (filePath.StartsWith(ResourcesFilePath, StringComparison.Ordinal))
        {
            ParseDataFromResources();
        }
        else
        {
            ParseDataFromFile();
        }
    }

    public void ParseFromString(string jsonString)
    {
        if (!string.IsNullOrEmpty(jsonString))
        {
            ParseData(jsonString);
        }
    }

    // A member of another kind than the getter's is an error, not the default.

    public string GetStringValue(string key, string defaultValue) => (string)GetObjectValue(key, defaultValue);

    public int GetIntValue(string key, int defaultValue) => (int)GetDoubleValue(key, defaultValue);

    public float GetFloatValue(string key, float defaultValue) => (float)GetDoubleValue(key, defaultValue);

    public double GetDoubleValue(string key, double defaultValue) => GetValue(key, defaultValue);

    public bool GetBoolValue(string key, bool defaultValue) => GetValue(key, defaultValue);

    public object GetObjectValue(string key, object defaultValue) => ContainsKey(key) ? _values[key] : defaultValue;

    public List<string> GetAllKeys() => _values is null ? [] : [.. _values.Keys.Cast<string>()];

    public bool ContainsKey(string key) => _values?.ContainsKey(key) ?? false;

    /// <summary>The members of a table in the order of the document, which tables themselves don't keep. Members that were added later come last.</summary>
    public IEnumerable<KeyValuePair<string, object>> InOrder(string key)
    {
        if (Values[key] is not Hashtable table)
        {
            return [];
        }
        List<string> order = [];
        try
        {
            order = [.. ((JObject.Parse(LastJsonDataAfterParse ?? "{}")[key] as JObject)?.Properties() ?? []).Select(static member => member.Name)];
        }
        catch (JsonException)
        {
            // We read more than is JSON; then names stand in for the order.
        }
        return table.Keys.Cast<string>().OrderBy(name => order.IndexOf(name) is >= 0 and var place ? place : int.MaxValue).ThenBy(static name => name, StringComparer.Ordinal)
            .Select(name => KeyValuePair.Create(name, table[name])).ToArray();
    }

    /// <summary>Empty when nothing was read.</summary>
    public string ToJson(bool sortKeysAlphabetically) => _values is null ? "" : Write(humanReadable: false, sortKeysAlphabetically) ?? "";

    /// <summary>The configuration server's name for this content.</summary>
    public string GetHash() => GetStringValue(HashKey, "");

    /// <summary>
    /// Replaces a member that exists, found by a path such as "a.b" or "list[0]". If the path leads to a list, it goes on in every table of
    /// that list. The new value is converted to the type of the old one; a list takes a text with commas.
    /// </summary>
    public static void SetNestedValue(string keyPath, Hashtable dictionary, object value)
    {
        if (!string.IsNullOrEmpty(keyPath))
        {
            SetNestedValue(keyPath.Split('.'), dictionary, value);
        }
    }

    // A text that looks like a character reference must be the same after it was read again.
    internal string Write(bool humanReadable, bool sortKeysAlphabetically = false)
        => RodedJson.JSONEncode(Values, humanReadable, sortKeysAlphabetically)?.Replace("&#", @"&\u0023", StringComparison.Ordinal);

    protected override void OnAssetDestroyed()
    {
        _values?.Clear();
        _values = null;
    }

    private T GetValue<T>(string key, T defaultValue) where T : struct
        => GetObjectValue(key, defaultValue) is T value ? value : throw new InvalidCastException($"\"{key}\" holds no {typeof(T).Name}.");

    private static void SetNestedValue(ReadOnlySpan<string> keys, Hashtable dictionary, object value)
    {
        if (keys.IsEmpty || dictionary is null || Target.Find(keys[0], dictionary) is not { } target)
        {
            return;
        }
        var rest = keys[1..];
        if (rest.IsEmpty)
        {
            target.Replace(value);
        }
        else if (target.Value is Hashtable table)
        {
            SetNestedValue(rest, table, value);
        }
        else if (target.Value is ArrayList list)
        {
            foreach (var item in list)
            {
                SetNestedValue(rest, item as Hashtable, value);
            }
        }
    }

    private void ParseDataFromResources()
    {
        if (Resources.Load<TextAsset>(_dataFilePath) is { } asset)
        {
            ParseData(asset.Text);
        }
        else
        {
            Devorni.Log(Tag, "Could not Load json Data File From Resources: " + _dataFilePath);
        }
    }

    private void ParseDataFromFile()
    {
        if (File.Exists(_dataFilePath))
        {
            ParseData(File.ReadAllText(_dataFilePath));
        }
        else
        {
            Devorni.Log(Tag, "Could not Load json Data File: " + _dataFilePath);
        }
    }

    private void ParseData(string json)
    {
        LastJsonDataBeforeParse = json;
        LastJsonDataAfterParse = DecodeChars(json);
        _values = LastJsonDataAfterParse.HashtableFromJson();
    }

    // Before anything else is read: a quote that was written as a reference ends its text.
    private static string DecodeChars(string source)
        => DecodeHtmlChars(DecodeHtmlChars(source, hexadecimal: false), hexadecimal: true);

    private static string DecodeHtmlChars(string source, bool hexadecimal)
    {
        var marker = hexadecimal ? "&#x" : "&#";
        if (!source.Contains(marker, StringComparison.Ordinal))
        {
            return source;
        }
        var pieces = source.Split(marker);
        var text = new StringBuilder(pieces[0], source.Length);
        foreach (var piece in pieces.Skip(1))
        {
            var end = piece.IndexOf(';');
            if (end > 0 && int.TryParse(piece.AsSpan(0, end), hexadecimal ? NumberStyles.HexNumber : NumberStyles.Integer, CultureInfo.InvariantCulture, out var code))
            {
                text.Append((char)code).Append(piece, end + 1, piece.Length - end - 1);
            }
            else
            {
                text.Append(marker).Append(piece);
            }
        }
        return text.ToString();
    }

    /// <summary>A member of a table, or an element of a list that is one.</summary>
    private sealed record Target(Hashtable Table, string Name, ArrayList List, int Index)
    {
        public object Value => List is null ? Table[Name] : List[Index];

        public static Target Find(string key, Hashtable table)
        {
            if (table.ContainsKey(key))
            {
                return new Target(table, key, null, 0);
            }
            var suffix = s_arrayListSuffixRegex.Match(key);
            return suffix.Success && int.TryParse(suffix.Groups[1].ValueSpan, out var index)
                && table[key.Remove(suffix.Index, suffix.Length)] is ArrayList list && index < list.Count
                ? new Target(null, null, list, index)
                : null;
        }

        public void Replace(object value)
        {
            switch (Value)
            {
                case ArrayList:
                    // This text stands for a list in the editor, and is no new value.
                    if (value is string text && !s_arrayListEntryRegex.IsMatch(text))
                    {
                        Set(new ArrayList(text.Split(',')));
                    }
                    break;
                case string or ValueType:
                    SetConverted(value, Value.GetType());
                    break;
                default:
                    Devorni.LogWarning(Tag, $"Type \"{Value?.GetType().Name}\" is unsupported. Supported types: ArrayList, String, ValueType.");
                    break;
            }
        }

        private void SetConverted(object value, Type type)
        {
            try
            {
                Set(Convert.ChangeType(value, type, CultureInfo.CurrentCulture));
            }
            catch (Exception exception) when (List is null && exception is InvalidCastException or FormatException or OverflowException)
            {
                Devorni.LogWarning(Tag, $"Unable to convert \"{value}\" to \"{type.Name}\". {exception.Message}");
            }
        }

        private void Set(object value)
        {
            if (List is null)
            {
                Table[Name] = value;
            }
            else
            {
                List[Index] = value;
            }
        }
    }
}

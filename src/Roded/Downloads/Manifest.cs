using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Json;
using Roded.Networking;

namespace Roded.Downloads;

/// <summary>A list of files by their paths below the content folder, which it lies in itself.</summary>
public abstract class Manifest<T> : IEnumerable<string> where T : ManifestData, new()
{
    protected SortedDictionary<string, T> ManifestInternal { get; } = new(StringComparer.Ordinal);

    public abstract string LocalFileName { get; }

    public int Count => ManifestInternal.Count;

    /// <summary>Those that are meant for this system.</summary>
    public IEnumerable<string> Keys => this.Where(ManifestManager.IsFileForCurrentPlatform);

    protected string FilePath => $"{AssetDownloaderConfiguration.ContentDirectory}/{LocalFileName}";

    /// <summary>Null for a path that isn't listed.</summary>
    public T this[string path] { get => ManifestInternal.GetValueOrDefault(path); protected set => ManifestInternal[path] = value; }

    public bool Contains(string path) => ManifestInternal.ContainsKey(path);

    public string GetHash(string path) => this[path]?.Hash ?? "";

    /// <summary>What is listed now; it may change meanwhile.</summary>
    public IEnumerator<string> GetEnumerator() => ManifestInternal.Keys.ToList().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>What is no list reads as an empty one, and no name leads out of the folder or takes a list's place.</summary>
    public void ParseJSON(string json)
    {
        ManifestInternal.Clear();
        foreach (DictionaryEntry file in json.HashtableFromJson())
        {
            if (file.Value is not Hashtable said)
            {
                continue;
            }
            var path = (string)file.Key;
            if (!DownloadFolder.IsGoodName(path) || path is ServerManifest.Filename or LocalManifest.Filename)
            {
                Devorni.LogWarning(GetType().Name, $"\"{path}\" is no name for a file.");
                continue;
            }
            var data = new T();
            data.ParseHashtable(said);
            ManifestInternal[path] = data;
        }
    }

    public string ToJson() => RodedJson.JSONEncode(new Hashtable(ManifestInternal.ToDictionary(static file => file.Key, static file => file.Value.ToHashtable())), humanReadable: true, sortKeysAlphabetically: true);

    public void Load() => ParseJSON(UserFiles.ReadText(FilePath) ?? "{}");
}

/// <summary>One file: its MD5, and when it was made.</summary>
public class ManifestData
{
    public string Hash { get; set; } = "";

    public string Date { get; set; } = "";

    /// <summary>One value a line, for developers.</summary>
    public override string ToString() => $"[ManifestData\n{string.Join('\n', ToHashtable().Cast<DictionaryEntry>().Select(static pair => $"  {pair.Key} = {pair.Value}"))}]";

    internal virtual void ParseHashtable(Hashtable said) => (Hash, Date) = (said["hash"]?.ToString() ?? "", said["date"]?.ToString() ?? "");

    internal virtual Hashtable ToHashtable()
    {
        var said = new Hashtable();
        foreach (var (name, value) in new[] { ("hash", Hash), ("date", Date) }.Where(static pair => pair.Item2.Length > 0))
        {
            said[name] = value;
        }
        return said;
    }
}

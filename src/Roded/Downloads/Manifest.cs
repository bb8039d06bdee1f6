using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.CompilerServices;
using Engine.Device;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Json;
using Roded.Networking;

namespace Roded.Downloads;

/// <summary>A list of files by their paths below the content folder, which it lies in itself.</summary>
public abstract class Manifest
{
    public abstract string LocalFileName { get; }

    protected string FilePath => $"{AssetDownloaderConfiguration.ContentDirectory}/{LocalFileName}";

    public static T Create<T>() where T : Manifest, new() => new();

    /// <summary>As it was written last; empty when it never was.</summary>
    public static T CreateOrLoad<T>() where T : Manifest, new()
    {
        var manifest = Create<T>();
        manifest.ParseJSON(UserFiles.ReadText(manifest.FilePath) ?? "{}");
        return manifest;
    }

    public static T FromJSON<T>(string json) where T : Manifest, new()
    {
        var manifest = Create<T>();
        manifest.ParseJSON(json);
        return manifest;
    }

    /// <summary>Reads a list; anything else gives an empty one. Names that lead out of the folder, or that are those of the lists, are left out.</summary>
    public abstract void ParseJSON(string json);
}

/// <inheritdoc/>
public abstract class Manifest<T> : Manifest, IEnumerable<string> where T : ManifestData, new()
{
    protected SortedDictionary<string, T> ManifestInternal { get; } = new(StringComparer.Ordinal);

    public int Count => ManifestInternal.Count;

    /// <summary>The files for this system.</summary>
    public IEnumerable<string> Keys => this.Where(ManifestManager.IsFileForCurrentPlatform);

    /// <summary>Null for a path that isn't listed.</summary>
    public T this[string path] { get => ManifestInternal.GetValueOrDefault(path); protected set => ManifestInternal[path] = value; }

    public bool Contains(string path) => ManifestInternal.ContainsKey(path);

    public string GetHash(string path) => this[path]?.Hash ?? "";

    /// <summary>Uses a copy, as the list may change meanwhile.</summary>
    public IEnumerator<string> GetEnumerator() => ManifestInternal.Keys.ToList().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public sealed override void ParseJSON(string json)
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
}

/// <summary>The MD5 hash and the date of a file.</summary>
public class ManifestData
{
    public string Hash { get; set; } = "";

    public string Date { get; set; } = "";

    /// <summary>Whether both stand for the same version of a file.</summary>
    public static bool operator ==(ManifestData one, ManifestData other) => one?.Hash == other?.Hash && one is null == other is null;

    public static bool operator !=(ManifestData one, ManifestData other) => !(one == other);

    // An entry changes while it lies in a list.
    public override bool Equals(object obj) => ReferenceEquals(this, obj);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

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

using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.Serialization;
using System.Text;
using Newtonsoft.Json;
using Roded.Json;

namespace Roded.Downloads.Dlc;

/// <summary>Which bundles there are: by pack, and within it by content.</summary>
[Serializable, DataContract]
public sealed class DLCManifestData
{
    /// <summary>The version and build of the game for which the list was made; null in the list of what is on this device.</summary>
    [DataMember]
    public string Build { get; set; }

    /// <summary>When it was made, by the world's clock and so that later ones sort behind: an older list never takes a newer one's place.</summary>
    [DataMember]
    public string Published { get; set; }

    [DataMember]
    public Dictionary<string, Dictionary<string, DLCManifestContentData>> DLCPacks { get; set; } = [];

    /// <summary>Throws a <see cref="JsonException"/> if the bytes aren't a complete list.</summary>
    internal static DLCManifestData Read(byte[] bytes)
    {
        var data = PackJson.Read<DLCManifestData>(bytes);
        return data.DLCPacks?.Values.All(static contents => contents?.Values.All(static content => content?.Bundles.All(static bundle => bundle?.Name is not null) ?? false) ?? false) == true
            ? data
            : throw new JsonSerializationException("The list of packs has holes.");
    }

    internal static DLCManifestData Read(JsonFile file) => Read(Encoding.UTF8.GetBytes(file.ToJson(sortKeysAlphabetically: false)));

    /// <summary>Empty for a pack that isn't in the list.</summary>
    public IEnumerable<DLCManifestFileData> BundlesOf(string pack) => DLCPacks.GetValueOrDefault(pack)?.Values.SelectMany(static content => content.Bundles) ?? [];

    /// <summary>Null when it isn't listed.</summary>
    public DLCManifestContentData GetContentData(string pack, string content)
        => DLCPacks.TryGetValue(pack, out var contents) ? contents.GetValueOrDefault(content) : null;

    /// <summary>The data of a content, which are made if they are missing.</summary>
    /// <param name="data">Replaces the data.</param>
    public DLCManifestContentData CreateContentData(string pack, string content, DLCManifestContentData data = null)
    {
        if (!DLCPacks.TryGetValue(pack, out var contents))
        {
            DLCPacks[pack] = contents = [];
        }
        return data is null && contents.TryGetValue(content, out var known) ? known : contents[content] = data ?? new DLCManifestContentData();
    }

    public void AddFileData(string pack, string content, DLCManifestFileData file) => CreateContentData(pack, content).AddBundle(file);

    public void RemovePack(string pack)
    {
        if (DLCPacks.Remove(pack))
        {
            DebugLogger.Log("DLCManifestData: Removing DLC pack " + pack);
        }
    }

    /// <summary>A pack goes with its last content.</summary>
    public void RemoveContent(string pack, string content)
    {
        if (!DLCPacks.TryGetValue(pack, out var contents) || !contents.Remove(content))
        {
            return;
        }
        DebugLogger.Log($"DLCManifestData: Removing content {content} from DLC pack {pack}");
        if (contents.Count == 0)
        {
            RemovePack(pack);
        }
    }

    /// <summary>A content goes with its last bundle.</summary>
    public void RemoveBundle(string pack, string content, string bundle)
    {
        if (GetContentData(pack, content) is { } data)
        {
            DebugLogger.Log($"DLCManifestData: Removing bundle {bundle} from content {content} from DLC pack {pack}");
            data.RemoveBundle(bundle);
            if (data.Bundles.Count == 0)
            {
                RemoveContent(pack, content);
            }
        }
    }

    /// <summary>Whether anything has changed.</summary>
    public bool UpdateHash(string pack, string content, string bundle, string hash)
    {
        var data = CreateContentData(pack, content);
        if (data.GetFileData(bundle) is not { } file)
        {
            data.AddBundle(new DLCManifestFileData(bundle, hash));
            return true;
        }
        var isNew = file.Hash != hash;
        file.Hash = hash;
        return isNew;
    }

    /// <summary>The contents of a pack that the other list has, and that are missing or different here.</summary>
    public Dictionary<string, DLCManifestContentData> GetOutOfDateOrMissingContent(DLCManifestData generated, string pack)
        => Select(generated.DLCPacks.GetValueOrDefault(pack), (content, file) => IsFileDataDifferent(GetContentData(pack, content)?.GetFileData(file.Name), file));

    /// <summary>The contents that are here in another version than in the other list.</summary>
    public Dictionary<string, Dictionary<string, DLCManifestContentData>> GetOutOfDatePacks(DLCManifestData generated)
        => Select((pack, content, file) => generated.GetContentData(pack, content)?.GetFileData(file.Name) is { } wanted && IsFileDataDifferent(wanted, file));

    /// <summary>The contents that only the other list has.</summary>
    public Dictionary<string, Dictionary<string, DLCManifestContentData>> GetMissingPacks(DLCManifestData other)
        => other.Select((pack, content, file) => GetContentData(pack, content)?.GetFileData(file.Name) is null);

    public static bool IsFileDataDifferent(DLCManifestFileData a, DLCManifestFileData b) => a?.Hash != b?.Hash || a is null != b is null;

    private Dictionary<string, Dictionary<string, DLCManifestContentData>> Select(Func<string, string, DLCManifestFileData, bool> isMeant)
        => DLCPacks.Select(pack => (pack.Key, Contents: Select(pack.Value, (content, file) => isMeant(pack.Key, content, file))))
            .Where(static pack => pack.Contents.Count > 0).ToDictionary(static pack => pack.Key, static pack => pack.Contents);

    private static Dictionary<string, DLCManifestContentData> Select(Dictionary<string, DLCManifestContentData> contents, Func<string, DLCManifestFileData, bool> isMeant)
        => (contents ?? []).Select(content => (content.Key, Files: content.Value.Bundles.Where(file => isMeant(content.Key, file)).ToArray()))
            .Where(static content => content.Files.Length > 0)
            .ToDictionary(static content => content.Key, static content => new DLCManifestContentData { AssetBundles = [.. content.Files.Select(static file => file.Clone())] });
}

using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.Serialization;

namespace Roded.Downloads.Dlc;

/// <summary>The bundles of one content, the newest first.</summary>
[Serializable, DataContract]
public sealed class DLCManifestContentData
{
    [DataMember]
    public DLCManifestFileData[] AssetBundles { get; set; }

    public IReadOnlyList<DLCManifestFileData> Bundles => AssetBundles ?? [];

    public void AddBundle(DLCManifestFileData file) => AssetBundles = [file, .. Bundles];

    public void RemoveBundle(string name) => AssetBundles = [.. Bundles.Where(file => file != GetFileData(name))];

    /// <summary>Null when there is none of that name.</summary>
    public DLCManifestFileData GetFileData(string name) => Array.Find(AssetBundles ?? [], file => file.Name == name);

    /// <summary>One bundle a line, for developers.</summary>
    public override string ToString() => string.Join('\n', Bundles);

    public DLCManifestContentData Clone() => new() { AssetBundles = Bundles.Count == 0 ? null : [.. Bundles.Select(static file => file.Clone())] };
}

/// <summary>A bundle: a file that holds many others.</summary>
[Serializable, DataContract]
public sealed class DLCManifestFileData
{
    public DLCManifestFileData()
    {
    }

    public DLCManifestFileData(string name, string hash, string lastAccess = null) => (Name, Hash, LastAccess) = (name, hash, lastAccess);

    /// <summary>What the file is called.</summary>
    [DataMember]
    public string Name { get; set; }

    /// <summary>MD5 in 32 small hexadecimal digits: tells versions apart.</summary>
    [DataMember]
    public string Hash { get; set; }

    /// <summary>The hash that the downloaded file must have.</summary>
    [DataMember]
    public string Sha256 { get; set; }

    /// <summary>In bytes.</summary>
    [DataMember]
    public long? Size { get; set; }

    /// <summary>The paths of the files in the bundle, without endings.</summary>
    [DataMember]
    public string[] Holds { get; set; }

    /// <summary>The time of its last use, for bundles on this device.</summary>
    [DataMember]
    public string LastAccess { get; set; }

    public override string ToString() => $"Bundle: '{Name}' hash: '{Hash}' last access date: '{LastAccess}'";

    public DLCManifestFileData Clone() => (DLCManifestFileData)MemberwiseClone();
}

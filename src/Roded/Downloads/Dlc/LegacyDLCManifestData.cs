/*
 * Turns a list of packs in the old format into a DLCManifestData. LocalDLCManifest.Load reads its
 * file in this format first and calls UpdateFormat only if IsLegacyFormat says yes; otherwise it
 * reads the same bytes again in the current format. The properties mirror the old JSON by name, so
 * renaming one would stop it from being read.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.Serialization;

namespace Roded.Downloads.Dlc;

/// <summary>The list of packs on this device in the format of older versions, with one bundle for assets and one for scenes in each content.</summary>
[Serializable, DataContract]
public sealed class LegacyDLCManifestData
{
    [DataMember]
    public Dictionary<string, Dictionary<string, LegacyDLCManifestContentData>> DLCPacks { get; set; } = [];

    /// <summary>The first content tells.</summary>
    public bool IsLegacyFormat()
        => DLCPacks?.Values.FirstOrDefault(static contents => contents?.Count > 0)?.Values.First() is { AssetBundle: not null } or { SceneBundle: not null };

    /// <summary>
    /// DLCPacks must not be null here, which a true IsLegacyFormat guarantees.
    /// </summary>
    public DLCManifestData UpdateFormat()
    {
        var data = new DLCManifestData();
        foreach (var (pack, contents) in DLCPacks)
        {
            foreach (var (content, old) in contents ?? [])
            {
                var known = data.CreateContentData(pack, content);
                // The old format has no bundle names, so they are made from the content: "forest"
                // gives forest_assets_all.bundle and forest_scenes_all.bundle. The hash is taken
                // over, LastAccess isn't.
                if (old?.AssetBundle is { } assets)
                {
                    known.AddBundle(new DLCManifestFileData($"{content}_assets_all.bundle", assets.Hash));
                }
                if (old?.SceneBundle is { } scenes)
                {
                    known.AddBundle(new DLCManifestFileData($"{content}_scenes_all.bundle", scenes.Hash));
                }
            }
        }
        return data;
    }
}

[Serializable, DataContract]
public sealed class LegacyDLCManifestContentData
{
    [DataMember]
    public LegacyDLCManifestFileData AssetBundle { get; set; }

    [DataMember]
    public LegacyDLCManifestFileData SceneBundle { get; set; }
}

[Serializable, DataContract]
public sealed class LegacyDLCManifestFileData
{
    [DataMember]
    public string Hash { get; set; }

    [DataMember]
    public string LastAccess { get; set; }
}

using System.Collections.Generic;
using Roded.Configurations.Filtering;
using Roded.Json;

namespace Roded.Downloads.Dlc;

/// <summary>The bundles that the game brings itself.</summary>
public sealed class RequiredDLCManifest : FilterableConfiguration
{
    public override string Key => "RequiredDLCManifest";

    /// <summary>Null before there is any.</summary>
    public DLCManifestData Data { get; private set; }

    /// <summary>Null for a pack that isn't listed.</summary>
    public Dictionary<string, DLCManifestContentData> GetContentDatas(string pack) => Data?.DLCPacks.GetValueOrDefault(pack);

    protected override void LoadFromJsonFile(JsonFile file) => Data = DLCManifestData.Read(file);
}

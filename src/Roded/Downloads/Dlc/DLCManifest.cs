using System;
using System.Collections.Generic;
using System.Security.Cryptography;
using Roded.Configurations.Filtering;
using Roded.Json;

namespace Roded.Downloads.Dlc;

/// <summary>The bundles that this build of the game wants, with their hashes.</summary>
public sealed class DLCManifest : FilterableConfiguration
{
    public override string Key => "DLCManifest";

    /// <summary>Null before there is any.</summary>
    public DLCManifestData Data { get; private set; }

    public static string GenerateHash(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    public static string GenerateHash(string filePath) => CryptographyHelper.Md5(filePath);

    public static bool AreHashesEqual(string x, string y) => string.Equals(x, y, StringComparison.InvariantCultureIgnoreCase);

    /// <summary>Null for a pack that isn't listed.</summary>
    public Dictionary<string, DLCManifestContentData> GetContentDatas(string pack) => Data?.DLCPacks.GetValueOrDefault(pack);

    public bool IsHashValid(string pack, string content, string bundle, string hash) => Data?.GetContentData(pack, content)?.GetFileData(bundle) is { } file && file.Hash == hash;

    /// <summary>A list that somebody has read already.</summary>
    internal void Take(DLCManifestData data) => LoadFromJsonString(System.Text.Encoding.UTF8.GetString(PackJson.Write(data)));

    protected override void LoadFromJsonFile(JsonFile file) => Data = DLCManifestData.Read(file);
}

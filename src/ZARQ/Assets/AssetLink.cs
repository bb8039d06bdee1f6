using System;

namespace ZARQ.Assets;

/// <summary>Remembers an asset by path, without loading it.</summary>
[Serializable]
public struct AssetLink(string path, string guid)
{
    public string m_AssetName = GetAssetName(path);
    public string m_AssetPath = path;
    public string m_AssetGUID = guid;

    public readonly string AssetName => m_AssetName;

    public readonly string AssetPath => m_AssetPath;

    /// <summary>The last part of the path, up to its first dot.</summary>
    public static string GetAssetName(string path) => path[(path.LastIndexOf('/') + 1)..].Split('.')[0];

    public override readonly string ToString() => m_AssetPath;
}

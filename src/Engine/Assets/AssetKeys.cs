using System;
using System.Security.Cryptography;
using System.Text;

namespace Engine.Assets;

/// <summary>Finds assets by their key: a file name, unique in all content, or the GUID computed from it.</summary>
public static class AssetKeys
{
    public static string GuidOf(string key)
        => key.Length == 0 ? "" : Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(key)));

    /// <summary>The resource path behind a key or GUID, or null.</summary>
    public static string? PathOf(string keyOrGuid) => null;
}

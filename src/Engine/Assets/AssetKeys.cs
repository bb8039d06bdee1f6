using System;
using System.Security.Cryptography;
using System.Text;

namespace Engine.Assets;

/// <summary>Finds assets by their key: a file name, unique in all content, or the GUID computed from it.</summary>
public static class AssetKeys
{
    private static readonly System.Buffers.SearchValues<char> s_digits = System.Buffers.SearchValues.Create("0123456789abcdef");

    public static string GuidOf(string key)
        => string.IsNullOrEmpty(key) ? "" : Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(key)));

    internal static bool IsGuid(string key) => key.Length == 2 * MD5.HashSizeInBytes && key.AsSpan().IndexOfAnyExcept(s_digits) < 0;

    /// <summary>The resource path behind a key, a GUID or a path itself, or null when there is no such asset.</summary>
    public static string? PathOf(string key)
        => string.IsNullOrEmpty(key) ? null : ContentFiles.PathOfKey(key) ?? (ContentFiles.Find(key).Count > 0 ? key : null);
}

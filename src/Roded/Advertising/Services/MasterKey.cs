using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using Engine.Assets;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Advertising.Services;

/// <summary>Checks whether the list of what a service may show is still as its publisher has signed it.</summary>
public sealed class MasterKey
{
    private readonly KeyInfo m_LiveKeysInfo;
    private string m_ComputedHash = "";

    /// <param name="resourcePath">The path of the list, which may be missing.</param>
    public MasterKey(string resourcePath)
    {
        if (Resources.Load<TextAsset>(resourcePath) is { } text && RodedJson.JSONDecode(text.Text) is Hashtable table)
        {
            m_LiveKeysInfo = new KeyInfo(table);
        }
    }

    public bool IsSupported => m_LiveKeysInfo is not null;

    public IReadOnlyList<string> AppKeys => m_LiveKeysInfo?.Ids ?? [];

    public void Load(string salt) => m_ComputedHash = salt.Length > 0 ? AdKeyEncryption.SHA1HashStringForUTF8String(salt, string.Concat(AppKeys)) : "";

    public bool SecuritySignMatch() => m_LiveKeysInfo is { Hash.Length: > 0 } && m_LiveKeysInfo.Hash == m_ComputedHash;

    public sealed class KeyInfo(Hashtable table)
    {
        public IReadOnlyList<string> Ids { get; } = table[Keys.IDs] is ArrayList ids ? [.. ids.OfType<string>()] : [];

        public string Hash { get; } = table.GetValue(Keys.HASH, "") ?? "";
    }

    public static class Keys
    {
        public const string IDs = "ids";
        public const string HASH = "hash";
    }
}

public static class AdKeyEncryption
{
    /// <summary>Despite its name SHA-512, in small hexadecimal digits: records are signed with it.</summary>
    public static string SHA1HashStringForUTF8String(string salt, string data) => Convert.ToHexStringLower(SHA512.HashData(Encoding.UTF8.GetBytes(data + salt)));
}

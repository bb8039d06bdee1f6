using System;
using System.Collections.Generic;
using System.Security.Cryptography;

namespace Roded.Networking;

/// <summary>Says of the first bytes of an answer that they are none of a file.</summary>
public delegate bool IsNoFile(ReadOnlySpan<byte> beginning);

/// <summary>A file to download, and how to check it. An answer that doesn't fit is thrown away.</summary>
/// <param name="Name">The name of the file in the folder.</param>
public sealed record TransferOrder(string Url, DownloadFolder Folder, string Name)
{
    /// <summary>In bytes; -1 when only the server knows.</summary>
    public long Size { get; init; } = -1;

    /// <summary>
    /// SHA-256, or another where lists have only that, in hexadecimal digits; empty when nobody knows. An address can carry it behind a '#',
    /// which no server is told.
    /// </summary>
    public string Hash { get; init; } = Url.IndexOf('#', StringComparison.Ordinal) is >= 0 and var mark ? Url[(mark + 1)..] : "";

    /// <summary>The name under which the incomplete part waits in the folder; empty for the usual one.</summary>
    public string Beginning { get; init; } = "";

    /// <summary>Asked only where no hash tells at the end.</summary>
    public IsNoFile IsRefused { get; init; } = static _ => false;

    /// <summary>No server fills the disk with something endless.</summary>
    public long Largest { get; init; } = 1L << 31;

    /// <summary>How long nothing may come, or next to nothing, before it counts as broken off.</summary>
    public TimeSpan Patience { get; init; } = TimeSpan.FromSeconds(30);

    public IReadOnlyDictionary<string, string> Headers { get; init; } = new Dictionary<string, string>();

    /// <summary>Which one made a hash, by its length; null for what is none.</summary>
    public static HashAlgorithmName? AlgorithmOf(string hash) => hash.Length switch
    {
        32 => HashAlgorithmName.MD5,
        40 => HashAlgorithmName.SHA1,
        64 => HashAlgorithmName.SHA256,
        128 => HashAlgorithmName.SHA512,
        _ => null,
    };
}

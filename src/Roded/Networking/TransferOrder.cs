using System.Collections.Generic;

namespace Roded.Networking;

/// <summary>A file to fetch, and how to know it again. Whatever else the server sends is thrown away.</summary>
/// <param name="Name">What it is called in the folder.</param>
public sealed record TransferOrder(string Url, DownloadFolder Folder, string Name)
{
    /// <summary>In bytes; -1 when only the server knows.</summary>
    public long Size { get; init; } = -1;

    /// <summary>SHA-256, or MD5 where older lists have only that, in hexadecimal digits; empty when nobody knows.</summary>
    public string Hash { get; init; } = "";

    /// <summary>No server fills the disk with something endless.</summary>
    public long Largest { get; init; } = 1L << 31;

    public IReadOnlyDictionary<string, string> Headers { get; init; } = new Dictionary<string, string>();
}

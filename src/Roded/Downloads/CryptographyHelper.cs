using System;
using System.IO;
using System.Security.Cryptography;
using Roded.Networking;

namespace Roded.Downloads;

/// <summary>Computes hashes of files, in small hexadecimal digits; empty for a missing file. The file is read a little at a time.</summary>
public static class CryptographyHelper
{
    /// <summary>Tells versions apart, and nothing more.</summary>
    public static string Md5(string filename) => Hash(filename, HashAlgorithmName.MD5);

    /// <inheritdoc cref="Md5"/>
    public static string Sha1(string filename) => Hash(filename, HashAlgorithmName.SHA1);

    public static string Sha256(string filename) => Hash(filename, HashAlgorithmName.SHA256);

    public static string Sha512(string filename) => Hash(filename, HashAlgorithmName.SHA512);

    /// <summary>Of the same kind as another; empty when that is none.</summary>
    public static string HashLike(string filename, string other) => TransferOrder.AlgorithmOf(other) is { } algorithm ? Hash(filename, algorithm) : "";

    private static string Hash(string filename, HashAlgorithmName algorithm)
    {
        if (!File.Exists(filename))
        {
            return "";
        }
        using var file = File.OpenRead(filename);
        return Convert.ToHexStringLower(CryptographicOperations.HashData(algorithm, file));
    }
}

using System;
using System.IO;
using System.Security.Cryptography;

namespace Roded.Downloads;

/// <summary>What a file must be, in small hexadecimal digits; empty for one that isn't there. It is read a little at a time.</summary>
public static class CryptographyHelper
{
    /// <summary>Tells versions apart, and nothing more.</summary>
    public static string Md5(string filename) => Hash(filename, MD5.HashData);

    public static string Sha256(string filename) => Hash(filename, SHA256.HashData);

    private static string Hash(string filename, Func<Stream, byte[]> hash)
    {
        if (!File.Exists(filename))
        {
            return "";
        }
        using var file = File.OpenRead(filename);
        return Convert.ToHexStringLower(hash(file));
    }
}

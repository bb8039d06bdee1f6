using System;
using System.Security.Cryptography;
using System.Text;

namespace Engine.Device;

/// <summary>
/// A checksum inside a file, made from the rest of the file and its name. It shows whether the file was damaged or replaced
/// by another one.
/// </summary>
public static class Checksum
{
    /// <summary>Holds the place of the sum until it is known.</summary>
    public const string Blank = "0000000000000000";

    /// <summary>Puts the sum in the place behind the mark. The mark must come up nowhere before it.</summary>
    public static byte[] Seal(byte[] bytes, ReadOnlySpan<byte> mark, string name = "")
    {
        var place = bytes.AsSpan(bytes.AsSpan().IndexOf(mark) + mark.Length, Blank.Length);
        Compute(bytes, place, name, place);
        return bytes;
    }

    /// <summary>Null for a file without a sum, such as earlier versions wrote.</summary>
    public static bool? IsWhole(ReadOnlySpan<byte> bytes, ReadOnlySpan<byte> mark, string name = "")
    {
        var start = bytes.IndexOf(mark) + mark.Length;
        if (start < mark.Length)
        {
            return null;
        }
        if (bytes.Length < start + Blank.Length)
        {
            return false;
        }
        Span<byte> sum = stackalloc byte[Blank.Length];
        var place = bytes.Slice(start, Blank.Length);
        Compute(bytes, place, name, sum);
        return sum.SequenceEqual(place);
    }

    private static void Compute(ReadOnlySpan<byte> bytes, ReadOnlySpan<byte> place, string name, Span<byte> sum)
    {
        bytes.Overlaps(place, out var start);
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(bytes[..start]);
        hash.AppendData(bytes[(start + place.Length)..]);
        hash.AppendData(Encoding.UTF8.GetBytes(name));
        Span<byte> full = stackalloc byte[SHA256.HashSizeInBytes];
        hash.GetHashAndReset(full);
        Encoding.ASCII.GetBytes(Convert.ToHexStringLower(full[..(Blank.Length / 2)]), sum);
    }
}

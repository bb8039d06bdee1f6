using System;
using System.IO;

namespace Roded.Extensions;

/// <summary>Searches streams.</summary>
public static class StreamExtensions
{
    /// <summary>Where the bytes start, or -1. The stream is left just after them.</summary>
    public static long IndexOf(this Stream self, byte[] value)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(value);
        if (!self.CanRead)
        {
            throw new NotSupportedException("The self does not support reading.");
        }
        var matched = 0;
        for (var next = self.ReadByte(); next >= 0; next = self.ReadByte())
        {
            if (value.Length == 0)
            {
                throw new ArgumentOutOfRangeException(nameof(value));
            }
            // After a mismatch, the bytes so far may still be the beginning of a later match.
            while (matched > 0 && next != value[matched])
            {
                matched = LongestStartAtEnd(value.AsSpan(0, matched));
            }
            matched += next == value[matched] ? 1 : 0;
            if (matched == value.Length)
            {
                return self.Position - value.Length;
            }
        }
        return -1;
    }

    // How many of the first bytes are the last ones too, short of all.
    private static int LongestStartAtEnd(ReadOnlySpan<byte> bytes)
    {
        var length = bytes.Length - 1;
        while (!bytes.EndsWith(bytes[..length]))
        {
            length--;
        }
        return length;
    }
}

using System;
using System.IO;

namespace Roded.Extensions;

/// <summary>Searches streams.</summary>
public static class StreamExtensions
{
    /// <summary>
    /// Where the bytes start, or -1. The stream is left just after them. A byte that breaks a match is not tried as
    /// the start of the next one.
    /// </summary>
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
            matched = next == value[matched] ? matched + 1 : 0;
            if (matched == value.Length)
            {
                return self.Position - value.Length;
            }
        }
        return -1;
    }
}

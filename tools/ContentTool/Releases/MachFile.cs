using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.Text;

namespace ContentTool.Releases;

/// <summary>A program or library for one kind of processor, as macOS has them, with the places that its signature is about.</summary>
/// <param name="Start">Where it begins in the file; all other places count from there.</param>
/// <param name="SignatureCommand">The place of the command that tells where the signature lies; 0 if it has none.</param>
/// <param name="TailCommand">The place of the command for the last segment, which ends with the signature.</param>
internal sealed record MachFile(int Start, int SignatureCommand, int SignatureAt, int TailCommand, long CodeAt, long CodeLength)
{
    private const uint Single = 0xfeedfacf;
    private const uint Several = 0xcafebabe;

    public bool IsSigned => SignatureCommand > 0;

    /// <summary>Reads all that lie in a file; none when it is something else.</summary>
    public static IEnumerable<MachFile> ReadAll(byte[] file)
    {
        if (file.Length < 32)
        {
            yield break;
        }
        if (BinaryPrimitives.ReadUInt32LittleEndian(file) == Single)
        {
            yield return Read(file, 0);
        }
        else if (BinaryPrimitives.ReadUInt32BigEndian(file) == Several)
        {
            for (int i = 0, count = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(4)); i < count; i++)
            {
                yield return Read(file, BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(8 + (i * 20) + 8)));
            }
        }
    }

    private static MachFile Read(byte[] file, int start)
    {
        const int Segment = 0x19, Signature = 0x1d;
        int signature = 0, tail = 0;
        long codeAt = 0, codeLength = 0;
        var commands = BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(start + 16));
        for (int i = 0, at = 32; i < commands; i++, at += BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(start + at + 4)))
        {
            switch (BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(start + at)))
            {
                case Segment when NameAt(at) == "__LINKEDIT":
                    tail = at;
                    break;
                case Segment when NameAt(at) == "__TEXT":
                    (codeAt, codeLength) = (BinaryPrimitives.ReadInt64LittleEndian(file.AsSpan(start + at + 40)), BinaryPrimitives.ReadInt64LittleEndian(file.AsSpan(start + at + 48)));
                    break;
                case Signature:
                    signature = at;
                    break;
            }
        }
        return signature == 0 ? new MachFile(start, 0, 0, tail, codeAt, codeLength)
            : new MachFile(start, signature, BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(start + signature + 8)), tail, codeAt, codeLength);

        string NameAt(int at) => Encoding.ASCII.GetString(file, start + at + 8, 16).TrimEnd('\0');
    }
}

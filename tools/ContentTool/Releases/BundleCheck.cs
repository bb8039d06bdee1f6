using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Xml;
using System.Xml.Linq;

namespace ContentTool.Releases;

/// <summary>Reads a sealed bundle as macOS does when it is opened for the first time, as the game is mostly packed where there is none.</summary>
internal static class BundleCheck
{
    /// <summary>Throws an <see cref="InvalidDataException"/> that names the first file which macOS would take for damaged.</summary>
    /// <param name="contents">The folder "Contents" of the bundle.</param>
    /// <param name="program">The main program, whose signature answers for everything else.</param>
    public static void Run(string contents, string program)
    {
        var facts = Path.Combine(contents, "Info.plist");
        var list = Path.Combine(contents, BundleSeal.ListName);
        var sealedFiles = ReadList(list);
        foreach (var file in Directory.GetFiles(contents, "*", SearchOption.AllDirectories))
        {
            var bytes = File.ReadAllBytes(file);
            var name = Path.GetRelativePath(contents, file).Replace(Path.DirectorySeparatorChar, '/');
            if (file != facts && file != list && file != program)
            {
                Demand(sealedFiles.Remove(name, out var hash) && hash.AsSpan().SequenceEqual(SHA256.HashData(bytes)), name, "isn't what was sealed");
            }
            foreach (var mach in MachFile.ReadAll(bytes))
            {
                Demand(mach.IsSigned, name, "has no signature");
                CheckSignature(name, bytes.AsSpan(mach.Start), mach.SignatureAt, file == program ? [facts, null, list] : []);
            }
        }
        Demand(sealedFiles.Count == 0, sealedFiles.Keys.FirstOrDefault(), "is missing");
    }

    private static Dictionary<string, byte[]> ReadList(string path)
    {
        using var reader = XmlReader.Create(path, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
        var files = XDocument.Load(reader).Descendants("key").Single(static key => key.Value == "files2").ElementsAfterSelf().First();
        return files.Elements("key").ToDictionary(static key => key.Value, static key => Convert.FromBase64String(key.ElementsAfterSelf().First().Element("data")!.Value));
    }

    /// <param name="others">The files that it answers for as well, by the numbers of their hashes, which count back from the first page's.</param>
    private static void CheckSignature(string name, ReadOnlySpan<byte> code, int at, string?[] others)
    {
        var signature = code[at..];
        ReadOnlySpan<byte> hashes = default, demands = default;
        for (var i = 0; i < Int(signature, 8); i++)
        {
            var part = signature[Int(signature, 16 + (i * 8))..];
            part = part[..Int(part, 4)];
            switch (Int(signature, 12 + (i * 8)))
            {
                case 0: hashes = part; break;
                case 2: demands = part; break;
            }
        }
        int first = Int(hashes, 16), special = Int(hashes, 24), pages = Int(hashes, 28), length = Int(hashes, 32), size = hashes[36], page = 1 << hashes[39];
        Demand(length == at && pages == (length + page - 1) / page, name, "isn't signed from its beginning to its signature");
        for (var i = 0; i < pages; i++)
        {
            Demand(Is(hashes, i, code[(i * page)..Math.Min((i + 1) * page, length)]), name, $"has changed in page {i}");
        }
        Demand(special < 2 || Is(hashes, -2, demands), name, "has other demands than were signed");
        for (var i = 0; i < others.Length; i++)
        {
            Demand(others[i] is not { } other || (special > i && Is(hashes, -1 - i, File.ReadAllBytes(other))), name, $"doesn't answer for {Path.GetFileName(others[i])}");
        }

        bool Is(ReadOnlySpan<byte> all, int number, ReadOnlySpan<byte> content)
            => all.Slice(first + (number * size), size).SequenceEqual(size == SHA256.HashSizeInBytes ? SHA256.HashData(content) : SHA1.HashData(content));
    }

    private static int Int(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadInt32BigEndian(bytes[at..]);

    private static void Demand(bool isSo, string? file, string otherwise)
    {
        if (!isSo)
        {
            throw new InvalidDataException($"macOS would call the game damaged: {file} {otherwise}.");
        }
    }
}

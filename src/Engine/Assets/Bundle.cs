using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json;
using Engine.Content;

namespace Engine.Assets;

/// <summary>
/// Downloaded content: many files in one, with a catalogue before the data. While a bundle is open its assets are found
/// like all others; where both have a file, the game's own counts. A bundle can be a part of a larger file. Its header
/// contains its length, so that an incomplete one is recognized without reading it.
/// </summary>
public sealed class Bundle
{
    /// <summary>The signature is followed by the format, the maker and the whole length. Numbers are big-endian.</summary>
    public static ReadOnlySpan<byte> Signature => "HSBundl\0"u8;

    public const int Format = 6;

    public const int HeaderSize = 34;

    /// <summary>The position of the length in the header.</summary>
    public const int LengthAt = 26;

    private readonly long _data;
    private readonly BundleProvider _provider;
    private readonly Dictionary<string, Part> _parts;

    private sealed record Part(string Name, long At, long Size);

    private sealed record Catalogue(string Provider, Part[] Parts);

    private Bundle(string file, long data, BundleProvider provider, Catalogue catalogue)
        => (File, _data, _provider, _parts) = (file, data, provider, catalogue.Parts.ToDictionary(static part => part.Name));

    /// <summary>The full path of the bundle.</summary>
    public string File { get; }

    /// <summary>All open bundles.</summary>
    public static IReadOnlyList<Bundle> All => ContentFiles.Bundles;

    /// <summary>The file name without its folder.</summary>
    public string Name => Path.GetFileName(File);

    /// <summary>The content paths of all files in the bundle, with their endings.</summary>
    public IReadOnlyCollection<string> Names => _parts.Keys;

    /// <summary>Opens one that begins at an offset of a file. A damaged one throws, and nothing of it is there.</summary>
    public static Bundle Open(string file, long offset = 0)
    {
        using var stream = System.IO.File.OpenRead(file);
        using var reader = new BinaryReader(stream);
        stream.Position = offset;
        try
        {
            var header = reader.ReadBytes(HeaderSize);
            if (header.Length < HeaderSize || !header.AsSpan().StartsWith(Signature) || BinaryPrimitives.ReadInt32BigEndian(header.AsSpan(Signature.Length)) != Format)
            {
                throw new ContentException(file, null, null, "no bundle of ours begins here");
            }
            if (BinaryPrimitives.ReadInt64BigEndian(header.AsSpan(LengthAt)) > stream.Length - offset)
            {
                throw new ContentException(file, null, null, "the bundle is cut off");
            }
            var length = reader.ReadInt32();
            if (length < 0 || length > stream.Length - stream.Position)
            {
                throw new ContentException(file, null, null, "the bundle's catalogue is cut off");
            }
            var catalogue = JsonSerializer.Deserialize<Catalogue>(reader.ReadBytes(length))!;
            var data = stream.Position;
            if (Array.Find(catalogue.Parts, part => part.At < 0 || part.Size < 0 || part.At > stream.Length - data - part.Size) is { } beyond)
            {
                throw new ContentException(file, beyond.Name, null, "the bundle is cut off");
            }
            var provider = TypeNames.Find(catalogue.Provider, typeof(BundleProvider)) ?? throw new ContentException(file, null, "Provider", $"there is no provider \"{catalogue.Provider}\"");
            var bundle = new Bundle(file, data, (BundleProvider)Activator.CreateInstance(provider)!, catalogue);
            ContentFiles.Add(bundle);
            return bundle;
        }
        catch (Exception exception) when (exception is JsonException or EndOfStreamException or ArgumentException or NullReferenceException)
        {
            throw new ContentException(file, null, null, $"the bundle can't be read: {exception.Message}", exception);
        }
    }

    /// <summary>Closes the bundle. Assets that were loaded from it stay.</summary>
    public void Close() => ContentFiles.Remove(this);

    /// <summary>Packs files of the content folder, named with their endings.</summary>
    /// <param name="provider">Packs them and will read them; by default they stay as they are.</param>
    public static void Write(Stream target, string contentRoot, IEnumerable<string> names, BundleProvider? provider = null)
    {
        provider ??= new PlainProvider();
        var files = names.Select(name => (Name: name, Bytes: provider.Pack(System.IO.File.ReadAllBytes(Path.Combine(contentRoot, name))))).ToArray();
        var at = 0L;
        var parts = new List<Part>();
        foreach (var (name, bytes) in files)
        {
            parts.Add(new Part(name.Replace('\\', '/'), at, bytes.Length));
            at += bytes.Length;
        }
        var catalogue = JsonSerializer.SerializeToUtf8Bytes(new Catalogue(provider.GetType().FullName!, [.. parts]));
        var header = new byte[HeaderSize];
        Signature.CopyTo(header);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(Signature.Length), Format);
        BinaryPrimitives.WriteInt64BigEndian(header.AsSpan(LengthAt), HeaderSize + sizeof(int) + catalogue.Length + at);
        target.Write(header);
        target.Write(BitConverter.GetBytes(catalogue.Length));
        target.Write(catalogue);
        foreach (var (_, bytes) in files)
        {
            target.Write(bytes);
        }
    }

    internal string NameOf(string name) => File + "!" + name;

    internal byte[] Read(string name)
    {
        var part = _parts[name];
        using var stream = System.IO.File.OpenRead(File);
        stream.Position = _data + part.At;
        return _provider.Read(stream, part.Size);
    }
}

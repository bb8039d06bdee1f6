using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json;
using Engine.Content;

namespace Engine.Assets;

/// <summary>Gives out the files of a bundle. Its catalogue names the provider by its full type name.</summary>
public abstract class BundleProvider
{
    public abstract byte[] Read(Stream data, long size);
}

/// <summary>Files as they are.</summary>
public sealed class PlainProvider : BundleProvider
{
    public override byte[] Read(Stream data, long size)
    {
        var bytes = new byte[size];
        data.ReadExactly(bytes);
        return bytes;
    }
}

/// <summary>
/// Content that came later, many files in one: a catalogue and the data behind it. While a bundle is open its assets are
/// found like all others; the game's own win where both have one. It can lie anywhere inside a larger file.
/// </summary>
public sealed class Bundle
{
    private const string Mark = "HSB1";

    private readonly string _file;
    private readonly long _data;
    private readonly BundleProvider _provider;
    private readonly Dictionary<string, Part> _parts;

    private sealed record Part(string Name, long At, long Size);

    private sealed record Catalogue(string Provider, Part[] Parts);

    private Bundle(string file, long data, BundleProvider provider, Catalogue catalogue)
        => (_file, _data, _provider, _parts) = (file, data, provider, catalogue.Parts.ToDictionary(static part => part.Name));

    /// <summary>What it holds: content paths with their endings.</summary>
    public IReadOnlyCollection<string> Names => _parts.Keys;

    /// <summary>Opens one that begins at an offset of a file. A damaged one throws, and nothing of it is there.</summary>
    public static Bundle Open(string file, long offset = 0)
    {
        using var stream = File.OpenRead(file);
        using var reader = new BinaryReader(stream);
        stream.Position = offset;
        try
        {
            if (new string(reader.ReadChars(Mark.Length)) != Mark)
            {
                throw new ContentException(file, null, null, "no bundle begins here");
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

    /// <summary>What was loaded from it stays; nothing more can be found in it.</summary>
    public void Close() => ContentFiles.Remove(this);

    /// <summary>Packs files of the content folder, named with their endings.</summary>
    public static void Write(Stream target, string contentRoot, IEnumerable<string> names)
    {
        var files = names.Select(name => (Name: name, Bytes: File.ReadAllBytes(Path.Combine(contentRoot, name)))).ToArray();
        var at = 0L;
        var parts = new List<Part>();
        foreach (var (name, bytes) in files)
        {
            parts.Add(new Part(name.Replace('\\', '/'), at, bytes.Length));
            at += bytes.Length;
        }
        var catalogue = JsonSerializer.SerializeToUtf8Bytes(new Catalogue(typeof(PlainProvider).FullName!, [.. parts]));
        target.Write(System.Text.Encoding.ASCII.GetBytes(Mark));
        target.Write(BitConverter.GetBytes(catalogue.Length));
        target.Write(catalogue);
        foreach (var (_, bytes) in files)
        {
            target.Write(bytes);
        }
    }

    internal string NameOf(string name) => _file + "!" + name;

    internal byte[] Read(string name)
    {
        var part = _parts[name];
        using var stream = File.OpenRead(_file);
        stream.Position = _data + part.At;
        return _provider.Read(stream, part.Size);
    }
}

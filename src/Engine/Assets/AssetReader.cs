using System;
using System.Buffers;
using System.IO;

namespace Engine.Assets;

/// <summary>A file of the content folder on its way to becoming an asset. It is read from the disk when somebody wants it, unless its bytes are there already.</summary>
public sealed class AssetFile(string path, string fullPath, byte[]? bytes = null)
{
    private const int LargestRoom = 4 << 20;
    private const int RoomsOfEachSize = 2;

    // The shared pool would keep rooms for every thread and core that has ever read a file.
    private static readonly ArrayPool<byte> s_rooms = ArrayPool<byte>.Create(LargestRoom, RoomsOfEachSize);

    private byte[]? _bytes = bytes;

    /// <summary>The resource path, without ending.</summary>
    public string Path { get; } = path;

    /// <summary>To find files that stand beside it.</summary>
    public string FullPath { get; } = fullPath;

    public byte[] Bytes => _bytes ??= File.ReadAllBytes(FullPath);

    /// <summary>For files so large that only parts of them are read.</summary>
    public Stream Open() => _bytes is { } bytes ? new MemoryStream(bytes, writable: false) : File.OpenRead(FullPath);

    public string Text => System.Text.Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');

    /// <summary>Passes the bytes to a function that doesn't keep them. The memory is used again, so that large files leave no garbage.</summary>
    public T Lend<T>(Func<ArraySegment<byte>, T> read)
    {
        if (_bytes is not null)
        {
            return read(_bytes);
        }
        using var file = File.OpenRead(FullPath);
        var room = s_rooms.Rent(checked((int)file.Length));
        try
        {
            return read(new ArraySegment<byte>(room, 0, file.ReadAtLeast(room, (int)file.Length, throwOnEndOfStream: false)));
        }
        finally
        {
            s_rooms.Return(room);
        }
    }
}

/// <summary>
/// Turns files with certain endings into assets. The engine finds all readers by itself, makes one of each, and calls them
/// on worker threads. So a reader must not use scenes or the graphics card. Parts that have to be made on the main thread
/// are returned as an <see cref="AssetPlan"/>.
/// </summary>
public abstract class AssetReader
{
    /// <summary>With the first dot: ".template.json".</summary>
    public abstract string[] Endings { get; }

    /// <summary>The types that a file can be read as; the first one is the default.</summary>
    public abstract Type[] Makes { get; }

    /// <summary>Whether its files can be found by their bare names. Raw material is always asked for by its path.</summary>
    public virtual bool HasKeys => true;

    /// <summary>Whether two of one name are a mistake. Where they aren't, the key finds the first and the path each.</summary>
    public virtual bool HasUniqueKeys => true;

    /// <summary>Throws a <see cref="Content.ContentException"/> that describes the mistake in the file.</summary>
    public abstract object Read(AssetFile file, Type wanted);
}

/// <summary>
/// An asset that refers to others. It is made first and filled after it can be found, so that two may refer to each other.
/// </summary>
public sealed class AssetPlan(Func<object> make, Action<object>? fill = null)
{
    internal object Make() => make();

    internal void Fill(object made) => fill?.Invoke(made);
}

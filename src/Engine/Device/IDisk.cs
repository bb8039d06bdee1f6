using System;
using System.IO;

namespace Engine.Device;

/// <summary>The file operations that <see cref="UserFiles"/> needs. All paths are full paths, and each failure throws an exception.</summary>
internal interface IDisk
{
    bool Exists(string path);

    byte[] Read(string path);

    /// <summary>Has reached the disk when it returns. Its folder must be there.</summary>
    void Write(string path, ReadOnlySpan<byte> bytes);

    /// <summary>Replaces an existing file in a single step.</summary>
    void Move(string from, string to);

    void Delete(string path);

    void MakeFolder(string path);
}

/// <summary>The disk of the machine.</summary>
internal sealed class SystemDisk : IDisk
{
    private const UnixFileMode ForOwnerAlone = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    public bool Exists(string path) => File.Exists(path);

    public byte[] Read(string path) => File.ReadAllBytes(path);

    public void Write(string path, ReadOnlySpan<byte> bytes)
    {
        using var file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.None);
        file.Write(bytes);
        // Otherwise the new name could reach the disk before the data.
        file.Flush(flushToDisk: true);
    }

    public void Move(string from, string to) => File.Move(from, to, overwrite: true);

    public void Delete(string path) => File.Delete(path);

    /// <summary>Other users of the computer can't read a new folder.</summary>
    public void MakeFolder(string path)
    {
        if (System.OperatingSystem.IsWindows())
        {
            Directory.CreateDirectory(path);
        }
        else
        {
            Directory.CreateDirectory(path, ForOwnerAlone);
        }
    }
}

#nullable enable
using System;
using System.Collections.Generic;
using System.IO;
using Engine.Device;

namespace Engine.Tests.Device;

/// <summary>A disk that thousands of tries take a moment on. Its files go by their path below the user's folder.</summary>
internal sealed class MemoryDisk : IDisk
{
    public Dictionary<string, byte[]> Files { get; private set; } = [];

    /// <summary>A copy of all files, for <see cref="Restore"/>.</summary>
    public Dictionary<string, byte[]> Copy() => new(Files);

    public void Restore(Dictionary<string, byte[]> files) => Files = new(files);

    public bool Exists(string path) => Files.ContainsKey(NameOf(path));

    public byte[] Read(string path) => Files[NameOf(path)];

    public void Write(string path, ReadOnlySpan<byte> bytes) => Files[NameOf(path)] = bytes.ToArray();

    public void Move(string from, string to)
    {
        Files[NameOf(to)] = Files[NameOf(from)];
        Delete(from);
    }

    public void Delete(string path) => Files.Remove(NameOf(path));

    public void MakeFolder(string path)
    {
    }

    private static string NameOf(string path) => Path.GetRelativePath(App.Options.UserFolder, path).Replace('\\', '/');
}

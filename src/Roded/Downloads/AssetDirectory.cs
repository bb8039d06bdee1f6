using System;
using System.Collections.Generic;
using System.IO;
using Engine;
using Engine.Device;
using Roded.Debugging;
using Roded.Networking;

namespace Roded.Downloads;

/// <summary>One of the two places where files lie by the same paths. No path leads out of it.</summary>
public abstract class AssetDirectory
{
    public string Path => Combine(PathDirectory, AssetDownloaderConfiguration.ContentDirectory);

    protected abstract string PathDirectory { get; }

    public static string Combine(string path1, string path2) => System.IO.Path.Combine(path1, path2);

    public bool Exists(string relativePath) => DownloadFolder.IsGoodName(relativePath) && FileExists(RelativeToAbsolutePath(relativePath));

    public string ReadAllText(string relativePath) => FileReadAllText(RelativeToAbsolutePath(relativePath));

    public byte[] ReadAllBytes(string relativePath) => FileReadAllBytes(RelativeToAbsolutePath(relativePath));

    public string RelativeToAbsolutePath(string path)
        => DownloadFolder.IsGoodName(path) ? Combine(Path, path) : throw new ArgumentException($"\"{path}\" is no name for a file.", nameof(path));

    /// <summary>A path outside the folder stays as it is.</summary>
    public string AbsoluteToRelativePath(string absolutePath) => string.IsNullOrEmpty(absolutePath) ? "" : absolutePath.Replace(Path, "", StringComparison.Ordinal);

    /// <summary>The full paths of files in one of its folders, or with an empty path in all of it.</summary>
    /// <param name="extension">Which names are meant: "*.png".</param>
    public IEnumerable<string> GetFileListing(string relativePath, string extension, bool recursive)
    {
        var folder = relativePath.Length == 0 ? Path : RelativeToAbsolutePath(relativePath);
        // A pattern could name another folder.
        return Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, System.IO.Path.GetFileName(extension), new EnumerationOptions { RecurseSubdirectories = recursive, AttributesToSkip = FileAttributes.ReparsePoint })
            : [];
    }

    protected abstract bool FileExists(string path);

    protected abstract byte[] FileReadAllBytes(string path);

    protected abstract string FileReadAllText(string path);
}

/// <summary>The folder of downloaded files.</summary>
public sealed class PersistentAssets : AssetDirectory
{
    public DownloadFolder Folder => new(AssetDownloaderConfiguration.ContentDirectory);

    protected override string PathDirectory => App.Options.UserFolder;

    public void Delete(string relativePath)
    {
        if (!Exists(relativePath))
        {
            Devorni.LogWarningFormat(nameof(PersistentAssets), "Trying to delete File which doesn't exist! ({0})", relativePath);
        }
        if (!Folder.Delete(relativePath))
        {
            Devorni.LogError(nameof(PersistentAssets), $"{relativePath} can't be deleted.");
        }
    }

    /// <summary>For small files: the other is whole at any time, the old one or the new.</summary>
    public void Copy(string from, string to) => UserFiles.Replace(RelativeToAbsolutePath(to), ReadAllBytes(from));

    protected override bool FileExists(string path) => File.Exists(path);

    protected override byte[] FileReadAllBytes(string path) => File.ReadAllBytes(path);

    protected override string FileReadAllText(string path) => File.ReadAllText(path);
}

/// <summary>The folder of files that came with the game. They may be packed.</summary>
public sealed class StreamingAssets : AssetDirectory
{
    protected override string PathDirectory => App.Options.ContentRoot;

    protected override bool FileExists(string path) => AndroidFileHelper.Exists(path);

    protected override byte[] FileReadAllBytes(string path) => AndroidFileHelper.ReadAllBytes(path);

    protected override string FileReadAllText(string path) => AndroidFileHelper.ReadAllText(path);
}

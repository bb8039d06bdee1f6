using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine.Device;

namespace Roded.Networking;

/// <summary>
/// A folder for downloaded files, below the user's. The names of the files come from servers, but nothing outside the folder is ever
/// read, written or deleted.
/// </summary>
public sealed class DownloadFolder
{
    /// <summary>The ending that is added to the name of a file which isn't complete yet.</summary>
    public const string PartEnding = ".part";

    /// <summary>The ending of the file that holds the version of an incomplete file.</summary>
    internal const string TagEnding = ".tag" + PartEnding;

    private const int LongestName = 200;

    // Windows gives these to devices, with any ending.
    private static readonly string[] s_devices = ["CON", "PRN", "AUX", "NUL", .. Enumerable.Range(0, 10).SelectMany(static number => new[] { $"COM{number}", $"LPT{number}" })];

    private readonly string _name;

    public DownloadFolder(string name)
    {
        if (!IsGoodName(name))
        {
            throw new ArgumentException($"\"{name}\" is no name for a folder.", nameof(name));
        }
        _name = name;
    }

    /// <summary>The folder's full path.</summary>
    public string Root => UserFiles.PathOf(_name);

    /// <summary>The names of all complete files, in order, as the server gives them.</summary>
    public IEnumerable<string> Files
    {
        get
        {
            var root = Root;
            return Directory.Exists(root)
                ? Directory.EnumerateFiles(root, "*", new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint })
                    .Select(path => Path.GetRelativePath(root, path).Replace(Path.DirectorySeparatorChar, '/'))
                    .Where(static name => !name.EndsWith(PartEnding, StringComparison.OrdinalIgnoreCase)).Order(StringComparer.Ordinal)
                : [];
        }
    }

    /// <summary>
    /// Whether a file can be called so on every system: parts between slashes, none of which leads up, names a drive or a device,
    /// or means another name.
    /// </summary>
    public static bool IsGoodName(string name)
        => name is { Length: > 0 and <= LongestName } && !name.EndsWith(PartEnding, StringComparison.OrdinalIgnoreCase) && Array.TrueForAll(name.Split('/'), IsGoodPart);

    /// <summary>Where a file lies or would lie; null for a name that is none.</summary>
    public string PathOf(string name) => IsGoodName(name) ? UserFiles.PathOf($"{_name}/{name}") : null;

    public bool Exists(string name) => File.Exists(PathOf(name));

    /// <summary>Deletes a file, its incomplete part, and the folders that are empty without it. False when it is still there.</summary>
    public bool Delete(string name)
    {
        if (PathOf(name) is not { } path)
        {
            return true;
        }
        try
        {
            foreach (var file in new[] { path, path + PartEnding, path + TagEnding }.Where(File.Exists))
            {
                File.Delete(file);
            }
            var root = Root;
            for (var folder = Path.GetDirectoryName(path); folder.Length > root.Length && Directory.Exists(folder) && !Directory.EnumerateFileSystemEntries(folder).Any(); folder = Path.GetDirectoryName(folder))
            {
                Directory.Delete(folder);
            }
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Deletes all files. False when any is still there.</summary>
    public bool Clear()
    {
        try
        {
            if (Directory.Exists(Root))
            {
                Directory.Delete(Root, recursive: true);
            }
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private static bool IsGoodPart(string part)
        => part.Length > 0 && part[^1] is not ('.' or ' ') && part[0] != ' '
            && !part.AsSpan().ContainsAny("\\:*?\"<>|") && !part.Any(char.IsControl)
            && Array.IndexOf(s_devices, part.Split('.')[0].ToUpperInvariant()) < 0;
}

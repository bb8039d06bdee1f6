using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Roded.Debugging;
using Roded.Downloads.Requests;

namespace Roded.Downloads;

/// <summary>The files that are wanted on this device, and those of them that are there.</summary>
public sealed class LocalManifest : Manifest<LocalManifestData>
{
    public const string Filename = "Local.json";

    private bool _cacheChanged;

    public override string LocalFileName => Filename;

    public int ActiveDownloadCount => GetActiveDownloads().Count();

    public IEnumerable<string> GetActiveDownloads() => this.Where(path => this[path].Downloading);

    public void Add(string path, LocalManifestData data, bool saveImmediate)
    {
        Devorni.Log(nameof(LocalManifest), "Adding " + path);
        ManifestInternal.Add(path, data);
        Change(saveImmediate);
    }

    /// <summary>From now on it is kept like the server's.</summary>
    public void AddFromServerManifest(string path, bool saveImmediate)
    {
        if (!Contains(path) && ManifestManager.ServerManifest?[path] is { } data)
        {
            Add(path, new LocalManifestData { Date = data.Date }, saveImmediate);
        }
    }

    /// <summary>Notes that a file has been downloaded, in the server's version.</summary>
    public void Update(string path, ManifestData data, bool saveImmediate)
    {
        if (data is null || this[path] is { Exists: true, Downloading: false } known && known.Hash == data.Hash && known.Date == data.Date)
        {
            return;
        }
        this[path] = new LocalManifestData { Hash = data.Hash, Date = data.Date, Exists = true };
        Change(saveImmediate);
    }

    /// <summary>Removes a file from the list and from the disk.</summary>
    public void Remove(string path, bool saveImmediate)
    {
        if (ManifestInternal.Remove(path))
        {
            Devorni.Log(nameof(LocalManifest), "Removing " + path);
            Files.PersistentAssets.Delete(path);
            // A newer version may have been downloaded in part.
            Files.PersistentAssets.Folder.Delete($"{AssetDownloadHandler.WorkingDirectory}/{path}");
            Change(saveImmediate);
        }
    }

    public void Save()
    {
        if (_cacheChanged)
        {
            _cacheChanged = false;
            Devorni.Log(nameof(LocalManifest), "Saving");
            UserFiles.WriteLater(FilePath, System.Text.Encoding.UTF8.GetBytes(ToJson()));
        }
    }

    private void Change(bool saveImmediate)
    {
        _cacheChanged = true;
        if (saveImmediate)
        {
            Save();
        }
    }
}

public sealed class LocalManifestData : ManifestData
{
    /// <summary>Whether the file is being downloaded. That is forgotten with the run.</summary>
    public bool Downloading { get; set; }

    public bool Exists { get; set; }

    internal override void ParseHashtable(Hashtable said)
    {
        base.ParseHashtable(said);
        Exists = bool.TryParse(said["exists"]?.ToString(), out var exists) && exists;
    }

    internal override Hashtable ToHashtable()
    {
        var said = base.ToHashtable();
        (said["downloading"], said["exists"]) = (Downloading.ToString(), Exists.ToString());
        return said;
    }
}

using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Device;

namespace Roded.Downloads;

/// <summary>What somebody here wants to have, and which of it is there.</summary>
public sealed class LocalManifest : Manifest<LocalManifestData>
{
    public const string Filename = "Local.json";

    private bool _cacheChanged;

    public override string LocalFileName => Filename;

    public IEnumerable<string> ActiveDownloads => this.Where(path => this[path].Downloading);

    /// <summary>From now on it is kept like the server's.</summary>
    public void AddFromServerManifest(string path, bool saveImmediate)
    {
        if (ManifestManager.ServerManifest?[path] is { } data)
        {
            this[path] = new LocalManifestData { Date = data.Date };
            Change(saveImmediate);
        }
    }

    /// <summary>It is here, as the server has it.</summary>
    public void Arrive(string path)
    {
        if (this[path] is { } file)
        {
            (file.Exists, file.Downloading) = (true, false);
            if (ManifestManager.ServerManifest?[path] is { } data)
            {
                (file.Hash, file.Date) = (data.Hash, data.Date);
            }
            Change(saveImmediate: true);
        }
    }

    /// <summary>With its file.</summary>
    public void Remove(string path, bool saveImmediate)
    {
        if (Forget(path))
        {
            Files.PersistentAssets.Delete(path);
            Change(saveImmediate);
        }
    }

    public void Save()
    {
        if (_cacheChanged)
        {
            _cacheChanged = false;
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
    /// <summary>Somebody has asked for it in this run; the next one begins anew.</summary>
    public bool Downloading { get; set; }

    public bool Exists { get; set; }

    internal override void Read(Hashtable said)
    {
        base.Read(said);
        Exists = bool.TryParse(said["exists"]?.ToString(), out var exists) && exists;
    }

    internal override Hashtable Write()
    {
        var said = base.Write();
        (said["downloading"], said["exists"]) = (Downloading.ToString(), Exists.ToString());
        return said;
    }
}

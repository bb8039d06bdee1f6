/*
 * Keeps the list of fetched bundles in memory and writes it together with the saves. Load comes
 * first, as it replaces whatever Data held and hooks Save to Saves.Writing. Later changes go into
 * Data and are followed by SetDirty, without which Save writes nothing. KeepOnly and SetContent
 * bring the list in line with the packs that are there, and the two queries at the end compare it
 * with a generated list.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Device;
using Newtonsoft.Json;
using Roded.Debugging;

namespace Roded.Downloads.Dlc;

/// <summary>Which bundles have been fetched, and when each was last used. It lies beside the saves.</summary>
public sealed class LocalDLCManifest
{
    private const string File = "DLCManifest/LocalDLCManifest.json";

    private bool _isChanged;

    public DLCManifestData Data { get; private set; } = new();

    /// <summary>If the list can't be read, it is empty: then the packs are downloaded again.</summary>
    public void Load()
    {
        Data = new DLCManifestData();
        // Taking Save off first keeps it hooked only once, however often Load runs.
        Saves.Writing -= Save;
        Saves.Writing += Save;
        if (UserFiles.Read(File) is not { } bytes)
        {
            return;
        }
        try
        {
            // Members that the old format lacks are ignored, so it is a filled AssetBundle or
            // SceneBundle that decides for this branch.
            if (PackJson.Read<LegacyDLCManifestData>(bytes) is var legacy && legacy.IsLegacyFormat())
            {
                Data = legacy.UpdateFormat();
                // Otherwise the converted list would reach the disk only after some other change.
                SetDirty();
            }
            else
            {
                Data = DLCManifestData.Read(bytes);
            }
        }
        catch (JsonException exception)
        {
            Devorni.LogWarning(nameof(LocalDLCManifest), $"What has been fetched is not known any more: {exception.Message}");
        }
    }

    /// <summary>Does nothing if the list hasn't changed.</summary>
    public void Save()
    {
        if (_isChanged)
        {
            _isChanged = false;
            DebugLogger.Log("Saving local manifest: " + File);
            // Sorting gives the packs a steady order in the file. It also puts a new dictionary
            // into Data, so a reference to the old one must not be kept across a save.
            Data.DLCPacks = Data.DLCPacks.OrderBy(static pack => pack.Key, StringComparer.InvariantCulture).ToDictionary();
            UserFiles.WriteLater(File, PackJson.Write(Data));
        }
    }

    /// <summary>Marks the list to be written with the next saves.</summary>
    public void SetDirty()
    {
        _isChanged = true;
        Saves.MarkChanged();
    }

    /// <summary>Remembers once a day that a bundle is in use.</summary>
    public void ContentAccessed(string pack, string content, string bundle)
    {
        var (data, now) = (Data.CreateContentData(pack, content), DateTime.UtcNow);
        var file = data.GetFileData(bundle);
        if (file is null)
        {
            // A bundle can be used before its hash is known; it is then listed with a null hash,
            // which UpdateHash can fill in.
            data.AddBundle(file = new DLCManifestFileData(bundle, null));
        }
        else if (file.LastAccess is { } last
            && (!DateTime.TryParse(last, CultureInfo.InvariantCulture, DateTimeStyles.None, out var before) || (now - before).TotalDays < 1))
        {
            // Spares a write at each use: a bundle stamped 23 hours ago is left alone, one stamped
            // 24 hours ago gets a new stamp.
            return;
        }
        // Written and parsed with the invariant culture, so that a change of the device's language
        // doesn't make the stamp unreadable.
        file.LastAccess = now.ToString(CultureInfo.InvariantCulture);
        SetDirty();
    }

    public void UpdateHash(string pack, string content, string bundle, string hash)
    {
        if (Data.UpdateHash(pack, content, bundle, hash))
        {
            SetDirty();
        }
    }

    /// <summary>Removes packs that are no longer on the disk.</summary>
    internal void KeepOnly(IEnumerable<string> packs)
    {
        // The names are copied first, because RemovePack changes the dictionary they come from.
        foreach (var gone in Data.DLCPacks.Keys.Except(packs).ToArray())
        {
            Data.RemovePack(gone);
            SetDirty();
        }
    }

    /// <summary>Packs are here as their lists say, and no other bundles of them.</summary>
    internal void SetContent(IEnumerable<(string Pack, DLCManifestData List)> packs)
    {
        foreach (var (pack, list) in packs)
        {
            foreach (var (content, bundles) in list.DLCPacks.GetValueOrDefault(pack) ?? [])
            {
                // If a and b are known here and the list names b and c, a is removed, and b and c
                // are brought up to date below. The copy is needed as RemoveBundle changes what is
                // being looped over.
                foreach (var gone in Data.GetContentData(pack, content)?.Bundles.Where(bundle => bundles.GetFileData(bundle.Name) is null).ToArray() ?? [])
                {
                    Data.RemoveBundle(pack, content, gone.Name);
                    SetDirty();
                    // Another pack may use the same file.
                    if (!PackShelf.Folder.Exists(gone.Name))
                    {
                        RodedBundleDownload.TellRemoved(gone.Name, isGone: true);
                    }
                }
                foreach (var bundle in bundles.Bundles)
                {
                    UpdateHash(pack, content, bundle.Name, bundle.Hash);
                    ContentAccessed(pack, content, bundle.Name);
                }
            }
        }
    }

    public Dictionary<string, DLCManifestContentData> GetOutOfDateOrMissingContent(DLCManifestData generated, string pack)
    {
        var contents = Data.GetOutOfDateOrMissingContent(generated, pack);
        DebugLogger.Log("Out Of Date Or Missing Content: ", contents);
        return contents;
    }

    public Dictionary<string, Dictionary<string, DLCManifestContentData>> GetOutOfDateContent(DLCManifestData generated)
    {
        var packs = Data.GetOutOfDatePacks(generated);
        // Only logs; the result goes back as it came.
        foreach (var (pack, contents) in packs)
        {
            DebugLogger.Log("Out Of Date Content: \nPack name: " + pack, contents);
        }
        return packs;
    }
}

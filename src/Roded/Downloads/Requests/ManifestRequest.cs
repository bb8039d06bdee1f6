/*
 * Follows an entry on disk to the file it names and lets a child request fetch that file. The
 * entry is stored beside the old one, so OnSuccess can read both and pass them to TryHandOver,
 * which starts the child and leaves Accept to run when the child succeeds. OnFail takes the same
 * path with the entry already on disk, provided its content needs no download. Accept replaces the
 * old entry and deletes what it led to, so nothing old is removed before the new file has arrived.
 */
using System;
using Roded.Debugging;

namespace Roded.Downloads.Requests;

/// <summary>
/// Asks which file is the newest version of another, and downloads that. Listeners hear of the file itself. The old copy stays until the
/// new one is complete, or while the server is away.
/// </summary>
[AssetRequest(ManifestEntry.RequestExtension)]
public sealed class ManifestRequest(string relativePath) : AssetDownloadRequest(relativePath)
{
    public const string NewManifestPersistentPostfix = "__NEW";

    /// <summary>The file that it leads to, for developers.</summary>
    public string ChildPath { get; private set; } = "[Not Started]";

    public ManifestEntry NewManifest { get; private set; }

    /// <summary>
    /// The entry is downloaded to its own name with the postfix added, "a.b" to "a.b__NEW", so the
    /// one at RelativePath can still be read for comparison.
    /// </summary>
    protected override string StoredName => RelativePath + NewManifestPersistentPostfix;

    /// <summary>
    /// Also true while there is no server manifest at all, because null is not true.
    /// </summary>
    protected override bool IsUnlisted => ManifestManager.ServerManifest?.Contains(RelativePath) != true;

    public override AssetDownloadRequest Clone(string relativePath) => new ManifestRequest(relativePath);

    protected override void OnSuccess()
    {
        var current = ManifestEntry.LoadFromDisk(RelativePath);
        // If the entry hasn't changed, nothing is downloaded.
        NewManifest = ManifestEntry.LoadFromDisk(StoredName) ?? current;
        // False means there was no entry, or no request could be made for its path; only then does
        // this request itself report a failure.
        if (!TryHandOver(NewManifest, current))
        {
            ChildPath = "[Manifest Error]";
            Files.PersistentAssets.Folder.Delete(StoredName);
            base.OnFail(FailReason.ManifestOfflineRequiresDownload);
        }
    }

    protected override void OnFail(FailReason reason)
    {
        // A cancelled request must not start a child, so its entry is not even looked up. A
        // missing entry gives null, which differs from false and fails like one that still needs a
        // download.
        var stored = reason == FailReason.Cancelled ? null : ManifestEntry.LoadFromDisk(RelativePath);
        if (stored?.RequiresContentDownload() != false || !TryHandOver(stored, stored))
        {
            base.OnFail(reason == FailReason.CannotConnectToInternet ? FailReason.ManifestOfflineRequiresDownload : reason);
        }
    }

    private bool TryHandOver(ManifestEntry entry, ManifestEntry current)
    {
        if (entry is null || CreateChild(entry.RelativePath) is not { } child)
        {
            return false;
        }
        (ChildPath, child.IsChild, child.IsForced) = (entry.RelativePath, true, entry.RequiresContentDownload());
        // Both handlers are attached before the child starts, so even a child that finishes at
        // once is accepted and its temporary entry deleted.
        child.OnSucceeded += _ => Accept(entry, current);
        child.OnCompleted += _ => Files.PersistentAssets.Folder.Delete(StoredName);
        CombineCallbacks(child, this);
        Dispose();
        child.StartDownload();
        return true;
    }

    private static AssetDownloadRequest CreateChild(string path)
    {
        try
        {
            return CreateRequest(path);
        }
        catch (Exception exception) when (exception is InvalidOperationException or NotSupportedException)
        {
            // A path with no extension or an unsupported one becomes null here, so a bad entry
            // ends as a failed request and not as an exception. Other exceptions pass through.
            Devorni.LogWarning(nameof(ManifestRequest), exception.Message);
            return null;
        }
    }

    private void Accept(ManifestEntry entry, ManifestEntry current)
    {
        if (entry.FilePath == RelativePath)
        {
            return;
        }
        entry.OverwriteAssetManifest();
        Files.PersistentAssets.Copy(entry.FilePath, RelativePath);
        // After a failed download both arguments are the same entry, so nothing is deleted. If the
        // old entry led to "a1.png" and the new one to "a2.png", a1.png and its asset manifest go.
        if (current is not null && current.RelativePath != entry.RelativePath)
        {
            Files.PersistentAssets.Folder.Delete(current.RelativePath);
            Files.PersistentAssets.Folder.Delete(current.AssetManifest);
        }
    }
}

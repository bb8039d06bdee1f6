using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using System.Threading.Tasks;
using Engine.Device;
using Engine.Frame;
using Roded.Debugging;
using Roded.FrameHooks;
using Roded.Networking;

namespace Roded.Downloads.Dlc;

/// <summary>
/// The packs on this device. Each has the signed list beside it with which it was downloaded, and is opened only if its files match that.
/// A new version waits in a folder of its own until the next start, as the old one may be in use, and replaces that in one step.
/// </summary>
internal static class PackShelf
{
    /// <summary>The folder in which new files wait.</summary>
    public const string Arrived = "New/";

    private const string ListEnding = ".pack";

    // A pack in use that nobody wants any more: its files go at the next start.
    private const string GoneEnding = ".gone";

    private static readonly Dictionary<string, DLCManifestData> s_open = [];

    public static DownloadFolder Folder { get; } = new("RodedDownloads");

    /// <summary>The packs that are open, each with its list.</summary>
    public static IEnumerable<(string Pack, DLCManifestData List)> All => s_open.Select(static pack => (pack.Key, pack.Value));

    /// <summary>One can play with it, be it an older version than the one that is wanted.</summary>
    public static bool IsOpen(string pack) => s_open.ContainsKey(pack);

    /// <summary>Called at the start of the game: moves new packs into their place, and opens all that are complete.</summary>
    public static void OpenAll()
    {
        foreach (var gone in FindLists(GoneEnding))
        {
            Sweep(gone, ReadList(gone + GoneEnding));
            Folder.Delete(gone + GoneEnding);
        }
        // Each is read from its first byte to its last, which takes many cores little time.
        var checks = FindLists(ListEnding).Select(static pack => Task.Run(() => (Pack: pack, IsNewWhole: IsWhole(pack, Arrived), IsOldWhole: IsWhole(pack, "")))).ToArray();
        foreach (var (pack, isNewWhole, isOldWhole) in checks.Select(static check => check.Result))
        {
            if (!(isNewWhole && TakePlace(pack) || isOldWhole) || !TryOpen(pack))
            {
                Devorni.LogWarning(nameof(PackShelf), $"The pack \"{pack}\" is damaged and has to be fetched again.");
            }
        }
    }

    /// <summary>
    /// Everything of a pack has come. It is opened at once, unless an older version is in use. The disk may take its time meanwhile.
    /// </summary>
    /// <param name="signed">The list by which it was fetched.</param>
    /// <param name="completed">Told whether the disk took it.</param>
    public static void Add(string pack, string signed, Action<bool> completed)
    {
        var isInUse = IsOpen(pack);
        var work = Task.Run(() => Put(pack, signed) && (isInUse || TakePlace(pack)));
        work.OnMainThread(_ => completed(work.Result && (isInUse || TryOpen(pack))));
    }

    /// <summary>Whether a part of the pack was downloaded earlier.</summary>
    public static bool HasBegun(IEnumerable<DLCManifestFileData> bundles)
        => bundles.Select(static bundle => Folder.PathOf(Arrived + bundle.Name)).Any(static path => File.Exists(path) || File.Exists(path + DownloadFolder.PartEnding));

    /// <summary>Deletes a pack. Files in use are deleted at the next start. False if the disk kept any.</summary>
    public static bool Delete(string pack)
    {
        var isGone = Folder.Delete(Arrived + pack + ListEnding);
        var list = ReadList(pack + ListEnding);
        if (!IsOpen(pack) || !Folder.Exists(pack + ListEnding))
        {
            return isGone & Sweep(pack, list) & Folder.Delete(pack + ListEnding);
        }
        try
        {
            File.Move(Folder.PathOf(pack + ListEnding), Folder.PathOf(pack + GoneEnding), overwrite: true);
            return isGone;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private static string[] FindLists(string ending)
        => [.. Folder.Files.Where(name => name.EndsWith(ending, StringComparison.Ordinal)).Select(static name => Path.GetFileNameWithoutExtension(name)).Distinct()];

    // On any thread.
    private static DLCManifestData ReadList(string name)
    {
        try
        {
            return Folder.Exists(name) ? PackServer.Read(File.ReadAllText(Folder.PathOf(name))) : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static IEnumerable<DLCManifestFileData> BundlesOf(string pack, DLCManifestData list)
        => list?.BundlesOf(pack) ?? [];

    // Files that are the same in both versions may still lie in the place of the old one.
    private static bool IsWhole(string pack, string place)
        => ReadList(place + pack + ListEnding) is { } list && BundlesOf(pack, list).Any()
            && BundlesOf(pack, list).All(bundle => (place.Length > 0 && IsWhole(place + bundle.Name, bundle)) || IsWhole(bundle.Name, bundle));

    private static bool IsWhole(string name, DLCManifestFileData bundle)
        => Folder.Exists(name) && bundle.Sha256 is not null && DLCManifest.AreHashesEqual(bundle.Sha256, CryptographyHelper.Sha256(Folder.PathOf(name)));

    private static bool Put(string pack, string signed)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Folder.PathOf(Arrived + pack + ListEnding))!);
            UserFiles.Replace(Folder.PathOf(Arrived + pack + ListEnding), Encoding.UTF8.GetBytes(signed));
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    // The list comes last: until then the next start does it again.
    private static bool TakePlace(string pack)
    {
        try
        {
            var (before, now) = (ReadList(pack + ListEnding), ReadList(Arrived + pack + ListEnding));
            foreach (var name in BundlesOf(pack, now).Select(static bundle => bundle.Name).Where(static name => Folder.Exists(Arrived + name)))
            {
                File.Move(Folder.PathOf(Arrived + name), Folder.PathOf(name), overwrite: true);
            }
            File.Move(Folder.PathOf(Arrived + pack + ListEnding), Folder.PathOf(pack + ListEnding), overwrite: true);
            Sweep(pack, before);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Devorni.LogWarning(nameof(PackShelf), $"The pack \"{pack}\" can't be put into its place: {exception.Message}");
            return false;
        }
    }

    // Deletes the files that only an old list names.
    private static bool Sweep(string pack, DLCManifestData before)
    {
        var kept = FindLists(ListEnding).SelectMany(static other => BundlesOf(other, ReadList(other + ListEnding))).Select(static bundle => bundle.Name).ToHashSet();
        return BundlesOf(pack, before).Select(static bundle => bundle.Name).Where(name => !kept.Contains(name)).Aggregate(true, static (isGone, name) => Folder.Delete(name) & isGone);
    }

    private static bool TryOpen(string pack)
    {
        var list = ReadList(pack + ListEnding);
        var bundles = BundlesOf(pack, list).Select(static bundle => SyncBundleProvider.Provide(Folder.PathOf(bundle.Name))).ToArray();
        if (bundles.Contains(null))
        {
            Array.ForEach(bundles, static bundle => bundle?.Release());
            return false;
        }
        s_open[pack] = list;
        return true;
    }

    // The engine has closed the packs, and the next start looks for them again.
    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => s_open.Clear();
}

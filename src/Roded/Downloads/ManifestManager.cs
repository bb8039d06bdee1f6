using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Objects;
using Roded.Downloads.Requests;

namespace Roded.Downloads;

/// <summary>
/// Keeps files like those of a server: it knows what is there and what is wanted here, and fetches what has changed. Without the
/// server, what was known last counts.
/// </summary>
public static class ManifestManager
{
    private const string BulkTag = "ManifestManagerBulkRequest";

    /// <summary>Both lists are there.</summary>
    public static event Action OnInitialized;

    /// <summary>All that was asked for has been tried.</summary>
    public static event Action DownloadComplete;

    public static bool IsInitialized { get; private set; }

    public static bool IsInitializing { get; private set; }

    /// <summary>Null before the first time.</summary>
    public static ServerManifest ServerManifest { get; private set; }

    public static LocalManifest LocalManifest { get; private set; }

    /// <summary>The last one, or null.</summary>
    public static BulkRequest BulkRequest { get; private set; }

    public static float UpdateProgress => BulkRequest?.Progress ?? 0;

    public static bool IsUpdating => IsInitializing || BulkRequest is { IsDownloading: true };

    /// <summary>What is wanted here and missing, or another version than the server's.</summary>
    public static IReadOnlyList<string> OutdatedFiles
        => LocalManifest is null ? [] : [.. LocalManifest.Keys.Where(static path => !LocalManifest[path].Exists || !Files.Exists(path) || (ServerManifest[path] is { } data && data.Hash != LocalManifest[path].Hash))];

    public static void InitializeManifest()
    {
        if (IsInitializing)
        {
            return;
        }
        IsInitializing = true;
        LocalManifest = new LocalManifest();
        LocalManifest.Load();
        if (!Reachability.IsInternetReachable || AssetLocator.GetRemoteUri(ServerManifest.Filename) is null)
        {
            AssetDownloaderTelemetry.LogEvent(nameof(ManifestErrors.InternetNotAvailable), null);
            LoadManifest();
            return;
        }
        var request = RequestFactory.CreateRequest(ServerManifest.Filename);
        request.OnFailed += static _ => AssetDownloaderTelemetry.LogEvent(nameof(ManifestErrors.ServerNotAvailable), new Dictionary<string, string> { ["RemoteHost"] = AssetDownloaderConfiguration.RemoteHost });
        request.OnCompleted += static _ => LoadManifest();
        request.StartDownload();
    }

    /// <summary>Bundles are made for one system, all else for every one.</summary>
    public static bool IsFileForCurrentPlatform(string file) => !AssetLocator.IsBundle(file) || AssetLocator.BundleIsForCurrentPlatform(file);

    public static void UpdateFile(string path, Action<AssetDownloadRequest> onFileStartDownload = null) => UpdateFiles([path], onFileStartDownload);

    public static void UpdateFiles(IReadOnlyList<string> paths, Action<AssetDownloadRequest> onFileStartDownload = null)
    {
        string[] wanted = [.. paths.Where(static path => LocalManifest?.Contains(path) == true)];
        if (wanted.Length == 0)
        {
            Guard.Raise(DownloadComplete);
            return;
        }
        foreach (var path in wanted)
        {
            LocalManifest[path].Downloading = true;
        }
        var request = BulkRequest.CreateOrGetRequest(BulkTag, wanted);
        if (request == BulkRequest)
        {
            return;
        }
        BulkRequest = request;
        request.AbortOnChildRequestFailed = false;
        request.OnFileStartDownload += onFileStartDownload;
        request.OnChildRequestSucceeded += static child => LocalManifest.Arrive(child.RelativePath);
        request.OnFailed += _ => AssetDownloaderTelemetry.LogEvent(nameof(ManifestErrors.ServerMissingFile), new Dictionary<string, string> { ["RemoteUri"] = request.FailingRequest?.RemoteUri ?? "" });
        request.OnCompleted += _ =>
        {
            foreach (var path in LocalManifest.ActiveDownloads.ToArray())
            {
                LocalManifest[path].Downloading = false;
            }
            Guard.Raise(DownloadComplete);
        };
        request.StartDownload();
    }

    public static void UpdateAllOutdated() => UpdateFiles(OutdatedFiles);

    /// <summary>For developers: everything that the server has.</summary>
    public static void DownloadAll()
    {
        if (BuildInfo.IsDevelopmentBuild && IsInitialized)
        {
            foreach (var path in ServerManifest.Keys.Where(static path => !LocalManifest.Contains(path)))
            {
                LocalManifest.AddFromServerManifest(path, saveImmediate: false);
            }
            LocalManifest.Save();
            UpdateAllOutdated();
        }
    }

    private static void LoadManifest()
    {
        ServerManifest = new ServerManifest();
        ServerManifest.Load();
        (IsInitialized, IsInitializing) = (true, false);
        if (!Files.PersistentAssets.Exists(ServerManifest.Filename))
        {
            AssetDownloaderTelemetry.LogEvent(nameof(ManifestErrors.ServerManifestMissing), null);
        }
        Guard.Raise(OnInitialized);
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        (IsInitialized, IsInitializing, ServerManifest, LocalManifest, BulkRequest) = (false, false, null, null, null);
        (OnInitialized, DownloadComplete) = (null, null);
    }
}

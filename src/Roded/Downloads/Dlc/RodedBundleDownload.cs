using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Objects;
using Roded.Analytics;
using Roded.Configurations;
using Roded.FrameHooks;
using Roded.Hardware;
using Roded.Networking;
using Roded.Services;

namespace Roded.Downloads.Dlc;

/// <summary>Reports that a pack couldn't be downloaded: the reason, the server's status or 0, a text for developers, and telemetry.</summary>
public delegate void PackDownloadFailed(RequestErrorType type, int responseCode, string message, TelemetryData telemetryData);

/// <summary>
/// Downloads the bundles of packs, a few at a time for all packs together. The server's signed list says which hash each bundle must have;
/// it is kept beside the pack.
/// </summary>
public static class RodedBundleDownload
{
    public const string CancelledErrorMessage = "Cancelled web request.";

    /// <summary>The bytes that must stay free on the disk.</summary>
    public const long DeviceDiskSpaceBuffer = 100_000_000;

    private static readonly List<PackWebRequestData> s_packRequests = [];

    // Packs that wait for the server's list, each with an action that cancels its download.
    private static readonly Dictionary<string, Action> s_asked = [];

    private static bool s_downloading;
    private static long s_projectedDiskSpaceUsage = DeviceDiskSpaceBuffer;

    public static string FileSaveDirectory => PackShelf.Folder.Root;

    private static DLCService Service => CoreServices.Get<IDLCService>() as DLCService;

    /// <param name="progress">Is told the progress, from 0 to 1, when it changes.</param>
    /// <param name="success">Is told the paths, and the telemetry unless the pack was there already.</param>
    public static void Download(string packName, Action<IReadOnlyList<PackPathData>, TelemetryData> success, PackDownloadFailed failure, Action<float> progress, bool fireStartTelemetryEvent)
    {
        var service = Service;
        if (service.IsRodedDownloadPackDownloaded(packName))
        {
            progress(1);
            success(GetBundlePaths(packName, service), null);
            return;
        }
        if (PackServer.AddressOf(PackServer.ManifestName, service) is null)
        {
            failure(RequestErrorType.PackNotFoundLocally, 0, "There is no server to ask.", null);
            return;
        }
        // The server may have another version than the game knew of when it was made.
        var work = new Work(packName, success, failure, progress, new TelemetryData(packName, TelemetryDataType.Pack));
        if (fireStartTelemetryEvent)
        {
            work.Telemetry.LogStartEvent();
        }
        work.Telemetry.StartTotalTime();
        void Cancel() => work.Fail(RequestErrorType.Cancelled, CancelledErrorMessage);
        Action cancel = Cancel;
        s_asked[packName] = cancel;
        if (service.Configuration.GetUseIpValidation())
        {
            PublicAddress.Find(IfAlive(service.GetSettings())?.PublicAddressService, Ask, Fail);
        }
        else
        {
            Ask();
        }

        void Ask() => PackServer.GetManifest(service, signed => Answer(() =>
        {
            service.Take(signed);
            Start(work, signed, service);
        }), Fail);

        void Fail(RequestErrorType type, int code, string message) => Answer(() => work.Fail(type, message, code));

        // After a cancellation nobody waits for it, or somebody for the answer to another question.
        void Answer(Action goOn)
        {
            if (s_asked.GetValueOrDefault(packName) == cancel)
            {
                s_asked.Remove(packName);
                goOn();
            }
        }
    }

    /// <summary>Keeps the parts that have come for the next time.</summary>
    public static void CancelDownload(string packName)
    {
        if (s_asked.Remove(packName, out var cancel))
        {
            cancel();
            return;
        }
        if (GetPackRequestData(packName) is not { } pack)
        {
            return;
        }
        while (pack.QueuedRequests.TryDequeue(out var waiting))
        {
            pack.ActiveRequests.Add(waiting);
            waiting.WebRequest = null;
        }
        foreach (var request in pack.ActiveRequests.ToArray())
        {
            if (request.WebRequest is { } transfer)
            {
                transfer.Cancel();
            }
            else
            {
                End(pack, request, TransferResult.Cancelled, 0, "");
            }
        }
    }

    /// <summary>Null for a pack that isn't being fetched.</summary>
    public static TelemetryData GetPackTelemetryData(string packName) => GetPackRequestData(packName)?.TelemetryData;

    public static PackWebRequestData GetPackRequestData(string packName) => s_packRequests.Find(pack => pack.PackName == packName);

    public static void DeletePack(string packName, LocalDLCManifest localManifest) => DeleteObsoleteContent([packName], localManifest);

    /// <summary>Packs in use are deleted at the next start.</summary>
    public static void DeleteObsoleteContent(IEnumerable<string> packs, LocalDLCManifest localManifest)
    {
        foreach (var pack in packs.ToArray())
        {
            var isGone = PackShelf.Delete(pack);
            foreach (var bundle in localManifest.Data.DLCPacks.GetValueOrDefault(pack)?.Values.SelectMany(static content => content.Bundles) ?? [])
            {
                TellRemoved(bundle.Name, isGone);
            }
            localManifest.Data.RemovePack(pack);
            localManifest.SetDirty();
        }
    }

    internal static void TellRemoved(string bundle, bool isGone) => RodedTelemetry.LogEvent("RemoveDLCBundle", new Dictionary<string, string>
    {
        ["pack_name"] = bundle,
        ["result"] = isGone ? "Success" : "BundleDeleteError",
        ["error_message"] = isGone ? "N/A" : "The disk keeps it.",
    }, ignoreWhitelist: false);

    private static void Start(Work work, string signed, DLCService service)
    {
        // This very list will lie beside the pack and say at each start whether it is whole.
        var list = PackServer.Read(signed);
        var bundles = list.BundlesOf(work.PackName).ToArray();
        if (bundles.Length == 0)
        {
            work.Fail(RequestErrorType.InvalidPackName, "The server has no such pack any more.");
            return;
        }
        if (!Array.TrueForAll(bundles, static bundle => DownloadFolder.IsGoodName(bundle.Name)))
        {
            work.Fail(RequestErrorType.InvalidHash, "The list has names that are none.");
            return;
        }
        var missing = service.LocalDLCManifest.GetOutOfDateOrMissingContent(list, work.PackName).SelectMany(static content => content.Value.Bundles).ToArray();
        if (missing.Length == 0)
        {
            Finish(work, signed, service);
            return;
        }
        var records = Array.ConvertAll(missing, static file => new TelemetryData(file.Name, TelemetryDataType.Bundle));
        foreach (var record in records)
        {
            record.LogStartEvent();
            record.StartTotalTime();
            work.Telemetry.AddChild(record);
        }
        var size = missing.All(static file => file.Size is not null) ? missing.Sum(static file => file.Size.Value) : (long)service.GetPackSize(work.PackName);
        if (size + s_projectedDiskSpaceUsage >= DataServerClientCache.GetAvailableFreeSpace(CoreServices.Get<IHardwareService>()))
        {
            work.Fail(RequestErrorType.StorageFull, "Insufficient local storage");
            return;
        }
        s_projectedDiskSpaceUsage += size;
        var pack = new PackWebRequestData(work.PackName, (ulong)size, work.Telemetry) { Updated = work.Progress, Ended = OnEnded };
        foreach (var (file, record) in missing.Zip(records))
        {
            var order = new TransferOrder(PackServer.AddressOf(file.Name, service), PackShelf.Folder, PackShelf.Arrived + file.Name) { Size = file.Size ?? -1, Hash = file.Sha256 ?? "" };
            pack.QueuedRequests.Enqueue(new ContentWebRequestData(file, order, record));
        }
        s_packRequests.Add(pack);
        TryStartWebRequests(pack);

        void OnEnded(RequestErrorType error, int code, string message)
        {
            // The bundle no longer needs room: it has been written, or won't be.
            s_projectedDiskSpaceUsage -= size;
            if (error == RequestErrorType.None)
            {
                Finish(work, signed, service);
            }
            else
            {
                work.Fail(error, message, code);
            }
        }
    }

    private static void Finish(Work work, string signed, DLCService service) => service.Add(work.PackName, signed, isThere =>
    {
        if (isThere)
        {
            work.Progress(1);
            work.Success(GetBundlePaths(work.PackName, service), work.Telemetry);
        }
        else
        {
            work.Fail(RequestErrorType.StorageFull, "The pack can't be put into its place.");
        }
    });

    private static PackPathData[] GetBundlePaths(string packName, DLCService service)
        => [.. (service.LocalDLCManifest.Data.DLCPacks.GetValueOrDefault(packName) ?? []).Select(static content =>
        {
            var data = new PackPathData(content.Key);
            foreach (var bundle in content.Value.Bundles.Where(static bundle => PackShelf.Folder.Exists(bundle.Name)))
            {
                data.AddBundlePathData(bundle.Name, PackShelf.Folder.PathOf(bundle.Name), 0);
            }
            return data;
        })];

    // The next bundle of the same pack comes first, and then those of others.
    private static void TryStartWebRequests(PackWebRequestData own)
    {
        var service = Service;
        var limit = service.Configuration.GetConcurrentWebRequestLimit() is var configured and not -1 ? configured : IfAlive(service.GetSettings())?.ConcurrentDownloadLimit ?? DLCSettings.DefaultConcurrentDownloadLimit;
        foreach (var pack in s_packRequests.OrderBy(pack => pack != own).ToArray())
        {
            while (s_packRequests.Sum(static other => other.ActiveRequests.Count) < Math.Max(limit, 1) && pack.QueuedRequests.TryDequeue(out var request))
            {
                pack.ActiveRequests.Add(request);
                request.WebRequest = Transfer.Start(request.Order, transfer => End(pack, request, transfer.Result, transfer.ResponseCode, transfer.Error));
            }
        }
        Watch(s_packRequests.Count > 0);
    }

    private static void Watch(bool isDownloading)
    {
        if (s_downloading == isDownloading)
        {
            return;
        }
        s_downloading = isDownloading;
        if (isDownloading)
        {
            PlayerLoopHooks.AddSubsystem<UpdatePhase>(typeof(RodedBundleDownload), Update);
        }
        else
        {
            PlayerLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(RodedBundleDownload));
        }
    }

    private static void Update()
    {
        foreach (var pack in s_packRequests.ToArray())
        {
            var isNew = false;
            foreach (var request in pack.ActiveRequests)
            {
                var received = (ulong)(request.WebRequest?.Received ?? 0);
                isNew |= request.DownloadedBytes != received;
                request.DownloadedBytes = received;
                request.TelemetryData.Size = (int)(received / 1000);
            }
            if (isNew)
            {
                Guard.Raise(pack.Updated, pack.GetDownloadProgress());
            }
        }
    }

    private static void End(PackWebRequestData pack, ContentWebRequestData request, TransferResult result, int code, string message)
    {
        pack.ActiveRequests.Remove(request);
        pack.CompletedDownloadBytes += (ulong)(request.WebRequest?.Received ?? 0);
        var (error, text) = result switch
        {
            TransferResult.Success => (RequestErrorType.None, ""),
            TransferResult.Cancelled => (RequestErrorType.Cancelled, CancelledErrorMessage),
            TransferResult.StorageError => (RequestErrorType.StorageFull, message),
            TransferResult.DataProcessingError => (RequestErrorType.InvalidHash, "Download hash does not match what was expected."),
            _ => (RequestErrorType.ServerConnectionError, message),
        };
        request.TelemetryData.Size = (int)((request.WebRequest?.Received ?? 0) / 1000);
        request.TelemetryData.SetResult(error == RequestErrorType.None ? "Success" : error.ToString());
        (request.TelemetryData.ErrorMessage, request.TelemetryData.ResponseCode) = (text, code);
        request.TelemetryData.EndTotalTime();
        request.TelemetryData.LogCompleteEvent();
        if (error != RequestErrorType.None)
        {
            pack.Error = (error, code, text);
        }
        if (pack.ActiveRequests.Count == 0 && pack.QueuedRequests.Count == 0)
        {
            s_packRequests.Remove(pack);
            pack.Ended(pack.Error.Type, pack.Error.Code, pack.Error.Message);
        }
        TryStartWebRequests(pack);
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        s_packRequests.Clear();
        s_asked.Clear();
        (s_downloading, s_projectedDiskSpaceUsage) = (false, DeviceDiskSpaceBuffer);
    }

    private sealed record Work(string PackName, Action<IReadOnlyList<PackPathData>, TelemetryData> Success, PackDownloadFailed Failure, Action<float> Progress, TelemetryData Telemetry)
    {
        public void Fail(RequestErrorType type, string message, int code = 0) => Failure(type, code, message, Telemetry);
    }
}

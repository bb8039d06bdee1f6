/*
 * Keeps three things in step: the list of bundles the game wants, the list of those on the device,
 * and the requests for packs. The constructor opens the packs that are here and loads both lists.
 * Downloads then go through DownloadPack or DownloadPacks into Start, which enforces the size
 * limit and registers the request. A finished pack comes back through Add, which records it in the
 * local list. A newer list comes through Take, and may set off updates and the removal of packs it
 * no longer names.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Assets;
using Engine.Objects;
using Roded.Debugging;
using Roded.UserData;

namespace Roded.Downloads.Dlc;

/// <summary>
/// Downloads packs of content. Packs that are on the device already are opened when this service is made, before anything in them is
/// needed.
/// </summary>
public abstract class DLCService : IDLCService
{
    /// <summary>Bytes of all packs that are asked for in one run.</summary>
    public const ulong ActiveRequestSizeLimit = 2_000_000_000;

    private const string TooLarge = "More than 2GB of requests cannot be made at one time. Release packs before requesting more.";

    /// <summary>
    /// Requests are found here by pack name. One that has succeeded stays, and its size keeps
    /// counting, until ReleasePack or DeletePack; OnDownloadFailed takes out a failed one.
    /// </summary>
    private readonly List<IDownloadPackRequest> _activeRequests = [];
    private readonly HashSet<string> _packsBeingUpdated = [];

    private DLCSettings _settings;
    private Func<bool> _updateContentOnInitialization;
    private bool _hasAskedForNewerList;
    private bool _isOutOfDateContentUpdated;

    /// <summary>
    /// The order counts: the packs are opened first, the local list is then matched to them, and
    /// only then is the wanted list loaded, because OnGeneratedManifestUpdated compares it with the
    /// local one.
    /// </summary>
    protected DLCService()
    {
        Configuration = Load<DLCConfiguration>();
        LocalDLCManifest = new LocalDLCManifest();
        LocalDLCManifest.Load();
        RequiredDLCManifest = Load<RequiredDLCManifest>();
        PackShelf.OpenAll();
        // Entries whose pack isn't on the shelf are dropped, then the rest is set from the lists
        // kept with the packs, so the shelf wins over what was saved.
        LocalDLCManifest.KeepOnly(PackShelf.All.Select(static pack => pack.Pack));
        LocalDLCManifest.SetContent(PackShelf.All);
        GeneratedDLCManifest = DataAsset.Create<DLCManifest>();
        // Attached before Load, so that an update raised by loading isn't missed; the generic Load
        // helper would leave no room for this.
        GeneratedDLCManifest.Updated += _ => OnGeneratedManifestUpdated();
        GeneratedDLCManifest.Load();
        // The server may have had something newer than the game came with.
        if (PackShelf.All.Select(static pack => pack.List).Where(static list => list.Build == PackServer.Build).MaxBy(static list => list.Published) is { } newest)
        {
            // Lists for other builds are left out above. Take still compares this one with the
            // loaded list, so an older one from the shelf doesn't replace it.
            Take(newest);
        }
        Sharing.SetServer(SharedData.Worlds, PackServer.AddressOf(PackServer.ManifestName, this));
        Sharing.SetServer(SharedData.Address, Configuration.GetUseIpValidation() ? IfAlive(GetSettings())?.PublicAddressService : "");
        Loading.Bringer = new DLCAssetBundleProvider(this);
        if (!Alive(GetSettings()))
        {
            EngineLog.Error($"There are no settings at {DLCSettings.GetResourcesAssetPath()}.");
        }
    }

    /// <summary>
    /// Subscribing is itself the trigger: it may ask the server for a list and start updates at
    /// once, so a handler must be ready to answer before it is added.
    /// </summary>
    public event Func<bool> UpdateContentOnInitialization
    {
        add
        {
            _updateContentOnInitialization += value;
            AskForNewerList();
            UpdateOutOfDateContent();
        }
        remove => _updateContentOnInitialization -= value;
    }

    public DLCConfiguration Configuration { get; }

    public DLCManifest GeneratedDLCManifest { get; }

    public LocalDLCManifest LocalDLCManifest { get; }

    public RequiredDLCManifest RequiredDLCManifest { get; }

    public IDownloadPackRequest DownloadPackAsync(
        string[] packNames, Action<IDownloadPackRequest> downloadSucceeded, Action<string, RequestError> downloadFailed,
        Action<IDownloadPackRequest> downloadUpdated, bool downloadIfMissing, bool displayErrorPopups)
        => DownloadPacks(packNames, new PackCallbacks(downloadSucceeded, downloadFailed, downloadUpdated), downloadIfMissing, displayErrorPopups, isSynchronous: false);

    public IDownloadPackRequest DownloadPackSync(
        string[] packNames, Action<IDownloadPackRequest> downloadSucceeded, Action<string, RequestError> downloadFailed,
        Action<IDownloadPackRequest> downloadUpdated, bool downloadIfMissing, bool displayErrorPopups)
        => DownloadPacks(packNames, new PackCallbacks(downloadSucceeded, downloadFailed, downloadUpdated), downloadIfMissing, displayErrorPopups, isSynchronous: true);

    public IDownloadPackRequest DownloadPackAsync(
        string packName, Action<IDownloadPackRequest> downloadSucceeded, Action<string, RequestError> downloadFailed,
        Action<IDownloadPackRequest> downloadUpdated, bool downloadIfMissing, bool displayErrorPopups)
        => DownloadPack(packName, new PackCallbacks(downloadSucceeded, downloadFailed, downloadUpdated), downloadIfMissing, displayErrorPopups, isSynchronous: false);

    public IDownloadPackRequest DownloadPackSync(
        string packName, Action<IDownloadPackRequest> downloadSucceeded, Action<string, RequestError> downloadFailed,
        Action<IDownloadPackRequest> downloadUpdated, bool downloadIfMissing, bool displayErrorPopups)
        => DownloadPack(packName, new PackCallbacks(downloadSucceeded, downloadFailed, downloadUpdated), downloadIfMissing, displayErrorPopups, isSynchronous: true);

    /// <summary>Before anybody needs it: nothing of it is loaded, and nobody is told when it doesn't come.</summary>
    public IDownloadPackRequest DownloadPackDependenciesAsync(string packName) => DownloadPackAsync(packName, null, null, null, downloadIfMissing: true, displayErrorPopups: false);

    public void CancelDownload(string packName) => FindRequest(packName)?.Cancel();

    public void ReleasePack(string packName)
    {
        if (FindRequest(packName) is { } request)
        {
            Release(request);
        }
    }

    public void DeletePack(string packName)
    {
        RodedBundleDownload.DeletePack(packName, LocalDLCManifest);
        ReleasePack(packName);
    }

    public string[] GetAllPackNames() => Configuration.GetAllPackNames();

    public ulong GetPackSize(string packName) => Configuration.GetPackSize(packName);

    public PackDeliveryMode GetDeliveryMode(string packName) => Configuration.GetDeliveryMode(packName);

    /// <summary>
    /// Stricter than IsPackPlayable: a pack that is open in an old version is playable, but as a
    /// hash differs from the wanted list it doesn't count as downloaded.
    /// </summary>
    public bool IsRodedDownloadPackDownloaded(string packName)
    {
        if (GetDeliveryMode(packName) != PackDeliveryMode.RodedDownload)
        {
            Devorni.LogWarning($"The pack \"{packName}\" is not PackDeliveryMode.RodedDownload but a check was made to see if the content was downloaded. "
                + "It won't be considered downloaded because it's not of type PackDeliveryMode.RodedDownload.");
            return false;
        }
        // A pack counts as there only if its parts are known. One that the server no longer lists stays usable.
        return GeneratedDLCManifest.Data is { } wanted && (wanted.BundlesOf(packName).Any() ? GetOutOfDateOrMissingContent(packName).Count == 0 : IsPackPlayable(packName));
    }

    public bool IsPackPlayable(string packName) => PackShelf.IsOpen(packName);

    public bool IsPackOnItsWay(string packName) => FindRequest(packName)?.Status == RequestStatus.InProgress;

    /// <summary>
    /// Empty also when no wanted list is known, so an empty result alone doesn't mean that the pack
    /// is complete.
    /// </summary>
    public Dictionary<string, DLCManifestContentData> GetOutOfDateOrMissingContent(string packName)
        => GeneratedDLCManifest.Data is { } wanted ? LocalDLCManifest.GetOutOfDateOrMissingContent(wanted, packName) : [];

    public Dictionary<string, Dictionary<string, DLCManifestContentData>> GetOutOfDateContent()
        => GeneratedDLCManifest.Data is { } wanted ? LocalDLCManifest.GetOutOfDateContent(wanted) : [];

    /// <summary>
    /// Loaded at first use and again when the kept object is no longer alive; null if it can't be
    /// loaded, which callers must expect.
    /// </summary>
    [AliveOrNull]
    public DLCSettings GetSettings() => _settings = IfAlive(_settings) ?? IfAlive(Resources.Load<DLCSettings>(DLCSettings.GetResourcesAssetPath()));

    protected abstract IDownloadPackRequest CreateDownloadRequest(string packName);

    /// <summary>Takes a signed list from the server. A list that is older than the known one changes nothing.</summary>
    internal void Take(string signed) => Take(PackServer.Read(signed));

    private void Take(DLCManifestData list)
    {
        var known = GeneratedDLCManifest.Data;
        // A list for another build replaces the known one whatever its time. Within a build,
        // Published must be strictly later in ordinal order, so numbers in it need a fixed width:
        // 10 would sort before 9 and be ignored.
        if (known is null || known.Build != list.Build || string.CompareOrdinal(known.Published, list.Published) < 0)
        {
            GeneratedDLCManifest.Take(list);
        }
    }

    /// <summary>Everything of a pack has come.</summary>
    /// <param name="signed">The list by which it was fetched.</param>
    /// <param name="completed">Told whether the disk took it.</param>
    internal void Add(string packName, string signed, Action<bool> completed) => PackShelf.Add(packName, signed, isThere =>
    {
        // The local list is changed and saved only once the disk has the pack; otherwise it would
        // name bundles that aren't there. The caller is told in both cases.
        if (isThere)
        {
            LocalDLCManifest.SetContent([(packName, PackServer.Read(signed))]);
            LocalDLCManifest.Save();
        }
        completed(isThere);
    });

    /// <summary>Packs that somebody wanted when the game ended before they were here.</summary>
    internal void GoOn()
    {
        foreach (var packName in GetAllPackNames().Where(pack => GetDeliveryMode(pack) == PackDeliveryMode.RodedDownload && !IsPackPlayable(pack)
            && PackShelf.HasBegun(GetOutOfDateOrMissingContent(pack).Values.SelectMany(static content => content.Bundles))))
        {
            DownloadPackAsync(packName, null, null, null, downloadIfMissing: true, displayErrorPopups: false);
        }
    }

    private static T Load<T>() where T : Configurations.DynamicConfiguration, new()
    {
        var configuration = DataAsset.Create<T>();
        configuration.Load();
        return configuration;
    }

    private IDownloadPackRequest FindRequest(string packName) => _activeRequests.Find(request => request.PackName == packName);

    private IDownloadPackRequest DownloadPack(string packName, PackCallbacks callbacks, bool downloadIfMissing, bool displayErrorPopups, bool isSynchronous)
    {
        if (!GetAllPackNames().Contains(packName))
        {
            throw new ArgumentException($"The download request for {packName} has failed because the pack was not found in the DLCPacks.json");
        }
        // A request in the list, running or finished, is used again. Its handlers are attached and
        // its size is counted already, so Start is skipped.
        if (FindRequest(packName) is { } known)
        {
            callbacks.Start(known, downloadIfMissing, displayErrorPopups, isSynchronous);
            return known;
        }
        return Start(CreateDownloadRequest(packName), callbacks, downloadIfMissing, displayErrorPopups, isSynchronous);
    }

    private GroupedDownloadPackRequest DownloadPacks(string[] packNames, PackCallbacks callbacks, bool downloadIfMissing, bool displayErrorPopups, bool isSynchronous)
    {
        // Checked before any request is made, so one unknown name leaves nothing half started.
        if (packNames.Except(GetAllPackNames()).Any())
        {
            throw new ArgumentException($"The download request(s) for '{string.Join(", ", packNames)}' has failed because at least one of the pack(s) was(were) not found in the DLCPacks.json");
        }
        var group = new GroupedDownloadPackRequest(packNames, fireStartTelemetryEvent: true);
        callbacks.AddTo(group);
        foreach (var packName in packNames)
        {
            if (FindRequest(packName) is not { } request)
            {
                request = CreateDownloadRequest(packName);
                request.FireStartTelemetryEvent = false;
            }
            request.AddParent(group);
            group.AddPackRequest(request);
        }
        // Comes before the members start, as Start reports a member that is over the size limit to
        // the group at once.
        group.Begin();
        var own = new PackCallbacks(group.OnPackDownloadSucceeded, group.OnPackDownloadFailed, group.OnPackDownloadUpdated);
        // The copy keeps the loop valid if a member that ends at once changes the group's list.
        foreach (var request in group.Requests.ToArray())
        {
            Start(request, own, downloadIfMissing, displayErrorPopups, isSynchronous);
        }
        return group;
    }

    private IDownloadPackRequest Start(IDownloadPackRequest request, PackCallbacks callbacks, bool downloadIfMissing, bool displayErrorPopups, bool isSynchronous)
    {
        DebugLogger.Log($"DLCService DownloadPack request made for pack: {request.PackName}, is synchronous: {isSynchronous}");
        // The size is checked for new requests only. Active packs of 1.5 billion bytes and a new
        // one of 0.5 billion reach the limit of 2 billion exactly, which is already refused.
        if (!_activeRequests.Contains(request))
        {
            // Counted anew, as the server may have told other sizes meanwhile.
            if (_activeRequests.Append(request).Sum(other => (decimal)GetPackSize(other.PackName)) >= ActiveRequestSizeLimit)
            {
                // The refused request is returned unstarted and unregistered; its error is set
                // only when there is a failure callback to hear of it.
                if (callbacks.Failed is { } failed)
                {
                    Devorni.LogWarning(TooLarge);
                    request.AddError(RequestErrorType.MemoryFull, TooLarge);
                    failed(request.PackName, request.Error);
                }
                return request;
            }
            _activeRequests.Add(request);
        }
        // Removing first keeps a request that passes here again, as a member of a group, from
        // having a handler twice; removing one that isn't attached does nothing.
        request.Failed -= OnDownloadFailed;
        request.Failed += OnDownloadFailed;
        request.Succeeded -= OnDownloadSucceeded;
        request.Succeeded += OnDownloadSucceeded;
        // Last, because the request may end within this call, and the handlers must be there by
        // then.
        callbacks.Start(request, downloadIfMissing, displayErrorPopups, isSynchronous);
        return request;
    }

    private static string Say(RequestError error) => " with requestError(s): " + string.Join("; ", error.Messages);

    private static void OnDownloadSucceeded(IDownloadPackRequest request) => DebugLogger.Log("Download success for pack: " + request.PackName);

    // The next request for the pack begins anew.
    private void OnDownloadFailed(string packName, RequestError error)
    {
        DebugLogger.Log("Download failed for pack: " + packName + Say(error));
        ReleasePack(packName);
    }

    private void Release(IDownloadPackRequest request)
    {
        _activeRequests.Remove(request);
        request.Dispose();
    }

    private void AskForNewerList()
    {
        if (!_hasAskedForNewerList && PackShelf.All.Any() && PackServer.AddressOf(PackServer.ManifestName, this) is not null)
        {
            // Set before the answer is there, so further subscribers don't ask again, not even
            // after a failure. With no pack on the shelf or no address it stays unset, and a later
            // subscriber may ask.
            _hasAskedForNewerList = true;
            PackServer.GetManifest(this, Take, static (_, _, message) => Devorni.Log($"There is no newer list of packs: {message}"));
        }
    }

    private void OnGeneratedManifestUpdated()
    {
        UpdateOutOfDateContent();
        // An empty list, or that of another build, doesn't say what can be deleted.
        if (GeneratedDLCManifest.Data is { DLCPacks.Count: > 0 } wanted && wanted.Build == PackServer.Build)
        {
            // GetMissingPacks also names packs of which only some content is no longer listed; the
            // filter leaves those out. If x and y are here and the list has only x, the pack
            // stays.
            RodedBundleDownload.DeleteObsoleteContent(wanted.GetMissingPacks(LocalDLCManifest.Data).Keys.Where(pack => !wanted.DLCPacks.ContainsKey(pack)), LocalDLCManifest);
        }
    }

    // The old one is played until the next start.
    private void UpdateOutOfDateContent()
    {
        // The handlers are asked last, and only if no round of updates is running or done. With
        // several, each is called but the last one's answer counts; without any the result is
        // null, which counts as no.
        if (_isOutOfDateContentUpdated || _packsBeingUpdated.Count > 0 || _updateContentOnInitialization?.Invoke() != true)
        {
            DebugLogger.Log("Not updating out of date content because of one of the following: "
                + $"updated already: {_isOutOfDateContentUpdated}, on its way: {_packsBeingUpdated.Count}, wanted by somebody: {_updateContentOnInitialization is not null}");
            return;
        }
        // A newer version may have its bundles under other names.
        foreach (var packName in GetOutOfDateContent().Keys.Union(LocalDLCManifest.Data.DLCPacks.Keys.Where(pack => GetOutOfDateOrMissingContent(pack).Count > 0)).ToArray())
        {
            // Entered before the download begins, as OnUpdated may run within that call.
            _packsBeingUpdated.Add(packName);
            DownloadPackAsync(packName, _ => OnUpdated(packName, "Out of date content updated: " + packName),
                (_, error) => OnUpdated(packName, "Out of date content failed to update: " + packName + Say(error)), null, downloadIfMissing: true, displayErrorPopups: false);
        }

        // Failure counts as an end too. Of three packs the third to end sets the flag, and a
        // failed one isn't tried again by this method.
        void OnUpdated(string packName, string message)
        {
            DebugLogger.Log(message);
            _packsBeingUpdated.Remove(packName);
            _isOutOfDateContentUpdated = _packsBeingUpdated.Count == 0;
        }
    }
}

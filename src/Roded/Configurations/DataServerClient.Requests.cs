/*
 * Gathers requests for documents, asks the server for many of them in one web request and hands
 * out the answers. QueueRequest keeps one entry per key and starts a routine that waits a second;
 * DispatchQueuedRequests then picks the unsent ones and RequestDataForKeys asks for them. OnAnswer
 * has the text read on another thread, and ParseData completes the requests on the main one.
 * Errors, timeouts and a lost network go through HandleSendingError. Nothing is sent before
 * ABTestingInitialized has been set to true.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using Engine.Device;
using Engine.Objects;
using Roded.Configurations.Initialization;
using Roded.Debugging;
using Roded.FrameHooks;
using Roded.Json;
using Roded.Networking;
using Roded.Projects;
using Roded.UserData;

namespace Roded.Configurations;

/// <summary>How two questions for the same document get on.</summary>
public enum DataServerCallbackMode
{
    /// <summary>The second fails.</summary>
    Single = 0,

    /// <summary>Both requests get the answer.</summary>
    Additive = 1,
}

public sealed partial class DataServerClient
{
    private const string Tag = nameof(DataServerClient);
    private const string QueryKey = "query";
    /// <summary>
    /// Stands in an answer for a document that has not changed; TakeAnswer then reads the cached
    /// one.
    /// </summary>
    private const string Unchanged = JsonFile.HashKey + ":same";
    private const string ConfigVersionKey = "CONFIG_VERSION";

    /// <summary>Seconds.</summary>
    private const int RequestTimeout = 10;

    // Questions that come within a second go together.
    private const float TimeToGather = 1;
    /// <summary>
    /// Further keys wait for the next round: 450 go as 200, 200 and 50, a second apart.
    /// </summary>
    private const int MostKeysAtOnce = 200;

    private static bool _abTestingInitialized;

    private readonly OrderedDictionary<string, string> _parameters = [];
    /// <summary>
    /// One entry for each key, kept until its answer comes or the request is canceled. An error
    /// alone does not remove it.
    /// </summary>
    private readonly OrderedDictionary<string, DataServerRequest> _requests = [];
    private readonly List<IParameterProvider> _parameterProviders = [];

    private DataServerClientConfiguration _configuration;
    private DataServerCallbackMode _callbackMode;
    private bool _isInternetReachable = true;
    private bool _isProcessingQueue;
    /// <summary>
    /// Web requests still without a handled answer. OnFrame watches the time while it is above
    /// zero.
    /// </summary>
    private int _waitingForRequests;
    private double _timeoutTime;

    // Answers to what was asked before the network went don't count.
    private int _connection;

    /// <summary>Requests wait until it is known to which test group the player belongs.</summary>
    public static bool ABTestingInitialized { set => _abTestingInitialized = value; }

    public bool IsInitialized { get; private set; }

    /// <summary>
    /// May be called again: the configuration is kept while it is alive, and parameters and mode
    /// are set anew. Until it has run, DispatchLater starts nothing and requests stay in the queue.
    /// </summary>
    public void Initialize(ConfigurationsSettings settings, string address = "", DataServerCallbackMode callbackMode = DataServerCallbackMode.Additive)
    {
        ArgumentNullException.ThrowIfNull(settings);
        if (!Alive(_configuration))
        {
            _configuration = DataAsset.Create<DataServerClientConfiguration>();
            _configuration.Updated += _ => NameServer();
            _configuration.Load();
        }
        _parameters[ParameterKeys.VersionKey] = App.Options.Version;
        _parameters["b"] = settings.BrandName;
        _parameters["a"] = settings.AppName;
        _parameters["p"] = "GooglePlay" + UniqueProjectIdentifier.GlobalIdentifier;
        if (RodedInternetReachability.Instance is { } internet)
        {
            // Removed first, so that a second Initialize does not subscribe twice.
            internet.ReachabilityChanged -= OnReachabilityChanged;
            internet.ReachabilityChanged += OnReachabilityChanged;
        }
        // Reads the version parameter, so it has to come after that is set.
        CheckConfigVersion();
        NameServer();
        _callbackMode = callbackMode;
        IsInitialized = true;
        Guard.Raise(s_onDataServerInitialized);
    }

    private string Server => BuildInfo.IsDevelopmentBuild ? _configuration.DevelopmentURL : _configuration.ProductionURL;

    public void Add(IParameterProvider provider)
    {
        ArgumentNullException.ThrowIfNull(provider);
        if (!_parameterProviders.Contains(provider))
        {
            _parameterProviders.Add(provider);
        }
    }

    public void Remove(IParameterProvider provider)
    {
        ArgumentNullException.ThrowIfNull(provider);
        _parameterProviders.Remove(provider);
    }

    public void Request(DataServerRequest request) => QueueRequest(request);

    public void QueueRequest(DataServerRequest request)
    {
        if (!_requests.TryGetValue(request.Key, out var queued))
        {
            _requests[request.Key] = request;
        }
        else if (_callbackMode == DataServerCallbackMode.Additive)
        {
            // Also when the queued one is already sent: the newcomer shares its answer.
            queued.Join(request);
        }
        else
        {
            request.SetError(DataServerRequestError.Duplicate, $"DataServerClient: Duplicate Request Already in Queue: {request.Key}");
            request.RequestComplete();
        }
        DispatchLater();
    }

    protected override void OnFrame()
    {
        // Asked at 100 seconds, a request fails in the first frame after 110. HandleSendingError
        // sets the count to zero, so this happens once.
        if (_waitingForRequests > 0 && Clock.RealTime > _timeoutTime)
        {
            HandleSendingError(DataServerRequestError.Unknown, $"DataServerClient: Request timeout:{RequestTimeout}");
        }
    }

    private void NameServer() => Sharing.SetServer(SharedData.Settings, IsOffline ? "" : Server);

    private void DispatchLater()
    {
        if (IsInitialized && _requests.Values.Any(static request => !request.IsSent))
        {
            // Several routines may wait at the same time. The first to wake sends what there is,
            // up to the limit, and the others return when they find nothing unsent.
            StartRoutine(DispatchAfterGathering());
        }
    }

    private IEnumerator DispatchAfterGathering()
    {
        // Goes round again for keys beyond the limit and for those that came meanwhile.
        do
        {
            yield return new WaitRealSeconds(TimeToGather);
            DispatchQueuedRequests();
        }
        while (_abTestingInitialized && _isInternetReachable && _waitingForRequests > 0 && _requests.Values.Any(static request => !request.IsSent));
    }

    private void DispatchQueuedRequests()
    {
        if (!_abTestingInitialized || _requests.Values.All(static request => request.IsSent))
        {
            return;
        }
        if (!IsInternetReachable())
        {
            Disconnect();
            return;
        }
        if (_isProcessingQueue)
        {
            return;
        }
        // Before the choice, so that canceled requests are not sent and take no place among the
        // 200.
        RemoveCanceled();
        var asked = _requests.Values.Where(static request => !request.IsSent).Take(MostKeysAtOnce).ToArray();
        foreach (var request in asked)
        {
            // Marked before sending, so that the next round does not pick it again.
            request.IsSent = true;
        }
        // A request that has a hash sends it along, as key:hash, which lets the server answer with
        // Unchanged.
        RequestDataForKeys([.. asked.Select(static request => request.Hash.Length > 0 ? $"{request.Key}:{request.Hash}" : request.Key)]);
    }

    private void RequestDataForKeys(ArrayList keys)
    {
        if (keys.Count == 0)
        {
            Devorni.Log(Tag, "RequestDataForKeys: Keys list is null or empty");
            return;
        }
        // The parameters come in the order in which they were first set, and last comes s with the
        // keys as a JSON list.
        var question = $"{QueryKey}?{string.Join('&', _parameters.Select(static parameter => $"{parameter.Key}={Uri.EscapeDataString(parameter.Value)}"))}"
            + $"&{ParameterKeys.QueryParameterKey}={Uri.EscapeDataString(RodedJson.JSONEncode(keys).Replace(" ", "", StringComparison.Ordinal))}";
        // Without the server, whose address may hold a key, and without what the providers add about the player.
        Devorni.Log(Tag, "DataServerClient making request using url: " + question);
        var url = Server + question;
        // Providers are asked only when both kinds of sharing are allowed; otherwise the list is
        // empty.
        foreach (var provider in Sharing.IsAllowed(SharedData.Events) && Sharing.IsAllowed(SharedData.Settings) ? _parameterProviders : [])
        {
            if (!string.IsNullOrEmpty(provider.Key) && provider.Value is { } value)
            {
                url += $"&{provider.Key}={value}";
            }
        }
        _waitingForRequests++;
        _timeoutTime = Clock.RealTime + RequestTimeout;
        // Disconnect raises the number, so an answer asked for under 3 is dropped once it is 4. A
        // timeout leaves it alone, so a late answer still counts.
        var connection = _connection;
        WebRequest.Get(url, answer =>
        {
            if (Alive(this) && connection == _connection)
            {
                OnAnswer(answer);
            }
        });
    }

    private void OnAnswer(WebRequest answer)
    {
        if (answer.Result != WebRequestResult.Success)
        {
            // The count may already be zero after a timeout, and must not fall below it.
            _waitingForRequests = Math.Max(0, _waitingForRequests - 1);
            HandleSendingError(DataServerRequestError.ServerError, "DataServerClient: Received error response from Data Server: " + answer.Error);
            return;
        }
        // A long answer would hold the picture up.
        var reading = Task.Run(() => DataServerAnswer.Read(answer.Text));
        // Comes back to the main thread before touching the queue. The task is finished by then,
        // so Result does not wait.
        reading.OnMainThread(_ =>
        {
            _waitingForRequests = Math.Max(0, _waitingForRequests - 1);
            if (Alive(this))
            {
                ParseData(reading.Result);
            }
        });
    }

    private void ParseData(DataServerAnswer answer)
    {
        if (answer is null)
        {
            HandleSendingError(DataServerRequestError.ServerError, "DataServerClient: Invalid data received from server");
            return;
        }
        // Keeps DispatchQueuedRequests from sending while callbacks run; the finally lifts it even
        // when one throws.
        _isProcessingQueue = true;
        try
        {
            if (answer.CountryCode.Length > 0)
            {
                (s_clientLocale.CountryCode, s_clientLocale.RegionCode) = (answer.CountryCode, answer.RegionCode);
                Guard.Raise(LocaleUpdated, s_clientLocale);
            }
            foreach (var key in answer.Keys)
            {
                if (_requests.TryGetValue(key, out var request))
                {
                    var isNew = TakeAnswer(request, answer);
                    request.IsGdprComplianceRequired = IsGdprComplianceRequired(key);
                    // Out of the queue before its callbacks run, so that they can ask for the same
                    // key again.
                    _requests.Remove(key);
                    request.RequestComplete();
                    // An unchanged document came from the cache and needs no writing. IsRefused is
                    // read after RequestComplete, so a refusal made there counts.
                    if (isNew && !request.IsRefused)
                    {
                        RememberVersion(key, request.Data);
                        if (request.WriteToDisk)
                        {
                            Cache.Write(key, request.Data);
                        }
                    }
                }
            }
        }
        finally
        {
            _isProcessingQueue = false;
        }
    }

    // Whether the answer holds something new.
    private static bool TakeAnswer(DataServerRequest request, DataServerAnswer answer)
    {
        // The request may have failed in an earlier round.
        request.Reset();
        if (!answer.Texts.TryGetValue(request.Key, out var text))
        {
            // An error of the key's own fails this request alone; the others in the answer go on.
            if (answer.Errors.TryGetValue(request.Key, out var error) && error.Length > 0)
            {
                request.SetError(DataServerRequestError.Invalid, error);
            }
        }
        else if (text == Unchanged)
        {
            request.Data = Cache.Read(request.Key);
        }
        else if (IsGood(request.Key, text))
        {
            request.Data = text;
            return true;
        }
        else
        {
            request.SetError(DataServerRequestError.VerificationError, $"DataServerClient: Could not verify data for Key: {request.Key}");
        }
        return false;
    }

    // Tells all waiting requests of the error. They are sent again with the next request.
    private void HandleSendingError(DataServerRequestError type, string message)
    {
        _waitingForRequests = 0;
        // A copy, because a callback may add to the queue during the walk.
        foreach (var request in _requests.Values.ToArray())
        {
            request.Reset();
            request.SetError(type, message);
            request.RequestComplete();
        }
        RemoveCanceled();
    }

    private void RemoveCanceled()
    {
        foreach (var request in _requests.Values.Where(static request => request.IsCanceled).ToArray())
        {
            _requests.Remove(request.Key);
        }
    }

    /// <summary>
    /// Both the last event and the present state must say yes; without an instance the flag alone
    /// decides.
    /// </summary>
    private bool IsInternetReachable() => _isInternetReachable && (RodedInternetReachability.Instance?.IsInternetReachable ?? true);

    private void Disconnect()
    {
        // Raised first, so that answers still under way are dropped when they come.
        _connection++;
        StopAllRoutines();
        HandleSendingError(DataServerRequestError.NoInternet, "DataServerClient: No Internet");
    }

    /// <summary>
    /// Going offline sets the flag alone; the next dispatch with something unsent finds it and
    /// disconnects. Coming back sends at once, without the second of gathering.
    /// </summary>
    private void OnReachabilityChanged(bool isReachable)
    {
        _isInternetReachable = isReachable;
        if (isReachable)
        {
            DispatchQueuedRequests();
        }
    }

    // Answers for another version may mean something else.
    private void CheckConfigVersion()
    {
        var version = _parameters[ParameterKeys.VersionKey];
        // Saved 1.2 and now 1.3 empties the cache; an empty version keeps it.
        if (!string.IsNullOrEmpty(version) && Preferences.GetText(ConfigVersionKey) != version)
        {
            Cache.Delete();
        }
        Preferences.SetText(ConfigVersionKey, version);
    }

    private static class ParameterKeys
    {
        public const string VersionKey = "v";
        /// <summary>
        /// The answer repeats this list under query, and DataServerAnswer takes its Keys from
        /// there.
        /// </summary>
        public const string QueryParameterKey = "s";

        /// <summary>For who asks several questions at once: the server repeats its value in the answer. This client asks one at a time.</summary>
        public const string RequestIDKey = "rid";
    }
}

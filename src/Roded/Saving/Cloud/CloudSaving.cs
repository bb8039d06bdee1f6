using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Roded.Analytics;
using Roded.Debugging;
using Roded.Networking;
using Roded.Timing;
using Roded.UserData;

namespace Roded.Saving.Cloud;

/// <summary>
/// Keeps some of the saved values in step with the account server. Changes are noted at once and sent in batches; changes from the
/// player's other machines are read once in each run. The notes are saved, so that nothing is lost while the server is away.
/// </summary>
public sealed partial class CloudSaving : ICloudSaving
{
    public const string ActivateDebuggingDashboardSaveKey = "roded.debugging.dashboard.cloudActivation";
    public const string WildcardKeysSaveKey = "com.roded.saving.cloud.WildcardKeys";
    public const string SaveKeysPath = "CloudSaving/CloudSaveKeys";
    public const string ReadHasOccurredSaveKey = "CloudSaveReadHasOccurred";
    public const string TelemetryHttpError = "CloudSavingHttpError";
    public const string TelemetryReadCancelled = "CloudSavingReadCancelled";

    private const string DevorniTag = "CloudSaving";
    private const string IsSentKeySuffix = "IsSent";

    // Changes that wait, by table.
    private readonly List<TableKey> _keysToSend = [];

    // Changes that the server has yet to answer.
    private readonly List<TableKey> _keysUnderway = [];

    private readonly CloudSavingLogger _logger = new();

    private CloudKeys _cloudKeys;
    private CloudConfiguration _configuration;
    private AutoTimer _batchTimer;
    private Action _readComplete;
    private bool _isReadComplete;
    private bool _initialized;

    // While values come down they are no news for the server.
    private bool _isTakingValues;

    public event Action ReadComplete
    {
        add
        {
            if (_isReadComplete)
            {
                value?.Invoke();
            }
            else
            {
                _readComplete += value;
            }
        }
        remove => _readComplete -= value;
    }

    /// <summary>Whether this installation has already read the values of the player's other machines.</summary>
    public static bool IsReadComplete => SaveManager.Existing?.Load(ReadHasOccurredSaveKey, false) == true;

    public bool IsUserValidated { get; private set; }

    /// <summary>Whether the server's values are still being read. Nothing is sent before that.</summary>
    public bool IsReading => _tablesToRead.Count > 0;

    private static bool IsInternetReachable => RodedInternetReachability.Instance is { IsInternetReachable: true };

    private int WaitingChanges => _keysToSend.Sum(static table => table.SaveKeys.Count);

    public void Initialize(Action onInitialized, Action initializationFailed)
    {
        if (_initialized)
        {
            onInitialized?.Invoke();
            return;
        }
        _cloudKeys = Resources.Load<CloudKeys>(SaveKeysPath);
        if (!Alive(_cloudKeys))
        {
            Devorni.LogError(DevorniTag, $"Unable to locate the CloudKeys which should be in the resources folder: {SaveKeysPath}");
            initializationFailed?.Invoke();
            return;
        }
        // The game adds keys while it runs, which must not change the asset.
        _cloudKeys = Instantiate(_cloudKeys);
        foreach (var key in _cloudKeys.ICloudKeys)
        {
            SaveManager.Instance.AddCloudKey(key.KeyName, key.IsEncrypted);
        }
        LoadWildcardKeys();
        UpdateLocalTable();
        SendLastSessionChangedValues();
        RodedInternetReachability.Instance?.ReachabilityChanged += OnInternetReachabilityChanged;
        Sharing.Changed += OnSharingChanged;
        _configuration = DataAsset.Create<CloudConfiguration>();
        _configuration.ServerResponseReceived += OnConfigurationUpdated;
        _configuration.Load();
        _batchTimer = new AutoTimer(_configuration.BatchTime, useUnscaledTime: true);
        _batchTimer.Completed += _ => BatchTimerComplete();
        _batchTimer.Start();
        _initialized = true;
        onInitialized?.Invoke();
    }

    public void Save(string key, object value, bool isEncrypted)
    {
        if (!_isTakingValues && !key.EndsWith(IsSentKeySuffix, StringComparison.Ordinal) && TryFind(key, out var table, out var entry))
        {
            DetectCloudKey(table, entry, GetText(value));
        }
    }

    private static string GetText(object value) => value switch
    {
        float number => number.ToString("R", CultureInfo.InvariantCulture),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture),
    };

    // A key of a name with a star becomes one of its own.
    private bool TryFind(string key, out TableKey table, out KeyValue entry)
    {
        foreach (var candidate in _cloudKeys.Keys)
        {
            if (candidate.GetKeyValue(key) is { IsWildcard: false } known)
            {
                (table, entry) = (candidate, known);
                return true;
            }
        }
        foreach (var candidate in _cloudKeys.Keys)
        {
            if (candidate.GetWildcardKeyValue(key) is { } wildcard)
            {
                (table, entry) = (candidate, AddWildcardKey(candidate, wildcard, key));
                SaveWildcardKeys();
                return true;
            }
        }
        (table, entry) = (null, null);
        return false;
    }

    private static KeyValue AddWildcardKey(TableKey table, KeyValue wildcard, string key)
    {
        var entry = new KeyValue(wildcard) { KeyName = key, IsWildcard = false, ForceSend = false, Undeclared = true, CanBeUploaded = true };
        table.SaveKeys.Add(entry);
        return entry;
    }

    // "Table*Key~Key|Table*Key".
    private void SaveWildcardKeys()
    {
        var tables = _cloudKeys.Keys.Select(static table => (
            table.TableName,
            Names: table.SaveKeys.FindAll(key => !key.IsWildcard && table.GetWildcardKeyValue(key.KeyName) is not null).ConvertAll(static key => key.KeyName)));
        SaveManager.Instance.Save(WildcardKeysSaveKey, string.Join('|', tables
            .Where(static table => table.Names.Count > 0)
            .Select(static table => $"{table.TableName}*{string.Join('~', table.Names)}")), allowICloud: true);
    }

    private void LoadWildcardKeys()
    {
        foreach (var part in SaveManager.Instance.Load(WildcardKeysSaveKey, "").Split('|'))
        {
            if (part.Split('*') is not [var name, var keys] || _cloudKeys.Keys.FirstOrDefault(table => table.TableName == name) is not { } table)
            {
                continue;
            }
            // An old fault let a server fill this list with names of its own. Names that belong to a player come back with their values.
            var names = keys.Split('~');
            foreach (var key in names.Length <= TableKey.MostKeys ? names : [])
            {
                if (!table.ContainsKey(key) && table.GetWildcardKeyValue(key) is { } wildcard)
                {
                    AddWildcardKey(table, wildcard, key);
                }
            }
        }
    }

    private void UpdateLocalTable()
    {
        foreach (var entry in _cloudKeys.Keys.SelectMany(static table => table.SaveKeys).Where(static entry => !entry.IsWildcard))
        {
            UpdateLocalValue(entry);
        }
    }

    private static void UpdateLocalValue(KeyValue entry)
    {
        var saves = SaveManager.Instance;
        if (entry.IsEncrypted && !saves.ContainsEncryptedKey(entry.KeyName))
        {
            saves.AddEncryptedKey(entry.KeyName);
        }
        entry.Undeclared = !saves.ContainsKey(entry.KeyName);
        entry.Value = entry.Type switch
        {
            KeyValue.IntType => GetText(saves.Load(entry.KeyName, 0)),
            KeyValue.FloatType => GetText(saves.Load(entry.KeyName, 0f)),
            KeyValue.StringType => saves.Load(entry.KeyName, ""),
            _ => entry.Value,
        };
    }

    private void SendLastSessionChangedValues()
    {
        foreach (var table in _cloudKeys.Keys)
        {
            foreach (var entry in table.SaveKeys.FindAll(static entry => !entry.IsWildcard && !IsSent(entry)))
            {
                entry.ForceSend = true;
                AddUpdateRequest(table, entry, entry.Value);
            }
        }
    }

    private static bool IsSent(KeyValue entry) => SaveManager.Instance.Load(entry.KeyName + IsSentKeySuffix, true);

    private static void SetSent(KeyValue entry, bool isSent) => SaveManager.Instance.Save(entry.KeyName + IsSentKeySuffix, isSent);

    private void DetectCloudKey(TableKey table, KeyValue entry, string value)
    {
        // While a value of this key is being sent, the server may soon have another one than it last told.
        if (entry.IsDifferent(value) || _keysUnderway.Exists(sent => sent.TableName == table.TableName && sent.ContainsKey(entry.KeyName)))
        {
            entry.Undeclared = false;
            AddUpdateRequest(table, entry, value);
        }
        else
        {
            RemoveExistingRequest(table, entry);
        }
    }

    private void AddUpdateRequest(TableKey table, KeyValue entry, string value)
    {
        if (!entry.CanBeUploaded)
        {
            entry.ForceSend = false;
            return;
        }
        var waiting = _keysToSend.Find(waiting => waiting.TableName == table.TableName);
        if (waiting is null)
        {
            _keysToSend.Add(waiting = new TableKey { TableName = table.TableName });
        }
        if (waiting.GetKeyValue(entry.KeyName) is { } known)
        {
            known.Value = value;
            return;
        }
        waiting.SaveKeys.Add(new KeyValue(entry) { Value = value });
        SetSent(entry, false);
        Devorni.Log(DevorniTag, $"-CloudSaving- Key is different, marking for upload. Key: {entry.KeyName} force send: {entry.ForceSend}");
        if (_initialized && WaitingChanges >= _configuration.BatchLimit)
        {
            SendChangedValues();
        }
    }

    // The value is the server's again, so there is nothing to send.
    private void RemoveExistingRequest(TableKey table, KeyValue entry)
    {
        if (_keysToSend.Find(waiting => waiting.TableName == table.TableName) is not { } waiting || waiting.SaveKeys.RemoveAll(key => key.KeyName == entry.KeyName) == 0)
        {
            return;
        }
        SetSent(entry, true);
        if (waiting.SaveKeys.Count == 0)
        {
            _keysToSend.Remove(waiting);
        }
    }

    private void BatchTimerComplete()
    {
        SendChangedValues();
        _batchTimer.Duration = _configuration.BatchTime;
        _batchTimer.Start();
    }

    private void SendChangedValues()
    {
        if (_keysToSend.Count == 0)
        {
            return;
        }
        if (!IsUserValidated)
        {
            ValidateUser(null);
            return;
        }
        if (IsReading || !IsInternetReachable)
        {
            Devorni.Log(DevorniTag, "-CloudSaving- Attempted to send changed values but send was cancelled. Details: "
                + (IsReading ? "A read is in progress. " : "") + (IsInternetReachable ? "" : "Internet is unreachable."));
            return;
        }
        if (_isServerDown || !Sharing.IsAllowed(SharedData.Progress))
        {
            return;
        }
        var sending = _keysToSend.ToArray();
        _keysToSend.Clear();
        _keysUnderway.AddRange(sending);
        foreach (var table in sending)
        {
            _logger.Log($"Sending cloud save data to server. Data is: {table.SaveKeys.Count} values of {table.TableName}");
            CloudRequest.Update(_configuration.TargetUrl, CloudUserData.Instance.PublicId, RodedUserData.Instance.PrivateId, _configuration.AccountTable, table, _ => UpdateSuccess(table), error => UpdateError(table, error));
        }
    }

    // Marked as sent only now: if the game is killed before, it must send the values again.
    private void UpdateSuccess(TableKey sent)
    {
        _keysUnderway.Remove(sent);
        foreach (var (entry, value) in GetEntries(sent))
        {
            entry.ForceSend = false;
            entry.Value = value;
            if (!IsWaiting(sent.TableName, entry))
            {
                SetSent(entry, true);
            }
        }
        _logger.Log($"Cloud save data successfully sent to server. Data sent was: {sent.SaveKeys.Count} values of {sent.TableName}");
    }

    private void UpdateError(TableKey sent, CloudRequestError error)
    {
        _keysUnderway.Remove(sent);
        if (error.ResponseCode >= 500)
        {
            // The server has a problem. The unsent changes are saved, and the next run sends them.
            _isServerDown = true;
        }
        ReportHttpError(error, "update", "Update", "Update error. URI/Payload too long/large.");
        foreach (var (entry, value) in GetEntries(sent))
        {
            // A value that has changed meanwhile waits already, and is newer than the one that failed.
            if (!IsWaiting(sent.TableName, entry))
            {
                var table = _cloudKeys.Keys.First(table => table.TableName == sent.TableName);
                var waiting = _keysToSend.Find(waiting => waiting.TableName == sent.TableName);
                if (waiting is null)
                {
                    _keysToSend.Add(waiting = new TableKey { TableName = table.TableName });
                }
                waiting.SaveKeys.Add(new KeyValue(entry) { Value = value });
            }
        }
    }

    private bool IsWaiting(string tableName, KeyValue entry) => _keysToSend.Find(waiting => waiting.TableName == tableName)?.ContainsKey(entry.KeyName) == true;

    private List<(KeyValue Entry, string Value)> GetEntries(TableKey sent)
    {
        var table = _cloudKeys.Keys.First(table => table.TableName == sent.TableName);
        return sent.SaveKeys.ConvertAll(key => (table.GetKeyValue(key.KeyName), key.Value));
    }

    private void ReportHttpError(CloudRequestError error, string location, string operation, string tooLong)
    {
        _logger.Log($"{operation} error occurred. Error message: {error.ErrorMessage}.");
        _logger.Log($"Has result: {error.Result}.");
        _logger.Log($"HTTP error code: {error.ResponseCode}.");
        _logger.Log($"Roded Internet is reachable: {IsInternetReachable}");
        var isTooLong = error.ResponseCode is 413 or 414 or 431;
        if (isTooLong)
        {
            Devorni.LogError(DevorniTag, "-CloudSaving- " + tooLong);
        }
        if (isTooLong || error.ResponseCode >= 500)
        {
            RodedTelemetry.LogEvent(TelemetryHttpError, new Dictionary<string, string> { ["http_error_code"] = GetText(error.ResponseCode), ["location"] = location }, ignoreWhitelist: false);
        }
    }
}

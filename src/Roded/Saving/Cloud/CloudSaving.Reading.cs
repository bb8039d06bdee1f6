using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Objects;
using Roded.Configurations;
using Roded.Networking;
using Roded.Timing;
using Roded.UserData;

namespace Roded.Saving.Cloud;

public sealed partial class CloudSaving
{
    // Seconds: each attempt waits so much longer than the one before.
    private const float TimeBetweenRequestAttempts = 5;
    private const float MaxRequestAttemptTime = 60;

    private readonly HashSet<string> _tablesToRead = [];

    private bool _configurationFileReceived;
    private bool _validationInProgress;
    private bool _isServerDown;
    private Action<bool> _onValidated;
    private AutoTimer _attemptTimer;
    private float _attemptTime;

    public void ValidateUser(Action<bool> onComplete)
    {
        if (IsUserValidated)
        {
            onComplete?.Invoke(true);
            return;
        }
        if (_validationInProgress)
        {
            _onValidated += onComplete;
            return;
        }
        if (!CanValidate())
        {
            onComplete?.Invoke(false);
            return;
        }
        _onValidated += onComplete;
        _validationInProgress = true;
        CloudRequest.Validate(
            _configuration.TargetUrl, CloudUserData.Instance.PublicId, RodedUserData.Instance.PrivateId, _configuration.AccountTable, _configuration.DistributeNewIDs, ValidateSuccess, ValidateError);
    }

    private bool CanValidate()
        => _configurationFileReceived && !_isServerDown && _attemptTimer is null && _configuration.Enabled && WebRequest.IsAddressAllowed(_configuration.TargetUrl)
            && RodedUserData.Instance.PrivateId.Length > 0 && (CloudUserData.Instance.PublicId.Length > 0 || _configuration.DistributeNewIDs);

    private void OnConfigurationUpdated(DynamicConfiguration configuration)
    {
        _configurationFileReceived = true;
        ValidateUser(null);
    }

    private void ValidateSuccess(string publicId)
    {
        if (publicId.Length == 0)
        {
            // It knows nobody of that name, and won't before the next run.
            _isServerDown = true;
            CompleteValidation(false);
            return;
        }
        var known = CloudUserData.Instance.PublicId;
        if (known != publicId)
        {
            CloudUserData.Instance.SavePublicId(publicId);
        }
        _attemptTime = 0;
        IsUserValidated = true;
        if (known.Length > 0 && known != publicId)
        {
            // Another account: what is there belongs to somebody else, and this player's values go with the player.
            foreach (var table in _cloudKeys.Keys)
            {
                SendAll(table, static _ => true);
            }
            OnReadComplete();
        }
        else
        {
            ReadCloudData(_cloudKeys.Keys);
        }
        CompleteValidation(true);
    }

    private void ValidateError(CloudRequestError error)
    {
        ReportHttpError(error, "validation");
        _isServerDown |= error.ResponseCode >= 500;
        CompleteValidation(false);
        TryAgain(() => ValidateUser(null));
    }

    private void CompleteValidation(bool isValidated)
    {
        _validationInProgress = false;
        var waiting = _onValidated;
        _onValidated = null;
        Guard.Raise(waiting, isValidated);
    }

    // When the network is away its return is what to wait for.
    private void TryAgain(Action attempt)
    {
        if (_isServerDown || !IsInternetReachable || _attemptTime >= MaxRequestAttemptTime || _attemptTimer is not null)
        {
            return;
        }
        _attemptTime = Math.Min(_attemptTime + TimeBetweenRequestAttempts, MaxRequestAttemptTime);
        _attemptTimer = new AutoTimer(_attemptTime, useUnscaledTime: true);
        _attemptTimer.Completed += _ =>
        {
            _attemptTimer.Dispose();
            _attemptTimer = null;
            attempt();
        };
        _attemptTimer.Start();
    }

    private void ReadCloudData(IEnumerable<TableKey> tables)
    {
        foreach (var table in tables.ToArray())
        {
            _tablesToRead.Add(table.TableName);
            CloudRequest.Read(_configuration.TargetUrl, CloudUserData.Instance.PublicId, new TableKey { TableName = table.TableName }, received => ReadSuccess(table, received), error => ReadError(table, error));
        }
    }

    private void ReadSuccess(TableKey table, TableKey received)
    {
        Log($"Read received {received.SaveKeys.Count} values of {table.TableName}.");
        foreach (var value in received.SaveKeys)
        {
            // Only what the game shares: a server has no business among its other saves.
            if ((table.GetKeyValue(value.KeyName) ?? Adopt(table, value.KeyName)) is { IsWildcard: false } entry)
            {
                Take(table, entry, value);
            }
        }
        // What it has never heard of.
        SendAll(table, entry => !received.ContainsKey(entry.KeyName));
        if (_tablesToRead.Remove(table.TableName) && _tablesToRead.Count == 0)
        {
            SaveWildcardKeys();
            OnReadComplete();
            SendChangedValues();
        }
    }

    private static KeyValue Adopt(TableKey table, string key) => table.GetWildcardKeyValue(key) is { } wildcard && !TableKey.IsWildcard(key) ? AddWildcardKey(table, wildcard, key) : null;

    private void Take(TableKey table, KeyValue entry, KeyValue received)
    {
        var value = received.Type == KeyValue.UnknownType && entry.Type == KeyValue.StringType ? CloudRequest.DeserializeByteString(received.Value) : received.Value;
        if (!IsValue(entry.Type, value))
        {
            return;
        }
        UpdateLocalValue(entry);
        var local = entry.Value;
        var isLocalRight = !entry.Undeclared && (entry.KeepsHighest ? Number(local) > Number(value) : IsWaiting(table.TableName, entry));
        // From now on this is what the server has.
        entry.Value = value;
        if (isLocalRight)
        {
            AddUpdateRequest(table, entry, local);
            return;
        }
        entry.ForceSend = false;
        RemoveExistingRequest(table, entry);
        if (entry.Undeclared || local != value)
        {
            Store(entry, value);
        }
        entry.Undeclared = false;
    }

    private static bool IsValue(string type, string value) => type switch
    {
        KeyValue.IntType => int.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out _),
        KeyValue.FloatType => float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number),
        KeyValue.StringType => value is not null,
        _ => false,
    };

    private static double Number(string value) => double.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : 0;

    private void Store(KeyValue entry, string value)
    {
        _isTakingValues = true;
        try
        {
            switch (entry.Type)
            {
                case KeyValue.IntType:
                    SaveManager.Instance.Save(entry.KeyName, int.Parse(value, CultureInfo.InvariantCulture), allowICloud: true);
                    break;
                case KeyValue.FloatType:
                    SaveManager.Instance.Save(entry.KeyName, float.Parse(value, CultureInfo.InvariantCulture), allowICloud: true);
                    break;
                default:
                    SaveManager.Instance.Save(entry.KeyName, value, allowICloud: true);
                    break;
            }
        }
        finally
        {
            _isTakingValues = false;
        }
    }

    private void SendAll(TableKey table, Func<KeyValue, bool> isMeant)
    {
        foreach (var entry in table.SaveKeys.FindAll(entry => !entry.IsWildcard && isMeant(entry)))
        {
            UpdateLocalValue(entry);
            if (!entry.Undeclared)
            {
                entry.ForceSend = true;
                AddUpdateRequest(table, entry, entry.Value);
            }
        }
    }

    private void ReadError(TableKey table, CloudRequestError error)
    {
        ReportHttpError(error, "read");
        _isServerDown |= error.ResponseCode >= 500;
        // Nothing goes up before it is known what is there.
        TryAgain(() => ReadCloudData(_cloudKeys.Keys.Where(table => _tablesToRead.Contains(table.TableName))));
    }

    private void OnReadComplete()
    {
        SaveManager.Instance.Save(ReadHasOccurredSaveKey, true);
        _isReadComplete = true;
        Handlers.RaiseAndForget(ref _readComplete);
    }

    private void OnInternetReachabilityChanged(bool isReachable)
    {
        if (!isReachable || _attemptTimer is not null)
        {
            return;
        }
        if (!IsUserValidated)
        {
            ValidateUser(null);
        }
        else if (_tablesToRead.Count > 0)
        {
            ReadCloudData(_cloudKeys.Keys.Where(table => _tablesToRead.Contains(table.TableName)));
        }
        else
        {
            SendChangedValues();
        }
    }
}

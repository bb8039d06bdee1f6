using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Saving.Cloud;

/// <summary>For the platform's own cloud, where there is one.</summary>
[Serializable]
public sealed class ICloudKey
{
    [Authored]
    private string _keyName = "";

    [Authored]
    private bool _isEncrypted;

    public string KeyName => _keyName;

    public bool IsEncrypted => _isEncrypted;
}

/// <summary>Which saved values follow a player from one machine to the next.</summary>
public sealed class CloudKeys : DataAsset
{
    [Authored]
    private List<TableKey> _tableKeys = [];

    [Authored]
    private List<ICloudKey> _iCloudKeys = [];

    public IReadOnlyList<TableKey> Keys => _tableKeys;

    public IReadOnlyList<ICloudKey> ICloudKeys => _iCloudKeys;

    protected override void OnAssetEnabled()
    {
        foreach (var table in _tableKeys)
        {
            table.TableName = table.TableName.Trim();
            table.SaveKeys.ForEach(static key => key.IsWildcard = TableKey.IsWildcard(key.KeyName));
        }
        // The server may open the developers' page on a device; no device says so itself.
        if (_tableKeys.Count > 0 && !_tableKeys[0].ContainsKey(CloudSaving.ActivateDebuggingDashboardSaveKey))
        {
            _tableKeys[0].SaveKeys.Add(new KeyValue { KeyName = CloudSaving.ActivateDebuggingDashboardSaveKey, Value = "0", CanBeUploaded = false });
        }
    }
}

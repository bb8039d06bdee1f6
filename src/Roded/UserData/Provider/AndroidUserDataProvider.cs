/*
 * Stores values through SaveManager and keeps two comma-separated lists beside them: keys to back
 * up and keys that were removed. Saving or removing a value moves its key from one list to the
 * other, so it stands in only one of them. Values, lists and edit time are written first, and only
 * then is the backup told that something changed.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Platforms.Android;
using Roded.Saving;

namespace Roded.UserData.Provider.Android;

/// <summary>Keeps user data among the saves, with lists that tell the system's backup what to copy.</summary>
public sealed class AndroidUserDataProvider : IUserDataProvider
{
    private const string BackupKeysSaveKey = "PersistentDataAndroidBackupKeys";
    private const string BackupRemoveKeysSaveKey = "PersistentDataAndroidBackupRemovedKeys";
    private const string BackupLastEditTime = "PersistentDataAndroidBackupLastEditTime";
    private const string DevorniTag = "UserData";

    public void SaveString(string key, string value)
    {
        value ??= "";
        // An unchanged value leaves lists, edit time and backup alone. A missing key reads as
        // empty, so saving null or an empty text under a new key does nothing either.
        if (LoadString(key) == value)
        {
            return;
        }
        SaveManager.Instance.Save(key, value, true);
        RemoveGoogleBackupKey(key, BackupRemoveKeysSaveKey);
        AddGoogleBackupKey(key, BackupKeysSaveKey);
        GoogleBackupInterop.BackupDataChanged();
    }

    public string LoadString(string key) => SaveManager.Instance.Load(key, "");

    public void Remove(string key)
    {
        if (string.IsNullOrEmpty(key))
        {
            return;
        }
        SaveManager.Instance.Remove(key);
        // With the lists "A,B" and "C", removing A leaves "B" and "C,A".
        RemoveGoogleBackupKey(key, BackupKeysSaveKey);
        AddGoogleBackupKey(key, BackupRemoveKeysSaveKey);
        GoogleBackupInterop.BackupDataChanged();
    }

    private void RemoveGoogleBackupKey(string key, string listKey)
    {
        var keys = LoadList(listKey);
        if (keys.Remove(key))
        {
            SaveList(listKey, keys, $"Removed {key} from");
            UpdateLastEditTime();
        }
    }

    private void AddGoogleBackupKey(string key, string listKey)
    {
        var keys = LoadList(listKey);
        if (!keys.Contains(key))
        {
            keys.Add(key);
            SaveList(listKey, keys, $"Added {key} to");
        }
        // The time is renewed even if the key was listed already, since its value has changed.
        // RemoveGoogleBackupKey can skip this when it finds nothing, because both callers go on to
        // this method.
        UpdateLastEditTime();
    }

    /// <summary>
    /// Splitting an empty text gives one empty entry, which the filter drops. The comma is the
    /// separator, so a key must not contain one.
    /// </summary>
    private List<string> LoadList(string listKey) => [.. LoadString(listKey).Split(',').Where(static key => key.Length > 0)];

    private static void SaveList(string listKey, List<string> keys, string what)
    {
        var text = string.Join(',', keys);
        Devorni.Log(DevorniTag, $"{what} {listKey}: {text}");
        // Goes straight to SaveManager, because SaveString would enter the list's own name among
        // the backup keys.
        SaveManager.Instance.Save(listKey, text, true);
    }

    private static void UpdateLastEditTime()
        => SaveManager.Instance.Save(BackupLastEditTime, DateTime.UtcNow.ToUnixTime().ToString(CultureInfo.InvariantCulture), true);
}

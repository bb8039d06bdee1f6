/*
 * Moves the player's id from three older places to the key under which RodedUserData reads it.
 * RodedUserData runs this before it looks for an id, so a converted id keeps it from making a new
 * one. The steps run in a fixed order and write to the same key through Keep, so the last place
 * that holds an id wins. Each step also clears the id from its old place, so that it isn't moved
 * again at the next start.
 */
using Roded.Debugging;
using Roded.Extensions;
using Roded.Json;
using Roded.Platforms.Android;
using Roded.Saving;

namespace Roded.UserData.DataConverters;

/// <summary>Finds the player's id where earlier versions have saved it, and moves it to the user data.</summary>
public static class LegacyDataConverter
{
    private const string PrivateSaveKey = RodedUserData.PrivateSaveKey;
    private const string NetworkKey = "RodedNetwork";
    private const string NetworkIdKey = "RodedID";
    private const string EmptyTable = "{}";
    private const string Tag = "UserData";

    /// <summary>Looks in the oldest place first: an id that is found later is newer.</summary>
    public static void ConvertOldUserIdToNewFormat()
    {
        ConvertEncryptedKey();
        ConvertRodedNetworkHashtable();
        ConvertSharedPreferences();
    }

    private static string ConvertEncryptedKey()
    {
        var saves = SaveManager.Instance;
        if (!saves.ContainsEncryptedKey(PrivateSaveKey))
        {
            return "";
        }
        saves.AddEncryptedKey(PrivateSaveKey);
        var id = saves.Load(PrivateSaveKey, "");
        // The old entry has the same key as the new one, so it must go before Keep saves; removing
        // it afterwards would delete the id just moved.
        saves.Remove(PrivateSaveKey);
        return Keep(id, "the encrypted save file");
    }

    private static string ConvertRodedNetworkHashtable()
    {
        var text = SaveManager.Instance.Load(NetworkKey, "");
        if (text.Length == 0)
        {
            // The shared preferences are asked only if the saves have no table. An empty table
            // there counts as no text.
            text = GoogleBackupInterop.LoadRodedTelemetrySharedPreferencesValue(NetworkKey) ?? "";
            if (text == EmptyTable)
            {
                text = "";
            }
            else
            {
                GoogleBackupInterop.RemoveRodedTelemetrySharedPreferencesKey(NetworkKey);
            }
        }
        var table = text.HashtableFromJson();
        if (!table.ContainsKey(NetworkIdKey))
        {
            return "";
        }
        var id = Keep(table.GetValue(NetworkIdKey, ""), "the network data table");
        table.Remove(NetworkIdKey);
        // The rest of the table is written back without the id, so the next run finds the table,
        // but no id in it, and returns early.
        SaveManager.Instance.Save(NetworkKey, table.ToJson(), true);
        return id;
    }

    private static string ConvertSharedPreferences()
    {
        var id = GoogleBackupInterop.LoadRodedTelemetrySharedPreferencesValue(PrivateSaveKey);
        if (string.IsNullOrEmpty(id) || id == EmptyTable)
        {
            return "";
        }
        Keep(id, "the shared preferences");
        GoogleBackupInterop.RemoveRodedTelemetrySharedPreferencesKey(PrivateSaveKey);
        return id;
    }

    /// <summary>
    /// An empty id is not saved, so a place without one can't overwrite what an earlier step found.
    /// The log gets the source, never the id.
    /// </summary>
    private static string Keep(string id, string source)
    {
        if (!string.IsNullOrEmpty(id))
        {
            Devorni.Log(Tag, $"Moved the private id from {source}.");
            UserDataManager.SaveString(PrivateSaveKey, id);
        }
        return id;
    }
}

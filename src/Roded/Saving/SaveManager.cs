using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Threading.Tasks;
using Engine;
using Engine.Device;
using Engine.Objects;
using Roded.Debugging;
using Roded.Patterns.Singleton;
using Roded.Saving.Analytics;
using Roded.Saving.Android;
using Roded.Saving.Cloud;
using Roded.Saving.Exceptions;
using Roded.Saving.FileStorage;
using Roded.Services;

namespace Roded.Saving;

/// <summary>
/// Saves small values, such as counters, switches and the player's progress. Values that must not be tampered with go into a signed file
/// with a backup; their keys must be registered in every run before they are first used.
/// </summary>
public sealed partial class SaveManager : SingletonComponent<SaveManager>
{
    public const string SaveFileDirectoryName = "SaveManager";
    public const string EncryptedSaveFileName = "appSaveFile";
    public const string SignedSaveFileBackupExtension = ".ssfbackup";
    public const string SignedSaveFileDebugTag = "SignedSaveFile";

    /// <summary>Whether the save of an earlier version counts only on the device where it was written.</summary>
    public const bool UseUniqueIdentifierInEncryption = true;

    private const string Tag = "SaveManager";

    private readonly HashSet<string> _secureKeys = [];
    private readonly Queue<(string Key, object Value)> _saveQueue = new();
    private Action _onLoad;
    private SignedSaveFile _secureSaveFile;
    private Task<bool> _writing;

    private bool _isLoading;
    private bool _isSaving;

    public event Action LoadImpl;
    public event Action SaveImpl;

    public event Action OnLoad { add => Handlers.AddOnce(ref _onLoad, value); remove => _onLoad -= value; }

    public static bool Loaded { get; private set; }

    private static string SaveFolder => Path.Combine(AndroidFileStorage.InternalFilesPath, SaveFileDirectoryName);

    private static string MainFile => Path.Combine(SaveFolder, EncryptedSaveFileName + ".ssf");

    private static string BackupFile => Path.Combine(SaveFolder, EncryptedSaveFileName + SignedSaveFileBackupExtension);

    /// <summary>Values that are read instead of the saved ones.</summary>
    public Dictionary<string, object> Overrides { get; } = [];

    public bool IsFirstLaunch => Load("FirstLaunch", 1) > 0;

    public bool IsCloudEnabled => SaveManagerTelemetry.CloudEnabled;

    public void Save(string key, bool value) => Save(key, value ? 1 : 0, true);

    public void Save(string key, int value, bool allowICloud) => Store(key, value, value.ToString(CultureInfo.InvariantCulture), () => Preferences.SetInt(key, value));

    public void Save(string key, float value, bool allowICloud) => Store(key, value, value.ToString("R", CultureInfo.InvariantCulture), () => Preferences.SetFloat(key, value));

    public void Save(string key, string value, bool allowICloud) => Store(key, value, value ?? "", () => Preferences.SetText(key, value));

    public bool Load(string key, bool defaultValue) => Load(key, defaultValue ? 1 : 0) > 0;

    public int Load(string key, int defaultValue)
        => TryOverride(key, static value => Convert.ToInt32(value, CultureInfo.CurrentCulture), out var forced) ? forced : LoadLocal(key, defaultValue);

    public float Load(string key, float defaultValue)
        => TryOverride(key, static value => Convert.ToSingle(value, CultureInfo.CurrentCulture), out var forced) ? forced : LoadLocal(key, defaultValue);

    public string Load(string key, string defaultValue)
        => TryOverride(key, static value => Convert.ToString(value, CultureInfo.CurrentCulture), out var forced) ? forced : LoadLocal(key, defaultValue);

    public int LoadLocal(string key, int defaultValue)
        => !IsSecure(key) ? Preferences.GetInt(key, defaultValue)
            : _secureSaveFile is { } file ? file.Load(key, defaultValue)
            : int.TryParse(EncryptedPreferences.GetValue(key), NumberStyles.Any, CultureInfo.InvariantCulture, out var value) ? value : defaultValue;

    public float LoadLocal(string key, float defaultValue)
        => !IsSecure(key) ? Preferences.GetFloat(key, defaultValue)
            : _secureSaveFile is { } file ? file.Load(key, defaultValue)
            : float.TryParse(EncryptedPreferences.GetValue(key), NumberStyles.Any, CultureInfo.InvariantCulture, out var value) ? value : defaultValue;

    public string LoadLocal(string key, string defaultValue)
        => !IsSecure(key) ? Preferences.GetText(key, defaultValue)
            : _secureSaveFile is { } file ? file.Load(key, defaultValue)
            : EncryptedPreferences.GetValue(key) ?? defaultValue;

    public bool ContainsKey(string key) => IsSecure(key) || Preferences.Has(key);

    public bool ContainsEncryptedKey(string key) => _secureSaveFile?.ContainsKey(key) == true;

    public void Remove(string key)
    {
        var isSecure = IsSecure(key);
        _secureKeys.Remove(key);
        if (!isSecure)
        {
            Preferences.Delete(key);
        }
        else if (_secureSaveFile is { } file)
        {
            file.Remove(key);
            Saves.MarkChanged();
        }
        else
        {
            EncryptedPreferences.RemoveKey(key);
        }
    }

    /// <summary>From now on the value lives in the signed file; one that was saved before moves there.</summary>
    public void AddEncryptedKey(string key)
    {
        if (_secureKeys.Add(key))
        {
            MoveIntoFile(key);
        }
    }

    public void AddCloudKey(string key, bool useEncryption)
    {
        if (useEncryption)
        {
            AddEncryptedKey(key);
        }
    }

    /// <summary>The platform has no cloud for values, so nothing ever waits for it.</summary>
    public void PushCloudValues()
    {
    }

    /// <inheritdoc cref="PushCloudValues"/>
    public void SyncCloudService()
    {
    }

    /// <inheritdoc cref="PushCloudValues"/>
    public void DebugClearCloudStorage()
    {
    }

    /// <summary>May be called on any thread; the value is saved in one of the next frames.</summary>
    public void SaveThreadSafe(string key, object value)
    {
        lock (_saveQueue)
        {
            _saveQueue.Enqueue((key, value));
        }
    }

    /// <summary>Writes the signed file and a copy of it, with everything else that is new.</summary>
    public void Save() => Saves.WriteNow();

    public void Load()
    {
        if (_isLoading || _isSaving)
        {
            return;
        }
        _isLoading = true;
        try
        {
            OpenSaveFile();
            Guard.Raise(LoadImpl);
            Loaded = true;
            Guard.Raise(_onLoad);
        }
        finally
        {
            _isLoading = false;
        }
    }

    /// <summary>Deletes only plain preferences: hidden ones are a save that has no file yet.</summary>
    public void ClearPreferences() => Preferences.DeleteAll(EncryptedPreferences.IsName);

    public void Reset()
    {
        ClearPreferences();
        Load();
    }

    protected override void Initialize()
    {
        base.Initialize();
        Load();
        Saves.Writing += Write;
    }

    protected override void Clear()
    {
        base.Clear();
        if (!App.IsQuitting)
        {
            // At the end, this writes after everybody else has saved their values.
            Saves.Writing -= Write;
        }
    }

    protected override void OnFrame()
    {
        SaveNextQueued();
        if (_writing is { IsCompleted: true } writing)
        {
            _writing = null;
            var isWritten = writing.IsCompletedSuccessfully && writing.Result;
            _secureSaveFile?.OnWritten(isWritten);
            if (!isWritten)
            {
                OnWriteFailed(writing.Exception ?? (Exception)new IOException("The disk did not take it."));
            }
        }
    }

    // A key that the signed file has belongs there, even if it hasn't been registered yet.
    private bool IsSecure(string key) => _secureKeys.Contains(key) || ContainsEncryptedKey(key);

    private void Store(string key, object value, string text, Action storePlain)
    {
        var isSecure = IsSecure(key);
        if (!isSecure)
        {
            storePlain();
        }
        else if (_secureSaveFile is { } file)
        {
            file.Save(key, value);
            Saves.MarkChanged();
        }
        else
        {
            EncryptedPreferences.SetValue(key, text);
        }
        if (CoreServices.TryGet<ICloudSaving>(out var cloud))
        {
            cloud.Save(key, value, isSecure);
        }
    }

    private bool TryOverride<T>(string key, Func<object, T> convert, out T value)
    {
        value = default;
        if (string.IsNullOrEmpty(key) || !Overrides.TryGetValue(key, out var forced))
        {
            return false;
        }
        try
        {
            value = convert(forced);
            return true;
        }
        catch (Exception exception) when (exception is FormatException or InvalidCastException or OverflowException)
        {
            Devorni.LogWarning(Tag, $"Override {key} is invalid!");
            return false;
        }
    }

    private bool SaveNextQueued()
    {
        (string Key, object Value) next;
        lock (_saveQueue)
        {
            if (!_saveQueue.TryDequeue(out next))
            {
                return false;
            }
        }
        switch (next.Value)
        {
            case int value:
                Save(next.Key, value, true);
                break;
            case float value:
                Save(next.Key, value, true);
                break;
            case bool value:
                Save(next.Key, value);
                break;
            case string value:
                Save(next.Key, value, true);
                break;
        }
        return true;
    }

    // Isn't repeated in the same run: a file that can't be read now would be replaced by an empty one.
    private void OpenSaveFile()
    {
        if (_secureSaveFile is null && (_secureSaveFile = LoadSaveFile()) is not null)
        {
            foreach (var key in _secureKeys)
            {
                MoveIntoFile(key);
            }
        }
    }

    // The value in the file is right. A different one in the preferences comes from tampering, or from a run in which the file couldn't be
    // read. Both are written in one step, so that after a kill the value is in one of them.
    private void MoveIntoFile(string key)
    {
        if (_secureSaveFile is not { } file)
        {
            return;
        }
        object value = EncryptedPreferences.GetValue(key);
        if (value is null && Preferences.Has(key))
        {
            // Another type gives the fallback, so two fallbacks that read alike mean that this is the type.
            value = Preferences.GetInt(key, 0) == Preferences.GetInt(key, 1) ? Preferences.GetInt(key)
                : Preferences.GetFloat(key, 0).Equals(Preferences.GetFloat(key, 1)) ? Preferences.GetFloat(key)
                : Preferences.GetText(key);
        }
        if (value is not null && !file.ContainsKey(key))
        {
            file.Save(key, value);
        }
        Preferences.Delete(key);
        EncryptedPreferences.RemoveKey(key);
    }

    private static SignedSaveFile LoadSaveFile()
    {
        var file = TryLoadSaveFile(MainFile);
        if (file is not { IsTrusted: true } && (UserFiles.Exists(MainFile) || UserFiles.Exists(BackupFile)))
        {
            var backup = TryLoadSaveFile(BackupFile);
            if (backup is { IsTrusted: true })
            {
                Devorni.LogWarning(Tag, "The save is missing, damaged or from another device; its backup takes its place.");
                if (UserFiles.Read(BackupFile) is { } bytes)
                {
                    UserFiles.Write(MainFile, bytes);
                }
                return backup;
            }
            Devorni.LogWarning(Tag, "The save and its backup are damaged or from another device; the game goes on without them.");
            // A backup that can't be read now may be whole, so nothing is written over it.
            file = backup is null ? null : file;
        }
        if (file is { IsTrusted: false } && LoadEncryptedSaveFile() is { } old)
        {
            if (old.IsHeld)
            {
                SaveManagerTelemetry.LogException(nameof(EncryptedSaveFile), SavingTelemetryEventType.SaveFileReadException, new IOException($"{old.FilePath} could not be read."));
                // The next start takes it over, as long as there is no new file.
                return null;
            }
            AttemptFileFormatUpgrade(old, file);
        }
        return file;
    }

    private static SignedSaveFile TryLoadSaveFile(string path)
    {
        try
        {
            var file = new SignedSaveFile(MainFile, DeviceFacts.Id);
            file.Load(path);
            return file;
        }
        catch (InvalidSignatureException exception)
        {
            SaveManagerTelemetry.LogException(SignedSaveFileDebugTag, exception);
        }
        catch (Exception exception)
        {
            SaveManagerTelemetry.LogException(SignedSaveFileDebugTag, SavingTelemetryEventType.SaveFileReadException, exception);
        }
        return null;
    }

    private void Write()
    {
        if (_isLoading || _isSaving)
        {
            return;
        }
        _isSaving = true;
        try
        {
            // Saves that still wait in the queue would be lost with the game.
            while (SaveNextQueued())
            {
            }
            Guard.Raise(SaveImpl);
        }
        finally
        {
            // Also when a hook failed.
            WriteSaveFile();
            _isSaving = false;
        }
    }

    private void WriteSaveFile()
    {
        if (_secureSaveFile is not { } file)
        {
            return;
        }
        if (!DeviceFacts.KeepId())
        {
            OnWriteFailed(new IOException("Without the device's id nobody could read it again."));
            return;
        }
        _writing = file.SaveLater(BackupFile);
    }

    private void OnWriteFailed(Exception exception)
    {
        // Tried again with the next write.
        Saves.MarkChanged();
        if (!UserFiles.IsReadOnly)
        {
            SaveManagerTelemetry.LogException(SignedSaveFileDebugTag, SavingTelemetryEventType.SaveFileWriteException, exception);
        }
    }
}

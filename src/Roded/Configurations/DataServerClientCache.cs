/*
 * Keeps the text of each key in a dictionary in front of a file on disk. Read asks the dictionary
 * first and fills it from the file; Write fills the dictionary first and then tries the file.
 * GetFilePath builds a file's path from the game's version, the key and the locale, which it asks
 * anew on each call, so the path of a key can change when the country or region does. I/O and
 * access failures are logged instead of thrown.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Text;
using Engine;
using Engine.Device;
using Roded.Debugging;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Services;

namespace Roded.Configurations;

/// <summary>The server's answers on disk: one file for each key, by version of the game, country and region.</summary>
public sealed class DataServerClientCache
{
    private const string Tag = nameof(DataServerClientCache);
    private const long BytesInMegabyte = 1 << 20;
    private const long FewMegabytes = 5;

    private readonly DataServerClientLocale _locale;
    private readonly string _path;
    private readonly Dictionary<string, string> _cachedConfigurations = [];

    public DataServerClientCache(string path, DataServerClientLocale locale)
    {
        ArgumentException.ThrowIfNullOrEmpty(path);
        ArgumentNullException.ThrowIfNull(locale);
        _path = path;
        _locale = locale;
        Create(path);
    }

    public static bool HasDiskSpace => CoreServices.Get<IHardwareService>()?.GetDevice<IStorage>() is { HasDiskSpace: true };

    /// <summary>
    /// -1 also when there is no hardware service; Write then goes no further than memory.
    /// </summary>
    private static long FreeSpace => CoreServices.TryGet<IHardwareService>(out var service) ? GetAvailableFreeSpace(service) : -1;

    /// <summary>A folder that can't be made is reported; the answers then stay in memory.</summary>
    public static void Create(string path)
    {
        try
        {
            Directory.CreateDirectory(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            var message = "Could not create new directory.";
            var free = FreeSpace;
            // Whole megabytes, rounded down: 6,000,000 bytes are 5 and get reported, 7,340,032 are
            // 7 and don't. An unknown size has to stay apart, as dividing -1 would give 0.
            var megabytes = free < 0 ? -1 : free / BytesInMegabyte;
            if (megabytes <= FewMegabytes)
            {
                message = $"{message} Available disk space: {megabytes} MB.";
            }
            LogException(new IOException(message, exception));
        }
    }

    /// <summary>-1 when the device doesn't say.</summary>
    public static long GetAvailableFreeSpace(IHardwareService service)
    {
        ArgumentNullException.ThrowIfNull(service);
        return service.GetDevice<IStorage>()?.AvailableFreeSpace ?? -1;
    }

    public static void LogException(Exception exception) => Devorni.LogException(Tag, exception);

    public string GetFilePath(string key)
    {
        if (string.IsNullOrEmpty(key))
        {
            return null;
        }
        var folder = Path.Combine(_path, App.Options.Version, key);
        var country = _locale.CountryCode;
        if (!string.IsNullOrEmpty(country))
        {
            // With country DE and region BE the key Ads ends up in Ads/DE/BE/Ads.json below the
            // version's folder. Both codes are checked again here because one loaded from the
            // saves hasn't passed through the locale's setter.
            folder = Path.Combine(folder, DataServerClientLocale.ToFolderName(country), string.IsNullOrEmpty(_locale.RegionCode) ? "" : DataServerClientLocale.ToFolderName(_locale.RegionCode));
        }
        // ChangeExtension swaps whatever follows the last dot of the key, while the folder above
        // keeps the key whole.
        return Path.Combine(folder, Path.ChangeExtension(key, ".json"));
    }

    /// <summary>Where older versions kept it.</summary>
    public string GetLegacyFilePath(string key) => string.IsNullOrEmpty(key) ? null : Path.Combine(_path, key);

    /// <summary>Empty when there is nothing or it can't be read.</summary>
    public string Read(string key)
    {
        if (_cachedConfigurations.TryGetValue(key, out var text))
        {
            return text;
        }
        var path = GetFilePath(key);
        // A missing file is not remembered, so the next call looks at the disk again. An empty key
        // has a null path and ends here, too.
        if (!File.Exists(path))
        {
            return "";
        }
        try
        {
            return _cachedConfigurations[key] = File.ReadAllText(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Devorni.LogException(Tag, $"Unable to read config from disk: {exception}");
            return "";
        }
    }

    /// <summary>Without room on the disk it is remembered until the game ends.</summary>
    public void Write(string key, string text)
    {
        // Comes before anything that can fail, so that Read finds the new text in this session
        // whatever the disk does.
        _cachedConfigurations[key] = text;
        // The room must exceed the size: 2,000 bytes of text need at least 2,001 free. An unknown
        // -1 never passes, not even for an empty text.
        if (FreeSpace <= Encoding.UTF8.GetByteCount(text))
        {
            return;
        }
        try
        {
            DeleteFile(GetLegacyFilePath(key));
            if (!UserFiles.WriteText(GetFilePath(key), text))
            {
                Devorni.LogError(Tag, $"Unable to save config to disk: {key}");
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Devorni.LogError(Tag, $"Unable to save config to disk: {exception}");
        }
    }

    public void Delete(string key)
    {
        // Only the file for the current country and region goes; those stored for others stay.
        var path = GetFilePath(key);
        if (path is null)
        {
            Devorni.LogError(Tag, $"Unable to delete config from disk. Key: {key}");
            return;
        }
        try
        {
            DeleteFile(GetLegacyFilePath(key));
            DeleteFile(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Devorni.LogException(Tag, $"Unable to delete config from disk: {exception}");
        }
    }

    public void Delete()
    {
        try
        {
            // Takes the files of all versions, countries and regions with it. A folder that is
            // already gone raises a kind of IOException, so it is logged like other failures.
            Directory.Delete(_path, recursive: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            LogException(exception);
        }
    }

    // Deleting complains when even the folder is gone.
    private static void DeleteFile(string path)
    {
        if (File.Exists(path))
        {
            File.Delete(path);
        }
    }
}

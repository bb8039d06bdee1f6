using System;
using System.IO;
using Engine.Device;
using Engine.Frame;
using Engine.Objects;
using Roded.Configurations.Filtering;
using Roded.Configurations.Initialization;
using Roded.Json;
using Roded.Patterns.Singleton;

namespace Roded.Configurations;

/// <summary>
/// Where configurations get their documents. Nothing asks the server yet, so every configuration holds what is built in.
/// </summary>
public sealed class DataServerClient : SingletonComponent<DataServerClient>
{
    private static DataServerClientCache s_cache;
    private static DataServerClientLocale s_clientLocale = new();
    private static Action s_onDataServerInitialized;

    /// <summary>Everybody who adds himself twice is still called once.</summary>
    public static event Action OnDataServerInitialized
    {
        add => s_onDataServerInitialized = (Action)Delegate.Remove(s_onDataServerInitialized, value) + value;
        remove => s_onDataServerInitialized -= value;
    }

    /// <summary>The built-in documents are the answer.</summary>
    public static bool IsOffline { get; set; }

    public static DataServerClientLocale Locale => s_clientLocale;

    public static string ClientCountryCode => s_clientLocale.CountryCode;

    public static string ClientRegionCode => s_clientLocale.RegionCode;

    public static string CachePath => UserFiles.PathOf(nameof(DataServerClient));

    public static DataServerClientCache Cache => s_cache ??= new DataServerClientCache(CachePath, s_clientLocale);

    public bool IsInitialized { get; private set; }

    public void Initialize(ConfigurationsSettings settings)
    {
        ArgumentNullException.ThrowIfNull(settings);
        IsInitialized = true;
        s_onDataServerInitialized?.Invoke();
    }

    /// <summary>A document for the key. Offline it reaches the callback too, before this returns.</summary>
    public static JsonFile GetJsonFileForKey(string key, DataServerRequestCallback callback)
        => GetJsonFileForKey(key, GetResourcesFilePath(key), callback);

    public static JsonFile GetJsonFileForKey(string key, string defaultPath, DataServerRequestCallback callback)
    {
        var file = DataAsset.Create<JsonFile>();
        file.Initialize(defaultPath);
        if (IsOffline)
        {
            var request = new DataServerRequest
            {
                Key = key,
                ProcessedJsonFile = defaultPath is null ? null : file,
                IsGdprComplianceRequired = IsGdprComplianceRequired(key),
            };
            request.RequestCallback += callback;
            request.RequestComplete();
        }
        return file;
    }

    /// <summary>The server's last answer when it is still the one that was signed, or else the built-in document.</summary>
    public static string GetLocalFilePath(string key)
    {
        if (string.IsNullOrEmpty(key))
        {
            return null;
        }
        var cached = Cache.GetFilePath(key);
        return File.Exists(cached) && VerifyData(Cache.Read(key)) ? cached : GetResourcesFilePath(key);
    }

    public static string GetResourcesFilePath(string key) => JsonFile.DefaultPathWithKey(key, appendPlatform: true);

    public static string GetDebugFilePath(string key) => string.IsNullOrEmpty(key) ? null : Path.ChangeExtension(Cache.GetFilePath(key), ".debug.json");

    public static void DeleteFromCache(string key) => Cache.Delete(key);

    public static bool IsGdprComplianceRequired(string key)
        => DataServerClientLocale.IsUnknownCountryCode(ClientCountryCode) || DataServerClientLocale.IsGDPRComplianceRequired(ClientCountryCode);

    /// <summary>Whether a text carries the server's signature. Nothing does while we don't know its key.</summary>
    public static bool VerifyData(string data) => false;

    protected override void Clear()
    {
        base.Clear();
        Forget();
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        s_onDataServerInitialized = null;
        s_cache = null;
        s_clientLocale = new DataServerClientLocale();
        IsOffline = false;
    }
}

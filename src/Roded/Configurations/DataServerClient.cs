using System;
using System.IO;
using System.Security.Cryptography;
using Engine.Device;
using Engine.Frame;
using Engine.Objects;
using Roded.Extensions;
using Roded.Json;
using Roded.Networking;
using Roded.Patterns.Singleton;

namespace Roded.Configurations;

/// <summary>
/// Gets the documents of configurations: from the server, from its last answer, or from the game's own content. Documents of the server
/// count only if they are signed. Without a server's address the game's own are used.
/// </summary>
public sealed partial class DataServerClient : SingletonComponent<DataServerClient>
{
    private const string NewestVersionKey = "CONFIG_NEWEST_VERSION:";

    private static DataServerClientCache s_cache;
    private static DataServerClientLocale s_clientLocale = new();
    private static Action s_onDataServerInitialized;

    /// <summary>The server has told where the player is.</summary>
    public static event Action<DataServerClientLocale> LocaleUpdated;

    public static event Action RsaVerificationSucceeded;
    public static event Action RsaVerificationFailed;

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

    /// <summary>A document for the key. Offline it reaches the callback too, before this returns.</summary>
    public static JsonFile GetJsonFileForKey(string key, DataServerRequestCallback callback)
        => GetJsonFileForKey(key, GetResourcesFilePath(key), callback);

    public static JsonFile GetJsonFileForKey(string key, string defaultPath, DataServerRequestCallback callback)
    {
        var file = DataAsset.Create<JsonFile>();
        if (!IsOffline)
        {
            file.Initialize(GetFilePathForKey(key, defaultPath, callback));
            return file;
        }
        file.Initialize(defaultPath);
        var request = new DataServerRequest
        {
            Key = key,
            ProcessedJsonFile = defaultPath is null ? null : file,
            IsGdprComplianceRequired = IsGdprComplianceRequired(key),
        };
        request.RequestCallback += callback;
        request.RequestComplete();
        return file;
    }

    public static string GetFilePathForKey(string key, DataServerRequestCallback callback) => GetFilePathForKey(key, GetResourcesFilePath(key), callback);

    /// <summary>Where the document of this moment lies. The server is asked for a newer one meanwhile.</summary>
    public static string GetFilePathForKey(string key, string defaultPath, DataServerRequestCallback callback)
    {
        if (IsOffline)
        {
            return defaultPath;
        }
        var request = new DataServerRequest { Key = key, WriteToDisk = true };
        request.RequestCallback += callback;
        var cached = Cache.Read(key);
        if (!IsGood(key, cached))
        {
            request.Send();
            return defaultPath;
        }
        request.Hash = cached.HashtableFromJson().GetValue(JsonFile.HashKey, "");
        request.Send();
        return string.IsNullOrEmpty(defaultPath) ? defaultPath : GetCacheFilePath(Cache, key);
    }

    /// <summary>The server's last answer if its signature still fits, or else the game's own document.</summary>
    public static string GetLocalFilePath(string key)
    {
        if (string.IsNullOrEmpty(key))
        {
            return null;
        }
        var cached = Cache.GetFilePath(key);
        return File.Exists(cached) && IsGood(key, Cache.Read(key)) ? cached : GetResourcesFilePath(key);
    }

    /// <summary>The document that is here already, without asking the server. Null when there is none.</summary>
    [AliveOrNull]
    public static JsonFile CachedJsonFileForKey(string key)
    {
        if (GetLocalFilePath(key) is not { Length: > 0 } path)
        {
            return null;
        }
        var file = DataAsset.Create<JsonFile>();
        file.Initialize(path);
        return file;
    }

    public static string GetResourcesFilePath(string key) => JsonFile.DefaultPathWithKey(key, appendPlatform: true);

    public static string GetCacheFilePath(DataServerClientCache cache, string key) => cache?.GetFilePath(key);

    public static string GetDebugFilePath(string key) => string.IsNullOrEmpty(key) ? null : Path.ChangeExtension(Cache.GetFilePath(key), ".debug.json");

    public static void DeleteFromCache(string key) => Cache.Delete(key);

    public static bool IsGdprComplianceRequired(string key)
        => DataServerClientLocale.IsUnknownCountryCode(ClientCountryCode) || DataServerClientLocale.IsGDPRComplianceRequired(ClientCountryCode);

    /// <summary>Whether a text carries the server's signature.</summary>
    public static bool VerifyData(string data)
    {
        var isGood = Signed.Check(data);
        if (isGood is not null)
        {
            Guard.Raise(isGood == true ? RsaVerificationSucceeded : RsaVerificationFailed);
        }
        return isGood == true;
    }

    // A signature tells who wrote a document, but not for which key, nor whether a newer one has replaced it. Its metadata do, and once one had
    // them, the next must have them, too.
    private static bool IsGood(string key, string document)
    {
        if (!VerifyData(document))
        {
            return false;
        }
        var (name, version) = DynamicConfiguration.Metadata.Read(document.HashtableFromJson());
        return Version.TryParse(Preferences.GetText(NewestVersionKey + key), out var newest) ? name == key && version >= newest : name.Length == 0 || name == key;
    }

    // Apart from the documents, as those are forgotten with each version of the game and looked for by country.
    private static void RememberVersion(string key, string document)
    {
        if (DynamicConfiguration.Metadata.Read(document.HashtableFromJson()) is ({ Length: > 0 }, { } version))
        {
            Preferences.SetText(NewestVersionKey + key, version.ToString());
        }
    }

    /// <summary>Null without a key; then no answer is good.</summary>
    public static RSA CreateCryptoProvider() => Signed.CreateVerifier();

    protected override void Clear()
    {
        base.Clear();
        StopAllRoutines();
        _requests.Clear();
        if (RodedInternetReachability.Existing is { } internet)
        {
            internet.ReachabilityChanged -= OnReachabilityChanged;
        }
        Forget();
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        s_onDataServerInitialized = null;
        LocaleUpdated = null;
        RsaVerificationSucceeded = RsaVerificationFailed = null;
        _abTestingInitialized = false;
        s_cache = null;
        s_clientLocale = new DataServerClientLocale();
        IsOffline = false;
    }
}

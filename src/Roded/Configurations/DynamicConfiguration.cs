using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Authentication;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Json;
using Roded.Services;

namespace Roded.Configurations;

/// <summary>
/// Values of the game that can change without a new version. A subclass names its document and reads the values from it; this class finds
/// the document. Until <see cref="Load()"/> is called, all values have their defaults.
/// </summary>
public abstract class DynamicConfiguration : DataAsset
{
    private const string Tag = nameof(DynamicConfiguration);

    private static readonly Dictionary<Location, string> LocationMap = new()
    {
        [Location.Local] = "local",
        [Location.DataServer] = "dataServer",
        [Location.AbTest] = "abTest",
    };

    private static IUserProperties s_userProperties;

    private readonly Metadata _metadata = new();

    private Location _location = Location.Local;
    private Location _previousLocation = Location.None;
    private bool _isBuiltInNext;

    /// <summary>Each accepted change of the content.</summary>
    public event Action<DynamicConfiguration> Updated;

    /// <summary>Each good answer of the server, also when it changes nothing.</summary>
    public event Action<DynamicConfiguration> ServerResponseReceived;

    public event Action<DynamicConfiguration> ErrorReceived;

    public enum Location
    {
        None = 0,
        Local = 1,
        DataServer = 2,
        AbTest = 8,
    }

    public static IUserProperties UserProperties { set => s_userProperties = value; }

    public static bool IsDeviceAuthenticated => CoreServices.TryGet<IAuthenticationService>(out var service) && service.IsAuthenticated;

    /// <summary>The document last taken; null before the first.</summary>
    public JsonFile Configuration { get; private set; }

    /// <summary>Whether the player's country wants our careful handling of data. Yes, until we know better.</summary>
    public bool IsGdprComplianceRequired { get; private set; } = true;

    /// <summary>The server has answered, well or not.</summary>
    public bool DidReceiveDataServerCallback { get; private set; }

    public bool DidReceiveDataFromServer { get; private set; }

    /// <summary>Names the built-in document, the cached one and the one to ask the server for.</summary>
    public abstract string Key { get; }

    public virtual string PlatformSpecificKey => "";

    /// <summary>False for content that may come from the server alone, never from an older answer.</summary>
    public virtual bool IsCacheEnabled => true;

    public static bool ContainsContent(JsonFile file) => Alive(file) && file.Values.Count > 0;

    public void Load() => Load(Key);

    public virtual void Load(string key)
    {
        if (!IsCacheEnabled)
        {
            DataServerClient.DeleteFromCache(key);
        }
        if (DataServerClient.IsInstanceNull && IsCacheEnabled && DataServerClient.CachedJsonFileForKey(key) is { } file)
        {
            // The server is asked as soon as there is a client.
            Reload(file);
            return;
        }
        OnDataServerClientInitialized();
    }

    /// <summary>
    /// Reads a new document. One that can't be read as a whole, or makes no sense, is refused and forgotten: then the last good one holds, or
    /// else the built-in one.
    /// </summary>
    public virtual void Reload(JsonFile file) => TryTake(file);

    private bool TryTake(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return true;
        }
        bool isNew;
        try
        {
            Preprocess(file);
            isNew = !file.IsEqualByValue(Configuration);
            if (isNew)
            {
                LoadFromJsonFile(file);
            }
        }
        catch (Exception exception)
        {
            Refuse(exception);
            return false;
        }
        ReportLocation();
        if (isNew)
        {
            Take(file);
        }
        return true;
    }

    private void Take(JsonFile file)
    {
        Configuration = file;
        _metadata.Load(file.Values);
        Devorni.Log(Tag, $"Updated configuration: \"{Key}\".");
        if (IsDeviceAuthenticated)
        {
            file.WriteFile(DataServerClient.GetDebugFilePath(Key));
        }
        OnFieldsModified();
    }

    private void Refuse(Exception exception)
    {
        Devorni.LogWarning(Tag, $"A document for \"{Key}\" is refused, {(Alive(Configuration) ? "and the last one holds" : "and the built-in one holds")}: {exception.Message}");
        if (Alive(Configuration))
        {
            // Some fields may already have values of the refused document.
            LoadFromJsonFile(Configuration);
            return;
        }
        DataServerClient.DeleteFromCache(Key);
        if (!_isBuiltInNext)
        {
            _isBuiltInNext = true;
            var builtIn = Create<JsonFile>();
            builtIn.Initialize(DataServerClient.GetResourcesFilePath(Key));
            TryTake(builtIn);
            _isBuiltInNext = false;
        }
    }

    public void LoadFromJsonString(string json)
    {
        if (string.IsNullOrEmpty(json))
        {
            return;
        }
        var file = Create<JsonFile>();
        file.FileKey = Key;
        file.ParseFromString(json);
        Reload(file);
    }

    /// <summary>For configurations that pass on the change of another.</summary>
    public void InvokeUpdatedEvent(DynamicConfiguration configuration) => Guard.Raise(Updated, configuration);

    public void SetLocation(Location location) => _location = location;

    protected override void OnAssetEnabled()
    {
        DataServerClient.OnDataServerInitialized += OnDataServerClientInitialized;
        _metadata.VersionChanged += OnVersionChanged;
    }

    protected override void OnAssetDisabled()
    {
        DataServerClient.OnDataServerInitialized -= OnDataServerClientInitialized;
        _metadata.VersionChanged -= OnVersionChanged;
    }

    /// <summary>Reads the members, each with a default for when it is missing.</summary>
    protected abstract void LoadFromJsonFile(JsonFile file);

    protected virtual void Preprocess(JsonFile file)
    {
    }

    protected virtual void OnFieldsModified() => Guard.Raise(Updated, this);

    protected virtual void OnVersionChanged(Version previous, Version current)
    {
    }

    protected virtual void OnServerResponseError(DataServerRequest request) => Guard.Raise(ErrorReceived, this);

    private void OnDataServerClientInitialized()
    {
        IsGdprComplianceRequired = DataServerClient.IsGdprComplianceRequired(Key);
        var file = DataServerClient.GetJsonFileForKey(Key, OnDataServerResponse);
        // Offline it came as the answer.
        if (IsCacheEnabled && !DataServerClient.IsOffline)
        {
            Reload(file);
        }
    }

    private void OnDataServerResponse(DataServerRequest request)
    {
        if (request is null || !Alive(this))
        {
            return;
        }
        DidReceiveDataServerCallback = true;
        IsGdprComplianceRequired = request.IsGdprComplianceRequired;
        if (request.DidError || !Alive(request.ProcessedJsonFile))
        {
            OnServerResponseError(request);
            return;
        }
        var before = _location;
        _location = Location.DataServer;
        if (!TryTake(request.ProcessedJsonFile))
        {
            _location = before;
            request.IsRefused = true;
            OnServerResponseError(request);
            return;
        }
        DidReceiveDataFromServer = true;
        Guard.Raise(ServerResponseReceived, this);
    }

    private void ReportLocation()
    {
        if (_location != _previousLocation && LocationMap.TryGetValue(_location, out var name))
        {
            s_userProperties?.SetUserProperty("CONFIG_" + Key.ToUpperInvariant(), name);
        }
        _previousLocation = _location;
    }

    /// <summary>Which version a document calls itself, and for which key it is.</summary>
    public sealed class Metadata
    {
        private static readonly Version s_default = new(0, 0);

        public event Action<Version, Version> VersionChanged;

        public Version Version { get; private set; } = s_default;

        /// <summary>The first version is no change; every other is.</summary>
        public void SetVersion(Version version)
        {
            ArgumentNullException.ThrowIfNull(version);
            if (version == Version)
            {
                return;
            }
            var previous = Version;
            Version = version;
            if (previous != s_default)
            {
                Guard.Raise(VersionChanged, previous, version);
            }
        }

        public void Load(Hashtable root)
        {
            if (Read(root).Version is { } version)
            {
                SetVersion(version);
            }
        }

        /// <summary>An empty key, and no version, where the document doesn't say.</summary>
        internal static (string Key, Version Version) Read(Hashtable root)
        {
            var metadata = root?.GetValue<Hashtable>(nameof(Metadata), null) ?? [];
            var text = metadata.GetValue(nameof(Version), "");
            return (metadata.GetValue(nameof(Key), ""), string.IsNullOrEmpty(text) ? null : Version.TryParse(text, out var version) ? version : new Version(0, 0, 0));
        }

        /// <summary>The member that tools write into the documents of a configuration type.</summary>
        public static Hashtable CreateHashtable(Type type)
        {
            if (type?.IsSubclassOf(typeof(DynamicConfiguration)) != true)
            {
                throw new ArgumentException($"{type?.Name} is not a subclass of {nameof(DynamicConfiguration)}.");
            }
            // No configuration belongs to a module that has a version.
            return new Hashtable { [nameof(Version)] = "0" };
        }
    }
}

using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Analytics;
using Roded.Authentication;
using Roded.Configurations;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;
using Roded.Localization;
using Roded.Purchasing.Localization;
using Roded.Saving;
using Roded.Services;

namespace Roded.ABTesting;

/// <summary>
/// "ABTest": the group of players into which the server has put this one. The other configurations bring the content for that group
/// themselves.
/// </summary>
public sealed class ABTestConfiguration : FilterableConfiguration
{
    public const string IsUserNewSaveKey = "ABTestIsUserNew";
    public const string IsUserEligibleSaveKey = "ABTestIsUserEligible";
    public const string NotApplicableForReinstall = "N/A";

    private const string Unknown = "XX";

    private static readonly string[] _resetPropertiesOnReinstall =
    [
        TelemetryUserPropertyKeys.DeviceLocation, TelemetryUserPropertyKeys.IsInternal, TelemetryUserPropertyKeys.IsUserEligible,
        TelemetryUserPropertyKeys.IsUserNew, TelemetryUserPropertyKeys.IsUserReinstall, TelemetryUserPropertyKeys.Language,
        TelemetryUserPropertyKeys.TestName, TelemetryUserPropertyKeys.StoreLocation, TelemetryUserPropertyKeys.VariantName,
        TelemetryUserPropertyKeys.AffectedConfigs,
    ];

    private readonly List<ABTestUserGroup> _userGroups = [];
    private readonly Dictionary<string, Location> _affectedConfigsLocation = [];

    private string _storeLocation = Unknown;
    private string _language = Unknown;
    private bool _isUserNew = true;
    private bool _isUserEligible = true;
    private bool _isInternal;
    private bool _isUserReinstall;
    private bool _isExistingGroup;
    private string _existingGroupName = "";
    private bool _wasNeverAsked;
    private bool _isLocalValuesSet;
    private bool _isInternalSet;
    private bool _isStoreLocationSet;

    public override string Key => "ABTest";

    public override bool IsCacheEnabled => false;

    /// <summary>The currency of the player's store.</summary>
    public string StoreLocation { get => _storeLocation; private set => Set(ref _storeLocation, value, TelemetryUserPropertyKeys.StoreLocation); }

    public string Language { get => _language; private set => Set(ref _language, value, TelemetryUserPropertyKeys.Language); }

    public bool IsUserNew { get => _isUserNew; private set => Set(ref _isUserNew, value, TelemetryUserPropertyKeys.IsUserNew, IsUserNewSaveKey); }

    /// <summary>False for good once the server said so, or could not be reached when it was first asked.</summary>
    public bool IsUserEligible { get => _isUserEligible; set => Set(ref _isUserEligible, value, TelemetryUserPropertyKeys.IsUserEligible, IsUserEligibleSaveKey); }

    /// <summary>Whether this is one of our own test devices.</summary>
    public bool IsInternal { get => _isInternal; private set => Set(ref _isInternal, value, TelemetryUserPropertyKeys.IsInternal); }

    public bool IsUserReinstall { get => _isUserReinstall; private set => Set(ref _isUserReinstall, value, TelemetryUserPropertyKeys.IsUserReinstall); }

    public IReadOnlyList<ABTestUserGroup> UserGroups => _userGroups;

    public bool InitialDataServerRequestReceived { get; set; }

    public bool LaunchTelemetryWasTriggered { get; set; }

    /// <summary>The group changed before the launch was told of, which then tells of both.</summary>
    public bool DetailsUpdatedEventRequired { get; set; }

    /// <summary>Everything that describes the player has been heard.</summary>
    internal bool IsComplete => _isLocalValuesSet && _isInternalSet && _isStoreLocationSet;

    public static string GetStoreLocationID(StoreLocale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return locale.CurrencyCode;
    }

    public static void SetTelemetryUserProperty(string key, string value) => RodedTelemetry.SetUserProperty(key, value);

    /// <summary>Sets the values that this machine knows without the server.</summary>
    public void SetLocalValues()
    {
        StoreLocalization.LocaleChanged -= StoreLocalizationChanged;
        StoreLocalization.LocaleChanged += StoreLocalizationChanged;
        StoreLocation = GetStoreLocationID(StoreLocalization.Locale);
        if (CoreServices.TryGet<ILocalizationService>(out var localization) && localization.Locale is { } locale)
        {
            Language = locale.Language.GetTag();
        }
        if (SaveManager.Existing is { } saves)
        {
            saves.AddEncryptedKey(IsUserNewSaveKey);
            _wasNeverAsked = !saves.ContainsEncryptedKey(IsUserNewSaveKey);
            IsUserNew = saves.Load(IsUserNewSaveKey, true);
            saves.AddEncryptedKey(IsUserEligibleSaveKey);
            IsUserEligible = saves.Load(IsUserEligibleSaveKey, true);
        }
        if (CoreServices.TryGet<IAuthenticationService>(out var authentication))
        {
            IsInternal |= authentication.IsAuthenticated;
            authentication.Updated -= OnDeviceAuthenticationUpdated;
            authentication.Updated += OnDeviceAuthenticationUpdated;
        }
        if (ABTestUserGroup.HasExistingData())
        {
            _userGroups.Clear();
            var group = new ABTestUserGroup();
            group.Load();
            _userGroups.Add(group);
            _existingGroupName = group.Name;
            Report(group);
        }
        _isLocalValuesSet = true;
    }

    /// <summary>How often this player has installed the game: who comes back without saves isn't new.</summary>
    public void SetNumberOfInstalls(int installs)
    {
        IsUserReinstall = installs > 1;
        if (_wasNeverAsked)
        {
            IsUserNew = installs < 2;
        }
    }

    public void StoreLocalizationChanged(StoreLocale locale)
    {
        StoreLocation = GetStoreLocationID(locale);
        _isStoreLocationSet = true;
    }

    public void OnDeviceAuthenticationUpdated(IAuthenticationService service)
    {
        ArgumentNullException.ThrowIfNull(service);
        IsInternal |= service.IsAuthenticated;
        _isInternalSet = true;
    }

    protected override void OnAssetDisabled()
    {
        base.OnAssetDisabled();
        StoreLocalization.LocaleChanged -= StoreLocalizationChanged;
    }

    protected override void LoadFromJsonFile(JsonFile file)
    {
        ArgumentNullException.ThrowIfNull(file);
        SetTelemetryUserProperty(TelemetryUserPropertyKeys.DeviceLocation, DataServerClient.ClientCountryCode);
        var root = file.Values;
        var before = (_storeLocation, _language, _isUserNew, _isUserEligible, _isInternal);
        if (root.TryGetValue(nameof(StoreLocation), out string store) && store != Unknown)
        {
            StoreLocation = store;
        }
        if (root.TryGetValue(nameof(Language), out string language))
        {
            Language = language;
        }
        if (root.TryGetValue(nameof(IsUserNew), out bool isNew))
        {
            IsUserNew = isNew;
        }
        if (!root.GetValue(nameof(IsUserEligible), true))
        {
            IsUserEligible = false;
        }
        if (root.GetValue(nameof(IsInternal), false))
        {
            IsInternal = true;
        }
        var isChanged = before != (_storeLocation, _language, _isUserNew, _isUserEligible, _isInternal);
        if (root[nameof(UserGroups)] is ArrayList groups)
        {
            isChanged |= TakeGroups(groups);
        }
        if (!_isExistingGroup && isChanged && _userGroups.Count > 0)
        {
            ReportChange();
        }
        if (!IsUserNew && _userGroups.Count == 0)
        {
            Array.ForEach(_resetPropertiesOnReinstall, static key => SetTelemetryUserProperty(key, NotApplicableForReinstall));
        }
    }

    protected override void OnServerResponseError(DataServerRequest request)
    {
        base.OnServerResponseError(request);
        if (!InitialDataServerRequestReceived)
        {
            IsUserEligible = false;
        }
    }

    // Whether the player has just joined one.
    private bool TakeGroups(ArrayList groups)
    {
        var isFirst = _userGroups.Count == 0;
        _userGroups.Clear();
        foreach (var table in groups.OfType<Hashtable>())
        {
            var (name, variant) = (table.GetValue("Name", ""), table.GetValue("Variant", ""));
            if (name.Length == 0 || variant.Length == 0 || table["Configs"] is not ArrayList { Count: > 0 } configs)
            {
                continue;
            }
            var group = new ABTestUserGroup(name, variant, [.. configs.OfType<string>()]);
            group.Save();
            _userGroups.Add(group);
            Report(group);
            foreach (var key in group.ConfigsAffected.Select(static config => "CONFIG_" + config.ToUpperInvariant()))
            {
                if (_affectedConfigsLocation.TryAdd(key, Location.AbTest))
                {
                    SetTelemetryUserProperty(key, "abTest");
                }
            }
        }
        _isExistingGroup |= _existingGroupName.Length > 0 && _userGroups.Exists(group => group.Name == _existingGroupName);
        if (!isFirst || _userGroups.Count == 0)
        {
            return false;
        }
        if (!IsUserEligible)
        {
            RodedTelemetry.LogEvent("ABTest_JoinedWhileNotEligible", null, ignoreWhitelist: true);
        }
        return true;
    }

    private void ReportChange()
    {
        if (LaunchTelemetryWasTriggered)
        {
            RodedTelemetry.LogEvent(ABTest.DetailsUpdatedTelemetry, null, ignoreWhitelist: true);
        }
        else
        {
            DetailsUpdatedEventRequired = true;
        }
    }

    private static void Report(ABTestUserGroup group)
    {
        SetTelemetryUserProperty(TelemetryUserPropertyKeys.TestName, group.Name);
        SetTelemetryUserProperty(TelemetryUserPropertyKeys.VariantName, group.Variant);
        SetTelemetryUserProperty(TelemetryUserPropertyKeys.AffectedConfigs, string.Join(',', group.ConfigsAffected));
    }

    private static void Set(ref string field, string value, string property)
    {
        field = value;
        SetTelemetryUserProperty(property, value);
    }

    private static void Set(ref bool field, bool value, string property, string saveKey = null)
    {
        field = value;
        SetTelemetryUserProperty(property, value.ToString());
        if (saveKey is not null)
        {
            SaveManager.Existing?.Save(saveKey, value);
        }
    }

    private static class TelemetryUserPropertyKeys
    {
        private const string AbTestPrefix = "ABTEST_";

        public const string StoreLocation = AbTestPrefix + "STORE_LOCATION";
        public const string Language = AbTestPrefix + "LANGUAGE";
        public const string IsUserNew = AbTestPrefix + "IS_USER_NEW";
        public const string IsUserEligible = AbTestPrefix + "IS_USER_ELIGIBLE";
        public const string IsInternal = AbTestPrefix + "IS_INTERNAL";
        public const string IsUserReinstall = AbTestPrefix + "IS_USER_REINSTALL";
        public const string TestName = AbTestPrefix + "NAME";
        public const string VariantName = AbTestPrefix + "VARIANT";
        public const string AffectedConfigs = AbTestPrefix + "AFFECTED_CONFIGS";
        public const string DeviceLocation = AbTestPrefix + "DEVICE_LOCATION";
    }
}

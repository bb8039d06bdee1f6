using System;
using Engine.Device;
using Engine.Frame;
using Engine.Objects;
using Roded.Analytics;
using Roded.Localization;
using Roded.Purchasing.Localization;
using Roded.Services;

namespace Roded.Initialization.Launch.Analytics;

/// <summary>In which country the machine and the player's store are, as far as they say so themselves.</summary>
public static class TelemetryLocationInfo
{
    private static Action s_infoChanged;

    public static event Action InfoChanged { add => Handlers.AddOnce(ref s_infoChanged, value); remove => s_infoChanged -= value; }

    public static string DeviceLocation => GetNativeCountryCode();

    public static string StoreLocation => GetStoreLocation();

    public static void Initialize()
    {
        StoreLocalization.LocaleChanged -= OnLocaleChanged;
        StoreLocalization.LocaleChanged += OnLocaleChanged;
        OnLocaleChanged(StoreLocalization.Locale);
    }

    public static string GetNativeCountryCode()
        => DeviceFacts.Platform is RuntimePlatform.OSXEditor or RuntimePlatform.WindowsEditor or RuntimePlatform.LinuxEditor ? Locations.Editor
            : (CoreServices.TryGet<ILocalizationService>(out var localization) ? localization.SystemLocale?.Region.GetTag() : null) ?? Locations.Unknown;

    /// <summary>The store's currency.</summary>
    public static string GetStoreLocation()
        => TelemetryMemory.Load(Keys.StoreLocationPrePurchase, "") is { Length: > 0 } saved ? saved : StoreLocalization.Locale?.CurrencyCode;

    private static void OnLocaleChanged(StoreLocale locale)
    {
        if (!string.IsNullOrEmpty(locale?.CurrencyCode))
        {
            TelemetryMemory.Save(Keys.StoreLocationPrePurchase, locale.CurrencyCode);
            Guard.Raise(s_infoChanged);
        }
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset() => s_infoChanged = null;

    private static class Keys
    {
        public const string StoreLocationPrePurchase = "TelemetryLocationInfo_StoreLocation_PrePurchase";
    }

    private static class Locations
    {
        public const string Editor = "Editor";
        public const string Unknown = "Unknown";
    }
}

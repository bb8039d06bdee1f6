using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.AgeGates;
using Roded.Advertising.Configurations;
using Roded.Configurations;
using Roded.Saving;

namespace Roded.Advertising.Helpers;

/// <summary>Decides by the player's age and country what may be advertised, and whether a grown-up is told before.</summary>
public static partial class AdvertisementHelper
{
    public const string UnderageSaveKey = "UNDERAGE";
    public const string BirthYearSaveKey = "BIRTHYEAR";

    public static class FilterActionKeys
    {
        public const string DISABLED_COUNTRIES_ACTION = "DisabledMixedAudienceAgeGate";
        public const string ENABLED_COUNTRIES_ACTION = "EnabledMixedAudienceAgeGate";
    }

    public static class FilterActionValues
    {
        public const string COUNTRIES = "Countries";
    }

    /// <summary>True also if no year of birth is known.</summary>
    public static bool IsUnderage => DateTime.Now.Year - (SaveManager.Existing?.Load(BirthYearSaveKey, DateTime.Now.Year) ?? DateTime.Now.Year) < AdulthoodAge;

    /// <summary>Years from which somebody is a grown-up here.</summary>
    public static int AdulthoodAge => Configuration.AdulthoodAge;

    public static bool HasBirthYear => SaveManager.Existing?.ContainsKey(BirthYearSaveKey) == true;

    public static bool IsAdvertisementMixedAudienceGateEnabledByCountry
    {
        get
        {
            var (enabled, disabled) = (CountriesFilteredByAction(FilterActionKeys.ENABLED_COUNTRIES_ACTION), CountriesFilteredByAction(FilterActionKeys.DISABLED_COUNTRIES_ACTION));
            return enabled.Count > 0 ? enabled.Contains(DataServerClient.ClientCountryCode) : !disabled.Contains(DataServerClient.ClientCountryCode);
        }
    }

    /// <summary>Whether the settings offer a switch. That is only for news of our own games.</summary>
    public static bool CanToggleAdvertisement
        => s_advertisements.Count > 0 && !IsUsing3rdPartySDK && (GetChallengeType != AgeGateChallengeType.Age || !IsUnderage) && Configuration.CanToggleAdvertisement;

    public static AdvertisementAdConfig.eWarningViewAction GetWarningViewAction => Configuration.WarningViewAction;

    public static bool ShouldShowMessageBox => GetWarningViewAction == AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX;

    public static bool ShouldShowAgeGateAfterMessageBox => GetWarningViewAction == AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX_AGE_GATE;

    public static bool ShouldShowMessageBoxAfterAgeGate => GetWarningViewAction == AdvertisementAdConfig.eWarningViewAction.AGE_GATE_MESSAGE_BOX;

    public static bool ShouldExitOnAgeGateFailure => Configuration.ExitOnAdvertisementAgeGateFail;

    public static bool ShouldRemoveAdvertisementOnAgeGateFail => Configuration.RemoveAdvertisementOnAgeGateFail;

    public static int IntroAdvertisementTimeOutTime => Configuration.IntroAdvertisementTimeOutTime;

    public static AgeGateChallengeType GetChallengeType => Configuration.ChallengeType;

    public static bool FullScreenCloseButtonEnabled => AgeGateInitializer.Configuration?.FullScreenCloseButtonEnabled ?? true;

    public static string GetFlowAction => GetChallengeType == AgeGateChallengeType.CustomMixedAudienceGate ? "GO_TO_MIXED_AUDIENCE_AGE_GATE" : "GO_TO_AGE_GATE";

    public static bool IsUnknownCountryCode(string countryCode) => string.IsNullOrEmpty(countryCode) || countryCode == "XX";

    public static IReadOnlyList<string> CountriesFilteredByAction(string action)
        => Configuration.FilterActions[action] is Hashtable filter && filter[FilterActionValues.COUNTRIES] is ArrayList countries ? [.. countries.OfType<string>()] : [];

    /// <summary>Counts as an attempt for the place that is to be shown.</summary>
    public static bool ShouldShowAdvertisementWarning()
    {
        var attempt = IncreaseAttempt();
        return Configuration is { AdvertisementWarningEnabled: true } rules
            && (rules.AdvertisementWarningShowOnce ? attempt == 1 : rules.AdvertisementWarningFrequency > 0 && attempt % rules.AdvertisementWarningFrequency == 0);
    }

    private static void UpdateUnderageStatus() => SaveManager.Existing?.Save(UnderageSaveKey, IsUnderage);
}

using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using Roded.Extensions;
using Roded.Saving;

namespace Roded.Advertising.Configurations;

/// <summary>Reads the places where a service may show advertisements from its configuration.</summary>
public static class AdConfig
{
    // One for all entries that require nothing, so that equal ones are equal.
    private static readonly Hashtable s_nothingRequired = [];

    public enum AdType
    {
        None = 0,
        Interstitial = 1,
        Video = 2,
        Banner = 3,
        Reward = 4,
        HubButton = 5,
    }

    public enum eCurrencyType
    {
        None = 0,
        Coins = 1,
        Time = 2,
    }

    /// <summary>A place with the kind of its advertisements, their frequency and their conditions.</summary>
    public sealed record AdEntry
    {
        public static AdEntry Empty { get; } = new();

        /// <summary>Free text that callers and configuration share.</summary>
        public string Location { get; init; } = "Default";

        /// <summary>Only asked for by callers that name it as well.</summary>
        public string LocationPrefix { get; init; } = "";

        public string Id { get; init; } = "";

        /// <summary>The name of an <see cref="AdConfig.AdType"/>. One that nobody knows is shown by nobody.</summary>
        public string Type { get; init; } = nameof(AdConfig.AdType.Video);

        public int Orientation { get; init; }

        /// <summary>Seconds until it can be closed. The way out is there from the first moment unless a configuration asks otherwise.</summary>
        public int CloseButtonTimer { get; init; }

        /// <summary>Lower ones are tried first.</summary>
        public int Priority { get; init; }

        public bool UseAgeGate { get; init; }

        public bool ShowRewardGate { get; init; } = true;

        public bool ShowExitGate { get; init; } = true;

        public bool ShowCloseButton { get; init; } = true;

        public bool CloseAutomatically { get; init; } = true;

        public bool UseBumperPage { get; init; }

        public int ConfigLocation { get; init; } = 1;

        public bool CanSmallClick { get; init; } = true;

        /// <summary>Shown also where another place that was shown before forbids it.</summary>
        public bool IsWhiteListed { get; init; }

        /// <summary>At every so many attempts; 0 is never.</summary>
        public int PaidFrequency { get; init; }

        public int SecondsBetweenInterstitials { get; init; }

        public bool Enabled { get; init; }

        public string EntryPoint { get; init; } = "Default";

        /// <summary>Values that the saves must have for the place to count.</summary>
        public Hashtable RequiredKeys { get; init; } = s_nothingRequired;

        public int CurrencyValue { get; init; }

        /// <summary>The name of an <see cref="eCurrencyType"/>.</summary>
        public string CurrencyType { get; init; } = nameof(eCurrencyType.None);

        /// <summary>Of those that give a reward; 0 for any number.</summary>
        public int MaxAdsPerDay { get; init; }

        /// <summary>An example for those who write a configuration.</summary>
        public static List<Hashtable> JsonData() =>
        [
            new() { [Keys.ENABLED] = Empty.Enabled, [Keys.ID] = Empty.Id, [Keys.LOCATION] = Empty.Location, [Keys.PAID_FREQUENCY] = Empty.PaidFrequency },
        ];

        public static AdEntry FromHashtable(Hashtable table) => table is null ? Empty : new AdEntry
        {
            Enabled = table.GetValue(Keys.ENABLED, Empty.Enabled),
            Id = Text(table, Keys.ID, Empty.Id),
            Orientation = table.GetValue(Keys.ORIENTATION, Empty.Orientation),
            CloseButtonTimer = table.GetValue(Keys.CLOSE_BUTTON_TIMER, Empty.CloseButtonTimer),
            Type = Text(table, Keys.TYPE, Empty.Type),
            LocationPrefix = Text(table, Keys.LOCATION_PREFIX, Empty.LocationPrefix),
            Location = Text(table, Keys.LOCATION, Empty.Location),
            Priority = table.GetValue(Keys.PRIORITY, Empty.Priority),
            SecondsBetweenInterstitials = table.GetValue(Keys.SECONDS_BETWEEN_INTERSTITIALS, Empty.SecondsBetweenInterstitials),
            IsWhiteListed = table.GetValue(Keys.IS_WHITE_LISTED, Empty.IsWhiteListed),
            PaidFrequency = table.GetValue(Keys.PAID_FREQUENCY, Empty.PaidFrequency),
            ShowCloseButton = table.GetValue(Keys.SHOW_CLOSE_BUTTON, Empty.ShowCloseButton),
            CloseAutomatically = table.GetValue(Keys.CLOSE_AUTOMATICALLY, Empty.CloseAutomatically),
            UseBumperPage = table.GetValue(Keys.USE_BUMPER_PAGE, Empty.UseBumperPage),
            ConfigLocation = table.GetValue(Keys.CONFIG_LOCATION, Empty.ConfigLocation),
            CanSmallClick = table.GetValue(Keys.CAN_SMALL_CLICK, Empty.CanSmallClick),
            RequiredKeys = table.ContainsKey(Keys.REQUIRED_KEYS) ? table[Keys.REQUIRED_KEYS] as Hashtable : Empty.RequiredKeys,
            CurrencyValue = table.GetValue(Keys.CURRENCY_VALUE, Empty.CurrencyValue),
            CurrencyType = Text(table, Keys.CURRENCY_TYPE, Empty.CurrencyType),
            MaxAdsPerDay = table.GetValue(Keys.MAX_ADS_PER_DAY, Empty.MaxAdsPerDay),
            ShowRewardGate = table.GetValue(Keys.SHOW_REWARD_GATE, Empty.ShowRewardGate),
        };

        public Hashtable ToHashtable()
        {
            var table = new Hashtable();
            foreach (var (key, value) in ToList())
            {
                table[key] = value;
            }
            return table;
        }

        /// <summary>In the order in which a configuration is best read.</summary>
        public List<KeyValuePair<string, object>> ToList() =>
        [
            new(Keys.ENABLED, Enabled),
            new(Keys.LOCATION_PREFIX, LocationPrefix),
            new(Keys.LOCATION, Location),
            new(Keys.ID, Id),
            new(Keys.ORIENTATION, Orientation),
            new(Keys.CLOSE_BUTTON_TIMER, CloseButtonTimer),
            new(Keys.TYPE, Type),
            new(Keys.IS_WHITE_LISTED, IsWhiteListed),
            new(Keys.PAID_FREQUENCY, PaidFrequency),
            new(Keys.SECONDS_BETWEEN_INTERSTITIALS, SecondsBetweenInterstitials),
            new(Keys.SHOW_CLOSE_BUTTON, ShowCloseButton),
            new(Keys.CLOSE_AUTOMATICALLY, CloseAutomatically),
            new(Keys.USE_BUMPER_PAGE, UseBumperPage),
            new(Keys.CONFIG_LOCATION, ConfigLocation),
            new(Keys.CAN_SMALL_CLICK, CanSmallClick),
            new(Keys.PRIORITY, Priority),
            new(Keys.REQUIRED_KEYS, RequiredKeys),
            new(Keys.ENTRY_POINT, EntryPoint),
            new(Keys.CURRENCY_VALUE, CurrencyValue),
            new(Keys.CURRENCY_TYPE, CurrencyType),
            new(Keys.MAX_ADS_PER_DAY, MaxAdsPerDay),
            new(Keys.SHOW_REWARD_GATE, ShowRewardGate),
        ];

        public bool CheckRequiredKeys()
        {
            foreach (DictionaryEntry wanted in RequiredKeys ?? [])
            {
                if (wanted.Key is not string key || SaveManager.Existing is not { } saves || !saves.ContainsKey(key) || !IsSaved(saves, key, wanted.Value))
                {
                    return false;
                }
            }
            return true;
        }

        private static string Text(Hashtable table, string key, string missing) => table.ContainsKey(key) ? table[key] as string : missing;

        // Saves don't know the types of their values, so all of them are tried.
        private static bool IsSaved(SaveManager saves, string key, object wanted)
        {
            var text = Convert.ToString(wanted, CultureInfo.InvariantCulture);
            return (wanted is string { Length: > 0 } && saves.Load(key, "") == text)
                || (wanted is bool isOn && saves.Load(key, !isOn) == isOn)
                || (int.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) && saves.Load(key, int.MinValue) == number)
                || (float.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var part) && saves.Load(key, float.MinValue) == part);
        }
    }

    public static class Keys
    {
        public const string LOCATION_PREFIX = "LocationPrefix";
        public const string LOCATION = "Location";
        public const string ID = "Id";
        public const string TYPE = "Type";
        public const string ORIENTATION = "Orientation";
        public const string CLOSE_BUTTON_TIMER = "CloseButtonTimer";
        public const string PRIORITY = "Priority";
        public const string SHOW_REWARD_GATE = "ShowRewardGate";
        public const string SHOW_CLOSE_BUTTON = "ShowCloseButton";
        public const string CLOSE_AUTOMATICALLY = "CloseAutomatically";
        public const string USE_BUMPER_PAGE = "UseBumperPage";
        public const string CONFIG_LOCATION = "ConfigLocation";
        public const string CAN_SMALL_CLICK = "CanSmallClick";
        public const string IS_WHITE_LISTED = "IsWhiteListed";
        public const string PAID_FREQUENCY = "PaidFrequency";
        public const string SECONDS_BETWEEN_INTERSTITIALS = "SecondsBetweenInterstitials";
        public const string ENABLED = "Enabled";
        public const string ENTRY_POINT = "EntryPoint";
        public const string REQUIRED_KEYS = "RequiredKeys";
        public const string CURRENCY_VALUE = "CurrencyValue";
        public const string CURRENCY_TYPE = "CurrencyType";
        public const string MAX_ADS_PER_DAY = "MaxAdsPerDay";
    }
}

using System;
using System.Collections;
using System.Globalization;
using Roded.Extensions;
using Roded.Saving;

namespace Roded.Advertising.Configurations;

/// <summary>What a configuration says of the places where a service may show something.</summary>
public static class AdConfig
{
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

    /// <summary>One place, and what is shown there, how often and under which conditions.</summary>
    public sealed record AdEntry
    {
        public static AdEntry Empty { get; } = new();

        /// <summary>Free text that callers and configuration share.</summary>
        public string Location { get; init; } = "Default";

        /// <summary>Only asked for by callers that name it as well.</summary>
        public string LocationPrefix { get; init; } = "";

        public string Id { get; init; } = "";

        public AdType Type { get; init; } = AdType.Video;

        public int Orientation { get; init; }

        /// <summary>Seconds until it can be closed. The way out is there from the first moment unless a configuration asks otherwise.</summary>
        public int CloseButtonTimer { get; init; }

        /// <summary>Lower ones are tried first.</summary>
        public int Priority { get; init; }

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

        /// <summary>What must stand in the saves.</summary>
        public Hashtable RequiredKeys { get; init; }

        public int CurrencyValue { get; init; }

        public string CurrencyType { get; init; } = nameof(eCurrencyType.None);

        /// <summary>Of those that give a reward; 0 for any number.</summary>
        public int MaxAdsPerDay { get; init; }

        public static AdEntry FromHashtable(Hashtable table) => table is null ? Empty : new AdEntry
        {
            Enabled = table.GetValue("Enabled", false),
            Id = table.GetValue("Id", ""),
            Orientation = table.GetValue("Orientation", 0),
            CloseButtonTimer = table.GetValue("CloseButtonTimer", 0),
            // A kind that nobody knows is shown by nobody.
            Type = Enum.TryParse<AdType>(table.GetValue("Type", nameof(AdType.Video)), out var type) ? type : AdType.None,
            LocationPrefix = table.GetValue("LocationPrefix", ""),
            Location = table.GetValue("Location", Empty.Location),
            Priority = table.GetValue("Priority", 0),
            SecondsBetweenInterstitials = table.GetValue("SecondsBetweenInterstitials", 0),
            IsWhiteListed = table.GetValue("IsWhiteListed", false),
            PaidFrequency = table.GetValue("PaidFrequency", 0),
            ShowCloseButton = table.GetValue("ShowCloseButton", true),
            CloseAutomatically = table.GetValue("CloseAutomatically", true),
            UseBumperPage = table.GetValue("UseBumperPage", false),
            ConfigLocation = table.GetValue("ConfigLocation", 1),
            CanSmallClick = table.GetValue("CanSmallClick", true),
            RequiredKeys = table["RequiredKeys"] as Hashtable,
            CurrencyValue = table.GetValue("CurrencyValue", 0),
            CurrencyType = table.GetValue("CurrencyType", nameof(eCurrencyType.None)),
            MaxAdsPerDay = table.GetValue("MaxAdsPerDay", 0),
            ShowRewardGate = table.GetValue("ShowRewardGate", true),
        };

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

        // Saves don't tell what kind of value they hold.
        private static bool IsSaved(SaveManager saves, string key, object wanted)
        {
            var text = Convert.ToString(wanted, CultureInfo.InvariantCulture);
            return (text.Length > 0 && saves.Load(key, "") == text)
                || (wanted is bool isOn && saves.Load(key, !isOn) == isOn)
                || (int.TryParse(text, CultureInfo.InvariantCulture, out var number) && saves.Load(key, int.MinValue) == number)
                || (float.TryParse(text, CultureInfo.InvariantCulture, out var part) && saves.Load(key, float.MinValue) == part);
        }
    }
}

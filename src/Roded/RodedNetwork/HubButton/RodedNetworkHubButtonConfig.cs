using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Extensions;

namespace Roded.RodedNetwork.HubButton;

public static class RodedNetworkHubButtonConfig
{
    /// <summary>Where a document names no places: known, and without the button.</summary>
    public static IReadOnlyDictionary<string, LocationEntry> LOCATIONS { get; } = new Dictionary<string, LocationEntry> { ["MainMenu"] = LocationEntry.Empty, ["InGame"] = LocationEntry.Empty };

    /// <summary>How the button behaves on one screen.</summary>
    public sealed record LocationEntry
    {
        public const string AppCycleTimeInSecondsKey = "AppCycleTimeInSecs";
        public const string CycleStartDelayInSecondsKey = "CycleStartDelayInSecs";
        public const string EnabledForPaidUserKey = "EnabledForPaidUser";
        public const string ButtonOffsetPercentageKey = "ButtonOffsetPercentage";

        private const string ButtonTypesKey = "ButtonTypes";

        public static LocationEntry Empty { get; } = new();

        /// <summary>Seconds that each icon stays; 0 keeps the first one.</summary>
        public int AppCycleTimeInSecs { get; private init; } = 5;

        /// <summary>Seconds that the first one stays beyond that.</summary>
        public int CycleStartDelayInSecs { get; private init; } = 10;

        /// <summary>Whether the button is shown at all.</summary>
        public bool EnabledForPaidUser { get; private init; }

        /// <summary>Two numbers: how far it is moved, in hundredths of its own place.</summary>
        public string ButtonOffsetPercentage { get; private init; } = "0,0";

        /// <summary>Names of <see cref="eAnimationType"/> that take turns.</summary>
        public IReadOnlyList<string> ButtonTypes { get; private init; } = [nameof(eAnimationType.Complex)];

        public static LocationEntry FromHashtable(Hashtable values) => new()
        {
            AppCycleTimeInSecs = values.GetValue(AppCycleTimeInSecondsKey, Empty.AppCycleTimeInSecs),
            CycleStartDelayInSecs = values.GetValue(CycleStartDelayInSecondsKey, Empty.CycleStartDelayInSecs),
            EnabledForPaidUser = values.GetValue(EnabledForPaidUserKey, false),
            ButtonOffsetPercentage = values.GetValue(ButtonOffsetPercentageKey, Empty.ButtonOffsetPercentage),
            ButtonTypes = values[ButtonTypesKey] is ArrayList types ? [.. types.Cast<object>().Select(static type => type?.ToString() ?? "")] : Empty.ButtonTypes,
        };
    }
}

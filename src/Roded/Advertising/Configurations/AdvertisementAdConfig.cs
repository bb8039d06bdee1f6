using System.Collections;
using System.Collections.Generic;
using System.Linq;

namespace Roded.Advertising.Configurations;

public static class AdvertisementAdConfig
{
    /// <summary>The screen before the first advertisement.</summary>
    public enum eWarningViewAction
    {
        NONE = 0,
        AGE_GATE = 1,
        MESSAGE_BOX = 2,
        MESSAGE_BOX_AGE_GATE = 3,
        AGE_GATE_MESSAGE_BOX = 4,
    }

    /// <summary>Where one of these services has shown something at one of these places, others are left out.</summary>
    public sealed record ConditionalRule
    {
        public static ConditionalRule Empty { get; } = new();

        public IReadOnlyList<string> LocationsCheckedForCondition { get; init; } = ["LocationName1"];

        public IReadOnlyList<string> SkipDisplayForTheseLocations { get; init; } = ["LocationName2"];

        /// <summary>The services that must be ready; all if it is empty.</summary>
        public IReadOnlyList<string> ServicesToCheck { get; init; } = ["DefaultService1", "DefaultService2"];

        public static ConditionalRule FromHashtable(Hashtable table) => table is null ? Empty : new ConditionalRule
        {
            LocationsCheckedForCondition = Texts(table, nameof(LocationsCheckedForCondition)) ?? Empty.LocationsCheckedForCondition,
            SkipDisplayForTheseLocations = Texts(table, nameof(SkipDisplayForTheseLocations)) ?? Empty.SkipDisplayForTheseLocations,
            ServicesToCheck = Texts(table, nameof(ServicesToCheck))?.Select(static name => name.ToUpperInvariant()).ToList() ?? Empty.ServicesToCheck,
        };

        private static List<string> Texts(Hashtable table, string key) => table[key] is ArrayList list ? [.. list.OfType<string>()] : null;
    }
}

/*
 * Keeps a player's lasting values in TelemetryMemory and queues each change for the telemetry. The
 * public methods first turn a property, and where needed a character, into a key; a property
 * without a key is ignored. Setters then write the value to the memory and, as text, to
 * m_PendingUpdates. Reads go to the memory, so they see a change at once, while
 * SendPendingProperties reports and empties the queue later. Seasonal treats take the same way
 * with keys made of place and currency.
 */
using System.Collections.Generic;
using System.Globalization;
using Engine.Frame;
using Roded.Analytics;
using ZARQ.Characters;
using ZARQ.Seasonal;
using ZARQ.Worlds;

namespace ZARQ.Telemetry;

/// <summary>
/// Lasting facts about a player's game, such as the number of treats, missions and prizes. Each is saved under its
/// telemetry key. Changes are reported once in each frame.
/// </summary>
public static partial class TelemetryCustomUserPropertiesHandler
{
    private const string SEASONAL_TREAT_COUNT_USER_PROPERTY = "TC_SEAS_{0}_{1}";

    private const string DEFAULT_STRING_VALUE = "n/a";
    private const int DEFAULT_INT_VALUE = 0;
    private const bool DEFAULT_BOOL_VALUE = false;

    /// <summary>
    /// TryGetKey puts the character's name into the keys of these. For all others the character is
    /// ignored, and callers can pass NONE. A property whose key has a place for the name must be
    /// listed here, or all characters would share one value.
    /// </summary>
    private static readonly List<eCustomUserProperties> CHARACTER_PROPERTIES =
    [
        eCustomUserProperties.NB_REWARDS_UNLOCKED_CHARACTERNAME, eCustomUserProperties.LIST_REWARDS_UNLOCKED_CHARACTERNAME,
        eCustomUserProperties.REWARD_PROGRESSION_CHARACTERNAME, eCustomUserProperties.TOTAL_SINGLETAP_INTERACTIONS_CHARACTERNAME,
        eCustomUserProperties.TOTAL_SINGLE_GOAL_CHARACTERNAME, eCustomUserProperties.TOTAL_MULTI_GOAL_CHARACTERNAME,
        eCustomUserProperties.TOTAL_BRING_ITEM_CHARACTERNAME, eCustomUserProperties.TOTAL_NPC_MISSIONS_COMPLETED_CHARACTERNAME,
        eCustomUserProperties.TOTAL_HERO_MISSIONS_COMPLETED_CHARACTERNAME, eCustomUserProperties.TOTAL_CREATIVE_CHARACTERNAME,
        eCustomUserProperties.TOTAL_HIGH_SCORE_CHARACTERNAME, eCustomUserProperties.NB_TOTAL_TE_CHARACTERNAME,
        eCustomUserProperties.NB_TOTAL_TC_CHARACTERNAME,
    ];

    /// <summary>
    /// These use the name of the pair instead. They have to be in CHARACTER_PROPERTIES too, as
    /// TryGetKey looks here only after finding them there.
    /// </summary>
    private static readonly List<eCustomUserProperties> CHARACTER_PROPERTIES_COMBINED_NAMES = [eCustomUserProperties.REWARD_PROGRESSION_CHARACTERNAME];

    /// <summary>
    /// This set and BOOL_PROPERTIES only choose the default that Reset writes; a property in
    /// neither is reset to the number 0. The setters don't check the type, so a new text or bool
    /// property has to be entered by hand.
    /// </summary>
    private static readonly HashSet<eCustomUserProperties> STRING_PROPERTIES =
    [
        eCustomUserProperties.LIST_REWARDS_UNLOCKED, eCustomUserProperties.LIST_REWARDS_UNLOCKED_CHARACTERNAME,
        eCustomUserProperties.PREVIOUS_REWARD_CHARACTER, eCustomUserProperties.PREVIOUS_REWARD_NAME, eCustomUserProperties.DETAIL_HERO_MISSIONS,
        eCustomUserProperties.DETAIL_CHARACTER_MISSIONS, eCustomUserProperties.DETAIL_SINGLE_GOAL, eCustomUserProperties.DETAIL_MULTI_GOAL,
        eCustomUserProperties.DETAIL_BRING_ITEM, eCustomUserProperties.DETAIL_SINGLE_TAP, eCustomUserProperties.DETAIL_CREATIVE,
        eCustomUserProperties.DETAIL_HIGH_SCORE,
    ];

    private static readonly HashSet<eCustomUserProperties> BOOL_PROPERTIES = [eCustomUserProperties.IS_LOW_END];

    /// <summary>
    /// Holds the last value for each key, so a count that goes from 5 to 6 to 7 before sending is
    /// reported once, as "7".
    /// </summary>
    private static readonly Dictionary<string, string> m_PendingUpdates = [];

    public static void SetPropertyValue(eCustomUserProperties property, int value, CharacterName character)
    {
        if (TryGetKey(property, character, out var key))
        {
            Store(key, value);
        }
    }

    public static void SetPropertyValue(eCustomUserProperties property, string value, CharacterName character)
    {
        if (TryGetKey(property, character, out var key))
        {
            // Null is saved and reported as an empty text, so readers needn't tell the two apart.
            TelemetryMemory.Save(key, value ?? "");
            m_PendingUpdates[key] = value ?? "";
        }
    }

    public static void SetPropertyValue(eCustomUserProperties property, bool value, CharacterName character)
    {
        if (TryGetKey(property, character, out var key))
        {
            TelemetryMemory.Save(key, value);
            m_PendingUpdates[key] = value.ToString();
        }
    }

    public static void IncrementProperty(eCustomUserProperties property, int amount, CharacterName character)
    {
        if (TryGetKey(property, character, out var key))
        {
            // A key that was never saved counts as 0, so the first increment by 2 stores 2.
            Store(key, Load(key) + amount);
        }
    }

    /// <summary>-1 for a property that isn't saved.</summary>
    public static int GetIntPropertyValue(eCustomUserProperties property, CharacterName character) => TryGetKey(property, character, out var key) ? Load(key) : -1;

    /// <summary>
    /// Uses the key as it stands in the table, without a character's name, and so suits properties
    /// outside CHARACTER_PROPERTIES.
    /// </summary>
    public static string GetStringPropertyValue(eCustomUserProperties property)
        => PROPERTY_TO_TELEMETRY_KEY.TryGetValue(property, out var key) ? TelemetryMemory.Load(key, "") : "";

    public static bool GetBoolPropertyValue(eCustomUserProperties property, bool defaultValue)
        => PROPERTY_TO_TELEMETRY_KEY.TryGetValue(property, out var key) ? TelemetryMemory.Load(key, defaultValue) : defaultValue;

    public static void SendPendingProperties()
    {
        if (m_PendingUpdates.Count > 0)
        {
            RodedTelemetry.SetUserProperties(m_PendingUpdates);
            m_PendingUpdates.Clear();
        }
    }

    /// <summary>Called at the first start of the game.</summary>
    public static void ResetAllCustomUserProperties()
    {
        foreach (var property in PROPERTY_TO_TELEMETRY_KEY.Keys)
        {
            if (CHARACTER_PROPERTIES.Contains(property))
            {
                // One value is reset for each available character. The two of a pair can lead to
                // the same key, where the second write just repeats the first.
                GameConstants.Characters[GameConstants.AvailableCharactersKey].FindAll(static character => character != CharacterName.NONE).ForEach(character => Reset(property, character));
            }
            else
            {
                Reset(property, CharacterName.NONE);
            }
        }
        // Reports the defaults at once instead of leaving them in the queue.
        SendPendingProperties();
    }

    public static void IncrementSeasonalTreatProperty(Location location, eSeasonalCurrency currency)
    {
        // Without a place or a currency there is no key, and the treat isn't counted.
        if (TryGetSeasonalKey(location, currency, out var key))
        {
            Store(key, Load(key) + 1);
        }
    }

    public static void ResetLocationSeasonalTreatProperty(Location location, eSeasonalCurrency currency)
    {
        if (TryGetSeasonalKey(location, currency, out var key))
        {
            Store(key, 0);
        }
    }

    /// <summary>There is no count over all places to reset.</summary>
    public static void ResetTotalSeasonalTreatProperty(eSeasonalCurrency currency)
    {
    }

    private static int Load(string key) => TelemetryMemory.Load(key, 0);

    private static void Store(string key, int value)
    {
        // Memory and queue have to be written together: the first serves later reads and
        // increments, the second the report.
        TelemetryMemory.Save(key, value);
        m_PendingUpdates[key] = value.ToString(CultureInfo.InvariantCulture);
    }

    private static void Reset(eCustomUserProperties property, CharacterName character)
    {
        // The chosen default also picks the overload of SetPropertyValue, and with it the type
        // under which the value is saved.
        if (STRING_PROPERTIES.Contains(property))
        {
            SetPropertyValue(property, DEFAULT_STRING_VALUE, character);
        }
        else if (BOOL_PROPERTIES.Contains(property))
        {
            SetPropertyValue(property, DEFAULT_BOOL_VALUE, character);
        }
        else
        {
            SetPropertyValue(property, DEFAULT_INT_VALUE, character);
        }
    }

    private static bool TryGetKey(eCustomUserProperties property, CharacterName character, out string key)
    {
        if (!PROPERTY_TO_TELEMETRY_KEY.TryGetValue(property, out key))
        {
            return false;
        }
        if (CHARACTER_PROPERTIES.Contains(property))
        {
            // For REWARD_PROGRESSION_CHARACTERNAME, DINO_LIRRA and DINO_GRUMO both put
            // "dino_lirra&dino_grumo" into the key and share one value; for the other character
            // properties each has its own.
            var name = CHARACTER_PROPERTIES_COMBINED_NAMES.Contains(property) ? CombinedCharacters.TryGetName(character) : character.ToString();
            key = string.Format(CultureInfo.InvariantCulture, key, name);
        }
        return true;
    }

    private static bool TryGetSeasonalKey(Location location, eSeasonalCurrency currency, out string key)
    {
        // A place Xy and a currency Ab give "TC_SEAS_XY_AB". The key is filled in even when the
        // result is false, so callers have to check the result before using it.
        key = string.Format(CultureInfo.InvariantCulture, SEASONAL_TREAT_COUNT_USER_PROPERTY, location.ToString().ToUpperInvariant(), currency.ToString().ToUpperInvariant());
        return location != Location.None && currency != eSeasonalCurrency.NONE;
    }

    /// <summary>
    /// Drops changes still queued in the static dictionary before the first scene; their values
    /// remain in TelemetryMemory and are only not reported.
    /// </summary>
    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Start() => m_PendingUpdates.Clear();
}
